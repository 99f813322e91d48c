/*
 * Covers the page while a skin is tried on, and sells it. A purchase can become known from the
 * payment's callback or from a push, and both lead to takePurchase(), which acts once. That puts
 * the skin on if the user ticked the box, then asks whether to return to the shop or stay, which
 * ends the trial.
 */
#include "social/profile/TestSkinShade.h"

#include "core/entries/Pay.h"
#include "core/events/Catalog.h"
#include "core/events/Ui.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/Listen.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

static void returnToShop() {
  Director::getInstance().popScene();
}

// Packs the skin and its offer into the record that the event carries. The id turns from text into
// a number: "42" becomes 42, and text without a number 0.
static void tellShop(const ptc::skin& bought, const ptc::chargepoint_entity& offer) {
  ptc::GoodsInfo info;
  info.set_skin_id(std::atoi(bought.get_skin_id().c_str()));
  ptc::GoodsType goods;
  goods.set_goods_info(info);
  goods.set_chargepoint(offer);
  emit(events::updata_skip_status, goods);
}

bool TestSkinShade::init() {
  if (!Dialog::init()) return false;
  setName("TestSkinShade");
  // Back and touches have work of their own here, so neither may simply close the shade.
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  Layout* content = addTouchArea(nullptr, {0, 0, {}, Director::designSize}, [this] { offer(); });
  content->setFocusEnabled(true);
  setContentNode(content);
  FocusManager::ChangeFocus(content);
  onKey(content, keys::back, returnToShop);
  whenInDoubt(this, [](std::function<void()> known) {
    known();
    returnToShop();  // which reads anew what is owned
  });
  // Also while the screen for paying covers the page.
  on<I_NlsNotify::kPush>(lifetime(), [this](const DiriziDara::NlsNotify& push) {
    constexpr int purchasePush = 13, skinGoods = 23;
    ptc::NLSType13 purchase;
    // First the kind of push and a readable text, then a result of 0 and goods of the skin type:
    // only past both checks is there a bought skin to read.
    if (push.subType != purchasePush || !purchase.from_json(push.json)) return;
    if (purchase.get_ret() != 0 || purchase.get_charge_point().get_type() != skinGoods) return;
    const ptc::skin& bought = purchase.get_user_skin();
    // Told of each skin bought, even if it isn't the one on trial.
    tellShop(bought, purchase.get_charge_point());
    // It may be another one, from another device.
    if (bought.get_skin_id() == trial_.skin.get_skin_id()) takePurchase(bought);
  });

  ImageView* bar = addNineSlice(content, "game_trialtip_background.png", {1846, 986, anchor::right, {660, 65}});
  tip_ = add(bar, RichText::create(), {330, 32.5, anchor::center});
  nameKeys();
  on(this, events::HELD_DEVICE_CHANGED, [this] { nameKeys(); });
  return true;
}

void TestSkinShade::nameKeys() {
  const HeldDevice device = heldDevice();
  // This runs again whenever the held device changes, and the hints would pile up otherwise.
  tip_->clear();
  if (device == HeldDevice::finger) return tip_->append(RichText::text(tr("test_skin_tip_touch"), 36));
  tip_->append(RichText::text(tr("test_skin_tip_joystick") + " ", 36));
  tip_->append(RichText::picture(device == HeldDevice::keyboard ? "test_skin_enter.png" : "test_skin_a.png"));
}

void TestSkinShade::offer() {
  CheckBoxItem* wear = CheckBoxItem::create(tr("test_skin_buy_and_dress"));
  wear->setCheck(true, false);
  // The box is read once the user confirms, and the RefPtr keeps it alive for that even if the
  // prompt no longer holds it.
  const auto buy = [this, wear = RefPtr<CheckBoxItem>(wear)] {
    // Noted before the payment starts, since the push may report the purchase before the callback
    // does.
    wearAfterBuying_ = wear->isCheck();
    // The lobby's news of it may get lost.
    screens::BuyChargePointUtils(plainSaleOf(trial_.offer), this, Currency::gold, [this](const Purchase& purchase) {
      if (purchase.succeeded()) takePurchase(trial_.skin);
    });
  };
  DialogMessage* prompt =
      askUser(aboveAll(this), sf(tr("test_skin_dialog_title"), trial_.skin.get_skin_name(), trial_.offer.get_gold()),
              {{tr("test_skin_return_shop"), returnToShop}, {tr("test_skin_buy_confirm"), buy, true}});
  add(prompt->getContainer(), wear, {prompt->getContainer()->getContentSize().width / 2, 196, anchor::bottom});
}

void TestSkinShade::takePurchase(const ptc::skin& bought) {
  // The exchange gives false on the first call, which goes on, and true on a second report of the
  // same purchase, which ends here.
  if (std::exchange(isBought_, true)) return;
  // Read now, because by the time the prompt shows the page is running again. If the screen for
  // paying covers it at this moment, the button is titled as a cancel, though it does the same.
  const std::string leave = tr(isRunning() ? "test_skin_return_shop" : "common_cancel");
  // The prompt may come after the caller's record is gone, so the skin is copied.
  whenShown(this, "bought", [this, bought = ptc::skin(bought), leave] {
    if (wearAfterBuying_) page_.wear(bought);
    askUser(aboveAll(parentNode()), tr("test_skin_buy_success_title"),
            {{leave, returnToShop}, {tr("test_skin_buy_success_go"), page_.endTrial}})
        ->setDismissOnBackKey(false)  // the skin would be on offer again
        ->setDismissOnTouchOutside(false);
  });
}
