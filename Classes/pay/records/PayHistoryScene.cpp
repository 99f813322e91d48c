/*
 * Builds the screen of payment records: a column of tabs and one page for each tab. The kinds
 * table drives both, so a tab's index picks its title, the function that makes its page and the
 * slot that keeps it. A page is made on the first visit to its tab and only hidden when another
 * one shows.
 */
#include "pay/records/PayHistoryScene.h"

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/records/PayHistoryLayers.h"
#include "ui/tabs/TabColumn.h"

namespace {

struct Kind {
  const char* title;
  PayHistoryBaseLayer* (*makePage)(Widget* tab);
};

// Gives the page classes one common function signature, so the table can hold plain pointers and
// no page exists until its function is called.
template <class Page>
PayHistoryBaseLayer* makePage(Widget* tab) {
  return make<Page>(tab);
}

constexpr Kind kinds[] = {{"pay_coin_history", makePage<PayCoinHistoryLayer>},
                          {"pay_card_history", makePage<PayCardHistoryLayer>},
                          {"pay_rmb_history", makePage<PayRmbHistoryLayer>},
                          {"pay_activity_history", makePage<PayActivityHistory>}};

/// The tabs, and their pages, each made when it is first shown.
class PayHistoryLayer : public Layer {
 public:
  explicit PayHistoryLayer(NorvaScene* screen) : screen_(screen) {}

  bool init() override {
    if (!Layer::init()) return false;
    TabColumn* column =
        addTabbedFrame(screen_, tr("pay_history_scene_title"), [this](int tab, bool in) { SelectType(tab, in); },
                       {AXIS_LEFT_TRIGGER, BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER, AXIS_RIGHT_TRIGGER});
    std::vector<std::string> titles;
    for (const Kind& kind : kinds) titles.push_back(tr(kind.title));
    column->setTitles(titles, {.tabWidth = 252});
    // SelectType reads tabs_ to find a new page's tab, so it must be set before the first tab
    // opens.
    tabs_ = column->getTabs();
    tabs_->setOnEnter([this] { SelectType(tabs_->getShown(), true); });
    tabs_->open(0);
    return true;
  }

  void onEnter() override {
    Layer::onEnter();
    focusUnlessTaken(tabs_->getShownTab());
  }

 private:
  void SelectType(int tab, bool takeFocus) {
    // A null slot means that the tab has not been visited. A page made earlier is reused.
    if (!pages_[tab]) pages_[tab] = add(this, kinds[tab].makePage(tabs_->getTab(tab)), {500, 91});
    for (PayHistoryBaseLayer* page : pages_)
      if (page) page->setVisible(page == pages_[tab]);
    if (takeFocus) pages_[tab]->enter();
  }

  NorvaScene* const screen_;
  Tabs* tabs_ = nullptr;
  // Has the same order as kinds.
  PayHistoryBaseLayer* pages_[std::size(kinds)] = {};
};

}  // namespace

bool PayHistoryScene::init() {
  if (!NorvaScene::init()) return false;
  addChild(make<PayHistoryLayer>(this));
  NorvaAnalytics(8);
  return true;
}
