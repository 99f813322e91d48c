/*
 * Loads the user's coupons and shows them as one tab per category beside a list. A reply passes
 * through getData and showCategories, which sets the titles and opens a tab; the tab callback then
 * puts that category into the list. The request comes last in init because its answer needs both
 * column_ and list_.
 */
#include "pay/coupons/CardTickManagerScene.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/coupons/CardRows.h"
#include "protocol/WebProtocol7.h"
#include "ui/Spending.h"
#include "ui/tabs/TabColumn.h"

bool CardTickManagerScene::init() {
  if (!NorvaScene::init()) return false;
  NorvaAnalytics(147);
  column_ = addTabbedFrame(this, tr("card_tick_manager_scene_title"), [this](int tab, bool entered) {
    setList(tab);
    if (entered) list_->focusItem(0);
  });
  list_ = add(this, make<CardTickLayout>(this), {481, 123});
  whenOutdated(this, [this](std::function<void()> known) { getData(std::move(known)); });
  getData();
  return true;
}

void CardTickManagerScene::onEnter() {
  AnalyticsEvent("RechargeScene");
  NorvaScene::onEnter();
  focusUnlessTaken(column_->getTabs()->getShownTab());
}

void CardTickManagerScene::getData(std::function<void()> then) {
  askServer(
      this, ptc::GetCardTickManagerList(),
      [=, this](const ptc::GetCardTickManagerList::response& reply, const std::string& body) {
        if (then) then();
        // The new body is stored and compared with the previous one in one step; `then` has
        // already run, so its caller hears of an unchanged reply too.
        if (std::exchange(lastReply_, body) == body) return;  // the user stays where they are
        categories_ = reply.get_result();
        showCategories();
      },
      FAILURE_ON_PAGE);
}

void CardTickManagerScene::showCategories() {
  Tabs* tabs = column_->getTabs();
  std::vector<std::string> titles;
  for (const auto& category : categories_) titles.push_back(category.get_title());
  // Keeps the shown tab if it still exists: with tab 3 shown and two titles left, this gives 1.
  // Without titles it gives -1, which is raised to 0 below.
  const int current = std::min(tabs->getShown(), static_cast<int>(titles.size()) - 1);
  column_->setTitles(titles);
  tabs->open(std::max(current, 0));
  if (titles.empty()) setList(-1);
  column_->focusTab(tabs->getShown());  // the used coupon's row may show the next one
}

// A negative category empties the list; any other has to be a valid index into categories_.
void CardTickManagerScene::setList(int category) {
  list_->setList(category < 0 ? std::vector<ptc::CardTickEntity>() : categories_[category].get_item(),
                 column_->getTabs()->getShownTab());
  if (column_->getTabs()->hasFocus()) list_->getTable()->jumpToTop();
}
