/*
 * Offers money for the part of a price that the gold balance doesn't cover. Once the dialog is on
 * screen it asks the service for payment methods, shows a button for each that can make an order
 * here, and passes the chosen one on to an order page or a QR dialog. A changed balance starts
 * this over, or ends it when the gold suffices. Where no method is left, the user is offered a
 * recharge instead. A row at the bottom leads to a promotion, after giving up a running game if
 * need be.
 */
#include "pay/recharge/GameNoEnoughMoneyDialog.h"

#include "Android/Toast.h"
#include "account/welcome/WelcomScene.h"
#include "core/Capped.h"
#include "core/Global.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Balance.h"
#include "core/user/MyUser.h"
#include "lobby/NLS.h"
#include "pay/Buy.h"
#include "pay/LowBalance.h"
#include "pay/OfferPages.h"
#include "pay/recharge/MoneyChannel.h"
#include "protocol/WebProtocol8.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"

bool GameNoEnoughMoneyDialog::init() {
  if (!Dialog::init()) return false;
  panel_ = addFrame(this, {1149, 786}, tr("game_menu_move_game_no_money"), 685);
  missing_ = addText(panel_, "", 36, {574.5, 580, anchor::center, {800, 160}});
  balance_ = MyUser::getGold();
  showMissing();
  addPromotion();
  on(this, events::MyUser_EventCuscomName, [this] { followBalance(); });
  return true;
}

void GameNoEnoughMoneyDialog::onEnter() {
  Dialog::onEnter();
  // On the first entry this only notes the balance, since hasAsked_ is still false. On later ones
  // it acts on what has changed in between.
  followBalance();
  // Not earlier: the spinner belongs above this dialog.
  if (!std::exchange(hasAsked_, true))
    postToMainThread([this, alive = aliveFlag()] {
      // The dialog may be gone by the time the posted task runs.
      if (*alive) GetPayConfig();
    });
}

void GameNoEnoughMoneyDialog::followBalance() {
  // The new balance is stored before the comparison, so a repeated event without a change does
  // nothing. For a price of 500, going from 200 to 350 lowers the missing gold from 300 to 150 and
  // asks for methods again; reaching 500 closes the dialog.
  const int before = std::exchange(balance_, MyUser::getGold());
  if (before == balance_ || !hasAsked_) return;
  if (balance_ >= sale_.gold) {
    PopToast(tr("balance_reaches_tips"));
    return dismiss();
  }
  showMissing();
  // The rest is another, too: nobody orders the old one.
  if (methods_) methods_->removeFromParent();
  // showMethods removes whatever row this points to, so it mustn't keep the one just removed.
  methods_ = nullptr;
  LoadState::of(this)->startAnew();
  GetPayConfig();
}

void GameNoEnoughMoneyDialog::showMissing() {
  // The balance may already cover the price when the dialog opens. Then there is no amount to
  // name, and the text speaks of paying directly.
  const int missing = cappedDifference(sale_.gold, balance_);
  missing_->setString(missing > 0 ? sf(tr("game_menu_move_game_no_g_money"), missing) : tr("pay_directly_tips"));
}

void GameNoEnoughMoneyDialog::GetPayConfig() {
  ptc::GetPaymentConfigWithBlance request;
  request.set_chargepoint_id(sale_.offer);
  request.set_use_balance(1);
  const auto show = [this](const ptc::GetPaymentConfigWithBlance::response& reply) {
    const auto& methods = reply.get_data().get_paymend_methods();
    showMethods(methods);
    // Nothing is left to pay: the service knows of more gold.
    if (std::ranges::count(methods, 0, &ptc::PaymentInfoWithBlances::get_currency_value) > 0) readBalance([](bool) {});
  };
  // Only this one code leads to a recharge; the function does nothing on other failures.
  const auto refused = [this](const ServerFailure& failure) {
    if (failure.ret == rechargeInstead) offerRecharge();
  };
  askServer(this, request, show, FAILURE_ON_PAGE, refused);
}

void GameNoEnoughMoneyDialog::offerRecharge() {
  Sale sale = sale_;
  // sale_ is const and stays as it is; the copy alone is marked as a sale for balance.
  sale.at = SoldAt::balance;
  askToRecharge(sale);
  dismiss();
}

