/*
 * Shows the user's point cards under two tabs, usable and used. Each changed reply refills both
 * vectors; the first one also creates the tabs, and later ones only refresh the tab that is shown.
 * As in the list of coupons, an unchanged reply leaves the screen alone.
 */
#include "pay/coupons/MyPointCardManagerScene.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Look.h"
#include "pay/coupons/CardRows.h"
#include "protocol/AllProtocols.h"
#include "ui/Spending.h"
#include "ui/tabs/TabColumn.h"

bool MyPointCardManagerScene::init() {
  if (!NorvaScene::init()) return false;
  NorvaAnalytics(147);
  column_ = addTabbedFrame(this, tr("my_point_card_scene_title"), [this](int tab, bool entered) {
    setList(tab);
    if (entered) list_->focusItem(0);
  });
  list_ = add(this, make<CardPointLayout>(), {481, 123});
  whenOutdated(this, [this](std::function<void()> known) { getData(std::move(known)); });
  getData();
  return true;
}

void MyPointCardManagerScene::onEnter() {
  AnalyticsEvent("RechargeScene");
  NorvaScene::onEnter();
}

void MyPointCardManagerScene::getData(std::function<void()> then) {
  ptc::GetGameCardCenterList request;
  request.set_account_id(MyUser::getAccountID());
  askServer(
      this, request,
      [=, this](const ptc::GetGameCardCenterList::response& reply, const std::string& body) {
        if (then) then();
        if (std::exchange(lastReply_, body) == body) return;  // the user stays where they are
        usable_ = reply.get_data().get_not_used();
        used_ = reply.get_data().get_used();
        Tabs* tabs = column_->getTabs();
        // The titles never change, so tabs that exist are kept. The focus moves to the tab before
        // the list is refilled, because the button that holds it may be hidden by then.
        if (tabs->getCount() > 0) {
          column_->focusTab(tabs->getShown());  // the card's button may go
          return setList(tabs->getShown());
        }
        column_->setTitles({tr("point_card_can_use_lab"), tr("point_card_can_used_lab")});
        // The list isn't set directly on this path; that is left to the callback given to
        // addTabbedFrame.
        tabs->open(0);
        // Focus is given here and not in onEnter, because there are no tabs before the first
        // reply.
        focusUnlessTaken(tabs->getShownTab());
      },
      FAILURE_ON_PAGE);
}

void MyPointCardManagerScene::setList(int tab) {
  list_->setList(tab == 0 ? usable_ : used_, column_->getTabs()->getShownTab());
  // Each refill starts at the top, wherever the focus is.
  list_->getTable()->jumpToTop();
}
