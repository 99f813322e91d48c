/*
 * Asks the service for the store's categories and shows each as a tab with a page. onEnter() asks
 * once; while there are no pages the answer goes through preload(), which fetches the board's
 * pictures, and later answers go straight to showMarket(). There the pages take their new records
 * in place if the categories are the same, and are built anew if not. Events and readAnew() ask
 * for newer data, and their callbacks run once the pages have it. Tabs and pages_ keep the same
 * order, so one index serves both.
 */
#include "ninja/store/NinjaStoreScene.h"

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ninja/store/NinjaStoreDailyLucky.h"
#include "ninja/store/NinjaStoreDailyLuckyDartLayout.h"
#include "ninja/store/OfferLists.h"
#include "pay/Look.h"
#include "ui/Spending.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/Dialog.h"
#include "ui/dialog/PictureGuide.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/tabs/Tabs.h"

namespace {

constexpr int storeOpened = 112;
constexpr float columnWidth = 460;
constexpr Color activeColor{37, 171, 48, 255};
using Category = ptc::NinjaStore::response::data;
// updateCategories() treats these as an unbroken range from the first to the last, so a new type
// has to fit in there as well as in makePage().
enum PageType { PAGE_LUCKY = 1, PAGE_SOULS = 2, PAGE_SCROLLS = 3, PAGE_MY_SCROLLS = 4 };

class FirestEnterNinjaStoreDialog : public PictureGuide {
 public:
  FirestEnterNinjaStoreDialog()
      : PictureGuide({"image/firest_enter_ninja_store_1.png", "image/firest_enter_ninja_store_2.png"},
                     [](bool due) { UserProfile::setFirestEnterNinjaStroeDialog(due); }) {}
};

/// A category's name in the column.
class NinjaStoreCategorySeries : public Button {
 public:
  bool init() override {
    if (!Button::init()) return false;
    dot_ = addPicture(this, "redpoint_img.png", {227.5, 70, anchor::topRight});
    return true;
  }
  static NinjaStoreCategorySeries* create() { return make<NinjaStoreCategorySeries>(); }
  void showDot(bool show) { dot_->setVisible(show); }

 private:
  Node* dot_ = nullptr;
};

/// Null for a type that this client doesn't know.
NinjaStorePage* makePage(int type, const std::string& info, int gameId) {
  switch (type) {
    case PAGE_LUCKY:
      return make<NinjaStoreDailyLucky>(info, gameId);
    case PAGE_SOULS:
      return make<NinjaStoreDailyNinjaSoul>(info, gameId);
    case PAGE_SCROLLS:
      return make<NinjaStoreMysteryScroll>(info, gameId);
    case PAGE_MY_SCROLLS:
      return make<NinjaStoreMyScroll>(info, gameId);
    default:
      return nullptr;
  }
}

}  // namespace

bool NinjaStoreScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER})->setLocalZOrder(1);  // the pages reach below it
  addPicture(this, "image/gamelist_cat_tableview_bk.png", {0, 0, anchor::bottomLeft, {columnWidth, 1080}});
  addPicture(this, "scene_back_icon.png", {90, 995, anchor::left});
  addText(this, tr("ninja_store_name"), 40, {135, 995, anchor::left}, colors::grey);
  market_ = addLayout(this, {0, 0});
  // Centred on the area right of the column: (460 + 1920) / 2 = 1190.
  add(this, LoadState::create(), {(columnWidth + 1920) / 2, 540});
  categories_ = add(this, Tabs::create(), {0, 0});
  categories_->setColors(activeColor, colors::grey);
  categories_->setOnOpen([this](int, bool) { categoryOpened(); });
  whenOutdated(this, [this](std::function<void()> known) { readAnew(std::move(known)); });
  on(this, events::readNinjaStore, [this](const std::function<void()>& then) { askForMarket(then); });
  NorvaAnalytics(storeOpened);
  return true;
}

void NinjaStoreScene::onEnter() {
  NorvaScene::onEnter();
  // Coming back to this screen doesn't ask again.
  if (!std::exchange(asked_, true)) askForMarket();
}

void NinjaStoreScene::readAnew(std::function<void()> known) {
  static const std::string timer = "read anew";
  // Several callers can gather here while a dialog is open; a single request then answers them
  // all.
  unread_.push_back(std::move(known));
  schedule(timer, [this](float) {
    // The timer stays scheduled and looks again until no dialog is left.
    if (findTopDialog()) return;
    unschedule(timer);
    // Emptied as the request goes out, so that whoever comes later waits for a newer answer than
    // this one.
    askForMarket([unread = std::exchange(unread_, {})] {
      for (const auto& known : unread) known();
    });
  });
}