void GameNoEnoughMoneyDialog::showMethods(const std::vector<ptc::PaymentInfoWithBlances>& methods) {
  std::vector<Widget*> cells;
  for (const ptc::PaymentInfoWithBlances& method : methods) {
    const MoneyChannel* channel = findChannel(method.get_payment_method());
    // The partner's and Google's channels have no `order` function and are skipped. If the reply
    // names only such methods, no cell is made and the recharge is offered below.
    if (!channel || !channel->order) continue;
    Layout* cell = Layout::create();
    // The press comes after the reply has gone, so the button keeps its own copy of the method.
    // The channel pointer stays good, as it points into a static list.
    const Size button =
        addButton(cell, {channel->picture, channel->focusedPicture, ""}, "", {0, 53, anchor::bottomLeft}, [=, this] {
          place_ == PayPlace::orderPage ? payOnPage(*channel, method) : payInGame(*channel, method);
        })->getContentSize();
    // The button starts at 53, which leaves a strip below it for the name: a button 100 high makes
    // a cell of 153.
    cell->setContentSize(button.width, button.height + 53);
    addText(cell, method.get_payment_name(), 32, {button.width / 2, 0, anchor::bottom})->setOneLine(button.width);
    cells.push_back(cell);
  }
  if (cells.empty()) return offerRecharge();
  if (methods_) methods_->removeFromParent();
  methods_ = addOfferRow(panel_, cells, 935, {574.5, 343, anchor::center});
  FocusManager::ChangeFocus(offerIn(cells.front()));
}

void GameNoEnoughMoneyDialog::payOnPage(const MoneyChannel& channel, const ptc::PaymentInfoWithBlances& method) {
  Bill bill{.sale = sale_, .label = method.get_currency_string(), .currencyCode = method.get_currency_code()};
  // What is left to pay replaces the sale's own price: 12.5 becomes 1250 cents, which termsOf
  // divides by 100 again.
  bill.sale.cents = centsOf(method.get_currency_value());
  channel.open(bill);
  dismiss();
}

void GameNoEnoughMoneyDialog::payInGame(const MoneyChannel& channel, const ptc::PaymentInfoWithBlances& method) {
  const OrderTerms terms{.price = moneyText(method.get_currency_value()),
                         .chargePoint = sale_.offer,
                         .coupon = sale_.coupon,
                         .receiver = sale_.receiver,
                         .currencyCode = method.get_currency_code(),
                         .priceText = method.get_currency_string(),
                         .onPage = false};
  // Unlike payOnPage, this stays open until the order's dialog, or a question whether to try
  // again, takes its place. That can be after the user has closed it, hence the check.
  channel.orderInGame(terms, [this, alive = aliveFlag()] {
    if (*alive) dismiss();
  });
}

// --- What the service promotes

void GameNoEnoughMoneyDialog::addPromotion() {
  const ptc::BalanceAction& promotion = WelcomScene::_BalanceAction;
  if (promotion.get_action_switch() <= 0 || promotion.get_action_name().empty()) return;
  Layout* row = addLayout(panel_, {574.5, 38, anchor::bottom});
  // The name is laid out first because the button's place depends on it: a name 300 wide puts the
  // button at 310. The row gets its width last, from the button's right edge, so that it is
  // centred as a whole.
  const Rect name =
      addText(row, promotion.get_action_name(), 30, {0, 67.5, anchor::left})->setOneLine(780)->getBoundingBox();
  const Button* see = addButton(row, {"see_detail_btn_normal.png", "see_detail_btn_select.png", ""}, "",
                                {name.right() + 10, 67.5, anchor::left}, [this] { seePromotion(); });
  row->setContentSize(see->getBoundingBox().right(), 135);

  on<I_NlsNotify::kAbandonGameResult>(this, [this](const DiriziDara::AbandonGameResult& result) {
    // Ignores results of games that weren't given up from here. The flag is reset before the
    // result is looked at, so a failed attempt uses it up too. One positive result of the two is
    // enough.
    if (!std::exchange(isGivingUpGame_, false) || (result.gameResult <= 0 && result.observeResult <= 0)) return;
    // Holds a reference, because leaveScreen may drop the dialog while openPromotion is still to
    // come.
    postToMainThread([self = RefPtr<GameNoEnoughMoneyDialog>(this)] {
      if (!self->isShowing()) return;
      leaveScreen();
      self->openPromotion();
    });
  });
}

void GameNoEnoughMoneyDialog::seePromotion() {
  if (Global::getGameState() == Global::GAME_NONE) return openPromotion();
  // The flag is set only if the request was sent; otherwise a later result would be taken for the
  // answer to it.
  const auto giveUp = [this] { isGivingUpGame_ = sentToLobby(NLS::getInstance()->AbandonGames(true, true)); };
  askUser(aboveAll(this), tr("chat_add_friend_tips_by_gameing"),
          {{tr("common_cancel")}, {tr("nls_move_game_stop_game"), giveUp}});
}

void GameNoEnoughMoneyDialog::openPromotion() {
  screens::GoAnyWhere(WelcomScene::_BalanceAction.get_action_page(), WelcomScene::_BalanceAction.get_action_params());
  dismiss();
}
