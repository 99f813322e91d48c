/*
 * Builds the strip of tab titles with a page behind each, and moves between them by click,
 * trigger, swipe, event or resting focus. Records marked with show_after get neither title nor
 * page, so indexes count the shown tabs and a map leads from the service's ids to them. Stepping
 * to a neighbour switches the page first, then focuses its title, then the tile at the end where
 * the user comes in. Titles share one highlight sprite and work out their dots from the tiles on
 * their page.
 */
#include "catalog/home/HomepageTabWidget.h"

#include <algorithm>

#include "catalog/home/HomepageTabItem.h"
#include "catalog/home/HomepageTabPage.h"
#include "core/NodeTools.h"
#include "core/events/Catalog.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"

namespace {

constexpr Color shownColor{0, 255, 0, 255};
constexpr int start = 90;  // of the strip of titles

/// A tab's title, with a dot while its page has something new.
class TabText : public Text {
 public:
  static constexpr float narrowest = 150;  // all of up to three characters

  static TabText* create(const std::string& title, float widest, Sprite* highlight, HomepageTabWidget* tabs,
                         int index) {
    return make<TabText>(title, widest, highlight, tabs, index);
  }
  TabText(std::string title, float widest, Sprite* highlight, HomepageTabWidget* tabs, int index)
      : title_(std::move(title)), widest_(widest), highlight_(highlight), tabs_(tabs), index_(index) {}

  bool init() override {
    if (!Text::init()) return false;
    setString(title_);
    setFontSize(40);
    // A text 100 wide gets 130 with its margin and is raised to 150; a long one is cut to the
    // share of the strip. The upper limit must not be below the lower one, which addTabs() sees
    // to.
    const float width = std::clamp(getTextSize().width + 30, narrowest, widest_);
    setWrap(false);
    setTextAreaSize({width, 65});
    setTextHorizontalAlignment(HorizontalAlignment::center);
    setTextVerticalAlignment(VerticalAlignment::center);
    setTouchEnabled(true);
    setFocusEnabled(true);
    redDot_ = addPicture(this, "redpoint_img.png", {width - 25, 52, anchor::center});
    redDot_->setVisible(false);
    // The dot is worked out anew from the tiles on each event, so it also goes out when the last
    // of them has been seen.
    on(this, events::HOMEPAGE_TAB_REDDOT_UPDATE, [this] { redDot_->setVisible(hasNews()); });
    addClickEventListener([this](Widget*) { enterPage(); });
    return true;
  }

  void onPressStateChangedToPressed() override {
    highlight_->setVisible(true);
    // The sprite belongs to the tab widget and is fitted to whichever title is pressed: 10
    // narrower and moved in by 5, which leaves 5 free on both sides.
    highlight_->setContentSize(getContentSize().width - 10, highlight_->getContentSize().height);
    highlight_->setPosition(GetLowLeftFromNode(this) - GetLowLeftFromNode(tabs_) + Point{5, 0});
  }
  void onPressStateChangedToNormal() override { highlight_->setVisible(false); }

 private:
  // The page is looked up when needed, because the title is made before its page has been added.
  HomepageTabPage* page() const { return dynamic_cast<HomepageTabPage*>(tabs_->getNode(index_)); }

  bool hasNews() const {
    bool news = false;
    FindAllNodeWithNode(
        page(),
        [&news](Node* node) {
          // Once one tile has news the others are no longer asked.
          if (const auto* item = news ? nullptr : dynamic_cast<HomepageTabItem*>(node)) news = item->GetReddotValid();
        },
        true);
    return news;
  }

  void enterPage() {
    page()->jumpToPercent(0);
    // By touch the page merely goes back to its beginning. Taking the focus into it is for users
    // of keys.
    if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY) page()->setLeftFocus();
  }

  const std::string title_;
  const float widest_;
  Sprite* highlight_;
  HomepageTabWidget* tabs_;
  const int index_;
  ImageView* redDot_ = nullptr;
};

}  // namespace

bool HomepageTabWidget::init() {
  if (!TabWidget::init()) return false;
  setTabStartPosition(start);
  setTabNodeMargin(56);
  setOnIndexChanged([this](int old, int current) {
    if (auto* tab = dynamic_cast<Text*>(getTab(old))) tab->setTextColor(Color::white);
    if (auto* tab = dynamic_cast<Text*>(getTab(current))) tab->setTextColor(shownColor);
  });
  addTabs();
  content_ = nullptr;
  listenToTriggers();
  on(this, events::TO_HOME_TAB_ACTION, [this](int id) {
    Widget* title = getTab(indexOf(id));
    // An id that no shown tab has gives index -1 and no title, and the event is then passed over.
    if (!title) return;
    FocusManager::ChangeFocus(title);  // or it stays on a hidden page, or opens its own tab again
    title->click();
  });
  scheduleUpdate();
  return true;
}