void NinjaStoreScene::askForMarket(std::function<void()> known) {
  const auto arrived = [this, known](const Market& market) {
    pages_.empty() ? preload(market, known) : showMarket(market, known);
  };
  askServer(this, ninjaAction(gameId_, Global::WEB_A_NINJA_STORE), storeRequest<ptc::NinjaStore>(), arrived,
            FAILURE_ON_PAGE);
}

void NinjaStoreScene::preload(const Market& market, std::function<void()> known) {
  static const std::string request = "pictures";
  LoadState::of(this)->begins(request, true);
  pictures_.Reset();
  for (const auto& category : market.get_data())
    if (ptc::NinjaStoreInfo1 board; category.get_type() == PAGE_LUCKY && board.from_json(category.get_info()))
      addBoardPictures(pictures_, board);
  pictures_.perform([this, market, known](int, int) {
    showMarket(market, [this, known] {
      // The loading state lasts until the pages are there, not just until the pictures are.
      LoadState::of(this)->arrived(request);
      if (known) known();
    });
  });
}

void NinjaStoreScene::showMarket(const Market& market, std::function<void()> known) {
  // By a timer, which waits while another screen covers this one: focus and guide belong here.
  scheduleOnce("categories", 0, [this, market, known](float) {
    if (!updateCategories(market)) {
      addCategories(market);
      noteUnaskedDialog();
    }
    LoadState::of(this)->setEmpty(pages_.empty());
    // Runs after the pages have their records, because a draw or refresh that seemed free looks at
    // its price again in this call.
    if (known) known();
    showGuideIf<FirestEnterNinjaStoreDialog>(UserProfile::isFirestEnterNinjaStoreDialog(), this);
  });
}

bool NinjaStoreScene::updateCategories(const Market& market) {
  std::vector<Category> categories = market.get_data();
  // makePage() has no page for other types. Left in, they would make the comparison below fail on
  // every answer and have the pages rebuilt each time.
  std::erase_if(categories, [](const Category& category) {
    return category.get_type() < PAGE_LUCKY || category.get_type() > PAGE_MY_SCROLLS;
  });
  // Number and order must both match: pages 1, 2, 4 take an answer with 1, 2, 4, while 2, 1, 4 or
  // just 1, 2 has them rebuilt.
  if (!std::ranges::equal(categories, pages_, {}, &Category::get_type, &NinjaStorePage::getTag)) return false;
  for (int i = 0; i < std::ssize(pages_); ++i) {
    pages_[i]->show(categories[i].get_info());
    // The category that is open already shows its news, so it gets no dot.
    const bool isNew = categories[i].get_reddot() > 0 && i != categories_->getShown();
    static_cast<NinjaStoreCategorySeries*>(categories_->getTab(i))->showDot(isNew);
  }
  return true;
}

void NinjaStoreScene::addCategories(const Market& market) {
  // From a page the focus returns to that page's category.
  const auto leadToActive = [this](Widget* from, Widget*) {
    // Moving between two categories, or without a starting point, is not redirected.
    if (!from || dynamic_cast<NinjaStoreCategorySeries*>(from)) return false;
    FocusManager::ChangeFocus(categories_->getShownTab());
    return true;
  };
  const Button* before = categories_->getShownTab();
  // Remembered by type, as its index may change in the new list. 0 is no page's type, so without
  // an earlier tab the first category opens.
  const int shownType = before ? before->getTag() : 0;
  int shown = 0;
  categories_->clear();
  market_->removeAllChildren();
  pages_.clear();
  for (const auto& entry : market.get_data()) {
    NinjaStorePage* page = makePage(entry.get_type(), entry.get_info(), gameId_);
    if (!page) continue;
    // updateCategories() compares this tag with the type in the next answer.
    page->setTag(entry.get_type());
    pages_.push_back(page);
    // Counts the tabs added and not the entries read, so a skipped type leaves no gap: 890, then
    // 802, then 714.
    const float y = 890 - 88 * static_cast<float>(categories_->getCount());
    auto* category = addButton<NinjaStoreCategorySeries>(market_, {"", "cat_select_bk.png", ""}, entry.get_name(),
                                                         {columnWidth / 2, y, anchor::center, {265, 75}});
    category->showDot(entry.get_reddot() > 0);
    FocusManager::getInstance()->RegisteFocusFilter(category, leadToActive);
    category->setTag(entry.get_type());
    const int index =
        categories_->addTab(category, add(market_, page, {columnWidth, 0, anchor::bottomLeft, NinjaStorePage::size}));
    if (entry.get_type() == shownType) shown = index;
  }
  categories_->open(shown, true);
}

void NinjaStoreScene::categoryOpened() {
  // The cast relies on addCategories() adding tabs of this class only.
  static_cast<NinjaStoreCategorySeries*>(categories_->getShownTab())->showDot(false);
  ptc::ClearScrollReddot request;
  request.set_dot("scroll");
  sendReport(ptc::filled(ninjaAction(gameId_, "clear_reddot"), request));
}
