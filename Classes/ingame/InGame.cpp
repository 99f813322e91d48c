/*
 * Gathers steps that the menus, dialogs and overlays of a running game share: put a question over
 * the play, then turn the answer into an event, a purchase or another dialog. Apart from Notice,
 * which keeps its label, nothing here holds state; the functions read the session and the user's
 * options when called. For an extension on trial, serialQuestion() words the offer and buySerial()
 * charges for it, ending in a success event.
 */
#include "ingame/InGame.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/entries/Pay.h"
#include "core/events/Ui.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "ingame/dialogs/GameUserInfoDialog.h"
#include "saves/SaveRules.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

Node* gameScreen() {
  return Director::getInstance().getRunningVirtualScene();
}

// `choices` must hold at least one entry, as back() of an empty vector is undefined. The last one
// must also become the last button, since the key pair is set on that.
DialogMessage* interruptGame(Node* owner, const std::string& question, std::vector<Choice> choices) {
  choices.back().focused = true;
  const std::string caption = choices.back().caption, withKeys = caption + tr("game_menu_ax_keys");
  choices.back().caption = withKeys;  // the button has room for both
  DialogMessage* dialog = askUser(urgently(owner), question, choices);
  dialog->setDismissOnTouchOutside(false);
  Button* agree = dialog->getButton(dialog->getButtonCount() - 1);
  FocusManager::getInstance()->ChangeEnterControllerKey(agree, BUTTON_A, BUTTON_X);
  const auto nameKeys = [=] { agree->setTitleText(heldDevice() == HeldDevice::gamepad ? withKeys : caption); };
  // Called once by hand, since the event tells only of later changes. The subscription ends with
  // the button that the lambda points to.
  nameKeys();
  on(agree->lifetime(), events::HELD_DEVICE_CHANGED, nameKeys);
  return dialog;
}

bool Notice::init() {
  if (!ImageView::init()) return false;
  loadTexture("game_trialtip_background.png");
  setNineSlice(true);
  label_ = addText(this, "", 32, {0, 0, anchor::center})->setOneLine(1750);
  return true;
}

void Notice::setText(const std::string& text) {
  label_->setString(text);
  const Size size{label_->getContentSize().width + 50, 65};
  setContentSize(size);
  label_->setPosition(size.width / 2, size.height / 2);
}

void insertCoin(const GameSceneParam& session) {
  if (screens::refusesPress()) return;
  const int seat = session.getOwnUser().seat;  // unknown at first
  seat >= 0 ? emit(events::GAME_STANDARD_INSERT_COIN, {seat, 0}) : PopToast(tr("game_menu_insert_coin_failure"));
}

void reportVoiceOptions() {
  emit(events::GAME_PLAYER_VOLUME_CHANGE,
       {UserProfile::getDefaultOpenMic() ? 100 : 0, UserProfile::getDefaultOpenSpeaker() ? 100 : 0});
}

void showPlayerInfo(GameSceneParam* session, int account, bool master, const char* analytics) {
  if (!session->getUserByAccountID(account).Valid()) return PopToast(tr("game_player_is_disconnect"));
  AnalyticsEvent(analytics);
  GameUserInfoDialog::create(session, account, master)->show();
}

void askToSwapSeats(const std::string& textKey, int seat) {
  // Seats count from 0 in the event and from 1 in the text: for seat 2 the user reads 3, and 2 is
  // emitted.
  askUser(gameScreen(), sf(tr(textKey), seat + 1),
          {{tr("common_cancel")}, {tr("common_sure"), [seat] { emit(events::GAME_STANDARD_SWAP_POS, seat); }, true}});
}

void offerPlayTime(const GameSceneParam& session) {
  screens::GameBuyDialog(session.getChargepoints(), session.WhetherGameSVIP(), session.game().get_forbid_gift() == 0,
                         false);
}

std::string serialQuestion(const ptc::gameserial& serial) {
  const ptc::chargepoint_entity& offer = serial.get_chargepoint();
  const ptc::CouponEntity* chosen = couponInPrice(offer);
  // A coupon counted in the price goes first, then the one the serial names if its id is above 0.
  // An empty title or name leads to the text without a coupon.
  const std::string coupon = chosen ? chosen->get_title() : serial.get_coupon_id() > 0 ? serial.get_coupon_name() : "";
  const std::string& name = serial.get_name_for_user();
  return coupon.empty() ? sf(tr("game_buy_extend_no_coupon_tips"), name, priceToPay(offer))
                        : sf(tr("game_buy_extend_with_coupon_tips"), name, coupon, priceToPay(offer));
}

void buySerial(const ptc::gameserial& serial) {
  const Sale sale = saleOf(offerOf(serial), SoldAt::inGame);
  // With 30 gold and a price of 50 it stops here and no purchase starts; exactly 50 goes on.
  if (MyUser::getGold() < sale.gold) return screens::BlanceLess(sale);
  screens::BuyChargePointUtils(sale, nullptr, Currency::gold, [](const Purchase& purchase) {
    if (purchase.succeeded()) emit(events::GAMESCENE_STARNARD_BUYSERIAL_SUCCESS);
    if (purchase.refusal() == Refusal::other && !purchase.message.empty()) tellUser(gameScreen(), purchase.message);
  });
}

void offerMembershipInGame(const std::string& reason, bool svip, const char* analytics) {
  // `analytics` is kept as a bare pointer until the user answers, so it must outlive the dialog,
  // as a string literal does.
  const auto buy = [svip, analytics] {
    if (analytics) AnalyticsEvent(analytics);
    screens::showGameBuySVIP(svip);
  };
  askUser(gameScreen(), reason,
          {{tr("common_cancel")}, {svip ? tr("game_menu_move_game_buy_svip") : tr("game_queue_buy_vip"), buy, true}});
}