void HomepageTabWidget::addTabs() {
  Sprite* highlight = add(this, Sprite::create("navigate_select.png"), {0, 0, anchor::bottomLeft});
  highlight->setVisible(false);
  const auto& records = content_->get_content().get_tabpage();
  const auto isShown = [](const auto& record) { return !record.has_show_after(); };
  // They share the strip, where nothing scrolls to the last ones.
  constexpr float strip = Director::designSize.width - start;
  // With a strip of 1200, four tabs get up to 300 each. Two would get 600 and are held to 450, and
  // ten would get 120 and are raised to 150. The 1 keeps an empty list from dividing by zero.
  const float share = strip / static_cast<float>(std::max<ptrdiff_t>(std::ranges::count_if(records, isShown), 1));
  for (const auto& record : records) {
    if (!isShown(record)) continue;
    // The count before adding is the index that this tab is about to take, and the title needs it
    // to find its page.
    TabText* tab =
        TabText::create(record.get_name(), std::clamp(share, TabText::narrowest, 450.f), highlight, this, getCount());
    const int index = AddTab(tab, HomepageTabPage::create(record));
    // Before it has opened, the key would lead into the page of the one before.
    onFocusedKey(tab, keys::down, [this, tab, index] {
      const bool opens = index != getCurrentIndex();
      if (opens) tab->click();
      // True uses up the key for opening the page. On the tab already open it is false, and the
      // key moves the focus down as usual.
      return opens;
    });
    if (record.has_banner_tab_id()) indexes_[record.get_banner_tab_id()] = index;
  }
  if (Node* shown = getNode(0)) shown->stopAllActions();  // it needn't slide in
  // The focus doesn't leave the strip sideways.
  if (Widget* first = getTab(0)) first->setLeftFocusWidget(INVALIDP);
  if (getCount() > 1) getTab(getCount() - 1)->setRightFocusWidget(INVALIDP);
}

void HomepageTabWidget::listenToTriggers() {
  onKey(this, keys::triggers, [this](int key) { key == AXIS_LEFT_TRIGGER ? MoveToPre() : MoveToNext(); });
}

HomepageTabPage* HomepageTabWidget::shownPage() const {
  return dynamic_cast<HomepageTabPage*>(getNode(getCurrentIndex()));
}

int HomepageTabWidget::indexOf(int tabId) const {
  const auto found = indexes_.find(tabId);
  return found == indexes_.end() ? -1 : found->second;
}

// Searches the map backwards, from index to id. A shown tab whose record came without an id gives
// -1.
int HomepageTabWidget::getCurrentId() const {
  const auto shown = std::ranges::find(indexes_, getCurrentIndex(), [](const auto& entry) { return entry.second; });
  return shown == indexes_.end() ? -1 : shown->first;
}

// False means that there is no tab on that side, and then neither page nor focus has changed.
bool HomepageTabWidget::step(int by) {
  const int next = getCurrentIndex() + by;
  if (!getTab(next)) return false;
  setCurrentIndex(next, true);
  FocusManager::ChangeFocus(getTab(next));  // where it stays when the page has no tiles
  return true;
}

// Going back enters the page before at its right end, as if the row went on. At the first tab the
// focus returns to the left end of the same page.
void HomepageTabWidget::MoveToPre() {
  if (step(-1))
    shownPage()->setRightFocus();
  else if (shownPage())
    shownPage()->setLeftFocus();
}

void HomepageTabWidget::MoveToNext() {
  if (step(1))
    shownPage()->setLeftFocus();
  else if (shownPage())
    shownPage()->setRightFocus();
}

// Opens a tab once its title has held the focus for more than 0.8 seconds. Crossing three titles
// in half a second therefore opens none on the way.
void HomepageTabWidget::update(float seconds) {
  constexpr float rest = 0.8f;
  int focused = 0;
  while (focused < getCount() && !getTab(focused)->isFocused()) ++focused;
  if (focused == getCount()) return;
  // A newly focused title starts from zero, so the time spent on the one before doesn't count for
  // it.
  rested_ = focused == lastFocused_ ? rested_ + seconds : 0;
  lastFocused_ = focused;
  if (rested_ > rest) setCurrentIndex(focused, true);
}
