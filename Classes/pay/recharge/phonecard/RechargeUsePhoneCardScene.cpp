/*
 * Takes the number and secret of a phone card and sends them to the service. The scene passes the
 * card's type and price on to a layer, which builds the form and does the work. submitData()
 * checks the lengths, sends the request and leaves the rest to a callback, which reports the
 * success and closes the form if it is still there.
 */
#include "pay/recharge/phonecard/RechargeUsePhoneCardScene.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/recharge/phonecard/PhoneCards.h"
#include "ui/Spending.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusSearch.h"

namespace {

class RechargeUsePhoneCardLayer : public Layer {
 public:
  RechargeUsePhoneCardLayer(int cardType, int yuan) : cardType_(cardType), yuan_(yuan) {}
  bool init() override;
  void onEnter() override;

 private:
  void submitData();

  // Both come from the card that was clicked and can't be changed in the form; the left button
  // goes back to the choice.
  const int cardType_, yuan_;
  TextInput* number_ = nullptr;
  TextInput* secret_ = nullptr;
};

bool RechargeUsePhoneCardLayer::init() {
  if (!Layer::init()) return false;
  addScreenTitle(this, tr("recharge_scene_title"), 40, Color::white);
  addText(this, tr("recharge_select_mobile_lab"), 30, {554, 868, anchor::left}, colors::grey);
  addPicture(this, operatorOf(cardType_).formLogo, {826, 820, anchor::bottomLeft, {226, 97}});
  addText(this, tr("recharge_select_price_lab"), 30, {554, 769, anchor::left}, colors::grey);
  addText(this, sf(tr("rmb_d_lab"), yuan_), 30, {826, 769, anchor::left});
  addTip(this, tr("recharge_phone_card_tipd3"), 30, {826, 708, anchor::left})
      ->insert(0, RichText::text("(", 30, colors::grey));
  addNineSlice(this, "image/vr_slider.png", {350, 644, anchor::bottomLeft, {1275, 2}});
  addText(this, tr("recharge_phone_num_lab"), 26, {554, 553, anchor::left});
  number_ = addInput(this, "", {826, 521, anchor::bottomLeft, {540, 65}});
  addText(this, tr("recharge_phone_pwd_lab"), 26, {554, 444, anchor::left});
  secret_ = addInput(this, "", {826, 412, anchor::bottomLeft, {540, 65}});
  addButton(this, smallTitleButton, tr("recharge_back_modify_order_btn_title"),
            {783.5, 311, anchor::center, {303, 128}}, [] { Director::getInstance().popScene(); });
  addButton(this, smallTitleButton, tr("recharge_now_btn_title"), {1135.5, 311, anchor::center, {303, 128}},
            [this] { submitData(); });
  addNote(this, tr("use_phonecard_tips2"), 442, {487, 186});
  addNote(this, tr("use_phonecard_tips"), 442, {487, 140});
  addUsualHints(this);
  return true;
}

void RechargeUsePhoneCardLayer::onEnter() {
  Layer::onEnter();
  focusUnlessTaken(number_);
}

void RechargeUsePhoneCardLayer::submitData() {
  // The lengths are checked before anything is sent, and on the plain text, as UrlEncode() can
  // make it longer. Type 13, for example, needs 17 characters for the number and 18 for the
  // secret, while an unknown type passes with any lengths.
  if (!hasCardLengths(cardType_, number_->getText().size(), secret_->getText().size()))
    return PopToast(tr(operatorOf(cardType_).wrongLength));
  ptc::usephonecard_recharge request;
  request.set_card_num(UrlEncode(number_->getText()));
  request.set_card_type(cardType_);
  request.set_card_sec(UrlEncode(secret_->getText()));
  request.set_price(yuan_);
  // The user hears what has become of the card also after leaving the form.
  const auto taken = [this, alive = aliveFlag(), yuan = yuan_](const ptc::usephonecard_recharge::response&) {
    // Uses the captured copy of the price, as the layer may be gone by now. For 50 yuan the second
    // figure is 50 * 1000 * 0.95 = 47500.
    AnalyticsPay(yuan, static_cast<int>(yuan * 1000.0 * 0.95), 1);
    PopToast(tr("recharge_success_tips"));
    // Only a living layer may look for its scene. That scene is removed by name of its pointer,
    // not popped, since another one may be on top by then.
    if (*alive) Director::getInstance().removeScene(GetParentWithType<NorvaScene>(this));
  };
  spend(nullptr, request, taken, FAILURE_PLAIN_TOAST);
}

}  // namespace

bool RechargeUsePhoneCardScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addChild(make<RechargeUsePhoneCardLayer>(cardType_, yuan_));
  return true;
}
