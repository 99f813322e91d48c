/*
 * Shows an order's QR picture and finds out in two ways whether it has been paid: from the
 * orderPaid event, or by looking the order up when the user asks or comes back. Both ways end in
 * the one function that init puts into tellGame_, so the game hears of the purchase once,
 * whichever is first.
 */
#include "pay/recharge/GameMoneyDialog.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/events/Core.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Buy.h"
#include "pay/recharge/OrderStatus.h"
#include "ui/Listen.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/AnyImageView.h"

bool GameMoneyDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1100, 735}, tr("game_menu_move_game_no_money"));
  good_ = addText(panel, order_.goodName, 30, {550, 605}, colors::grey)->setOneLine(1000);
  Layout* square = addTouchArea(panel, {550, 428, anchor::center, {300, 300}}, [this] { offerToPayHere(); });
  square->setBackgroundColor(Color::white);
  showQrCode(add(square, AnyImageView::create(false), {0, 0, anchor::bottomLeft, {300, 300}}), order_);
  addButton(panel, plainButton, tr("game_menu_move_game_pay_tips"), {550, 210, anchor::center, {490, 128}},
            [this] { offerToPayHere(); });
  FocusManager::ChangeFocus(addButton(panel,
                                      {"image/game_buy_success_normal.png", "image/game_buy_success_focus.png", ""}, "",
                                      {550, 95}, [this] { askWhetherPaid(true); }));
  // Copies of this function share the flag through the pointer, so the first call from any of them
  // silences the rest. For a gift the flag starts as true, and even the first call returns at
  // once.
  tellGame_ = [told = std::make_shared<bool>(isGift_)] {
    if (std::exchange(*told, true)) return;
    AnalyticsEvent("BuyGameUsingGoldSuccessWithGameScene");
    tellGameOfPurchase();
  };
  // An order may have a second id for the kit on this device, and payment may be reported under
  // either. Both are copied, as the first listener below can outlive the dialog.
  const auto isOwn = [id = order_.id, kitId = order_.kitId](const PaidOrder& order) {
    return order.id == id || order.id == kitId;
  };
  // Bound to the screen and without `this`, so it still works after the dismissal. Closing needs
  // the dialog, hence the second listener bound to it.
  on(topScreen()->lifetime(), events::orderPaid, [isOwn, tellGame = tellGame_](const PaidOrder& order) {
    if (isOwn(order)) tellGame();
  });
  on(this, events::orderPaid, [this, isOwn](const PaidOrder& order) {
    if (isOwn(order)) dismiss();
  });
  // From the payment app, to the screen below a game that has ended, or of the lobby after an outage.
  const auto check = [this] { askWhetherPaid(false); };
  on(this, events::GLOBAL_APPLICATION_ENTER_FOREGROUND, check);
  on(this, events::GLOBAL_SCENE_ONENTER, check);
  on<I_NlsNotify::kRunningGames>(this, check);
  return true;
}

void GameMoneyDialog::showPrice(const std::string& asked) {
  good_->setString(order_.goodName + "  " + (order_.price.empty() ? asked : order_.price));
}

void GameMoneyDialog::offerToPayHere() {
  askUser(aboveAll(this), tr("game_menu_chongzhi_tips_third_channel"),
          {{tr("common_cancel")}, {tr("common_sure"), order_.payHere}});
}

void GameMoneyDialog::askWhetherPaid(bool byUser) {
  // A paid order closes the dialog in any case. An unpaid one closes it only if the user asked, so
  // coming back from another app leaves the picture in place.
  const auto close = [this, byUser, alive = aliveFlag()](bool isPaid) {
    if (*alive && (isPaid || byUser)) dismiss();
  };
  // The game is told before the dialog is closed, and without asking whether the dialog is still
  // alive. An empty `paid` means that neither id has been paid.
  const auto tell = [=, tellGame = tellGame_](const OrderState&, const std::string& paid, bool isNews) {
    if (!paid.empty()) tellGame();
    close(!paid.empty());
    if (!byUser && !isNews) return;
    PopToast(
        tr(paid.empty() ? "game_menu_move_game_zhifubao_failure_tips" : "game_menu_move_game_zhifubao_success_tips"));
  };
  const auto failed = [=](const ServerFailure& failure) {
    close(false);
    if (byUser) toastFailure(failure);
  };
  checkOrder(order_.id, order_.kitId, tell, failed);
}
