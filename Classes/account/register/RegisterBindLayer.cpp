/*
 * Takes the phone number or address for a new registration or for a visitor's binding and has a
 * code sent to it. requestCode() waits for the areas if there is a picker, checks the entry by
 * what isEmailAllowed() permits, and goes on to the password step. If the server says that the
 * account exists, offerLogin() proposes to log in to it instead.
 */
#include "account/register/RegisterBindLayer.h"

#include "account/register/PhoneAreaPicker.h"
#include "account/welcome/LoginLayer.h"
#include "account/welcome/WelcomScene.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/entries/Settings.h"
#include "core/text/NorvaLanguage.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/HeldDevice.h"

RegisterBindLayer::RegisterBindLayer(RegisterScene* scene) : RegisterBaseLayer(scene) {}
// Like the constructor it stands here, where PhoneAreaPicker is a complete type for the
// unique_ptr.
RegisterBindLayer::~RegisterBindLayer() = default;

bool RegisterBindLayer::init() {
  if (!RegisterBaseLayer::init()) return false;
  addStepRow(0);
  const bool takesEmail = scene_->isBind() || Global::CanUseEmailRegister;
  // The text area starts at 82 to leave room for the icon in the field, and ends at 785 of 793.
  firstFocus_ = account_ = addInput(this, takesEmail ? tr("register_input_hint") : tr("register_inputphone_hint"),
                                    {middle, 673, anchor::bottom, {793, 75}},
                                    {.type = TextField::InputType::email, .textArea = {82, 0, 703, 75}});
  hideFromFinger(addTip(tr("tv_input_tips"), 628));
  addButton(this, stepButton, tr("register_getcode_lab"), {middle, 466, anchor::bottom, {341, 128}},
            [this] { requestCode(); });
  addText(this, tr("register_tips1_lab"), 36, {middle, 398, anchor::bottom}, colors::grey);
  addButton(this, {"image/aboutus_agreement_normal.png", "image/aboutus_agreement_press.png", ""}, "",
            {middle, 270, anchor::bottom}, [] { screens::openAgreement(); });

  // Has to follow the field, whose position it reads and changes. With a picker the button shows
  // the kind of account, so the icon is added only without one.
  areas_ = addAreaPicker(this, account_, PhoneAreaPicker::EMAIL_IF_OFFERED);
  if (!areas_) addPicture(account_, "login_account_etx_icon.png", {47, 37.5});
  return true;
}

bool RegisterBindLayer::isEmailAllowed() const {
  if (Global::CanUseEmailRegister) return true;
  // Where e-mail isn't open to all, a visitor binding from the login page can't use it. Otherwise
  // a picker or a binding is enough, so a plain registration without a picker takes phone numbers
  // only.
  return scene_->mode() != RegisterScene::Mode::bindVisitorAtLogin && (areas_ || scene_->isBind());
}

void RegisterBindLayer::requestCode() {
  constexpr int accountExists = -107;
  if (areas_ && !areas_->isReadyFor(account_->getText())) return;
  const CheckedAccount checked = checkAccount(account_->getText(), choiceOf(areas_.get()), isEmailAllowed());
  if (refuse(checked.fault)) return;
  getVerifyCode(
      scene_->isBind() ? CodeFor::binding : CodeFor::registration, checked.account,
      [this, checked] { scene_->goTo(Step::password, checked.account); },
      [this, checked](const Refusal& refusal) {
        if (refusal.ret == accountExists) offerLogin(checked);
        return refusal.ret == accountExists;
      });
}

void RegisterBindLayer::offerLogin(const CheckedAccount& existing) {
  // Copies the account alone, because the dialog's button is pressed after this method has
  // returned.
  const auto logIn = [account = existing.account] {
    // Set before the login page comes up, so that the account is already there for it.
    LoginLayer::_account = account;
    // A visitor may have come from another screen than the login page.
    findScreen<WelcomScene>() ? Director::getInstance().popScene() : screens::openLogin(true);
  };
  const std::string kind = existing.kind == Contact::phone ? tr("phone_lab") : tr("mail_lab");
  // The text takes the account twice, after the word for its kind; the arguments must keep the
  // order of the translated format.
  std::string question = sf(tr("register_account_exist_tips"), kind, existing.account, existing.account);
  if (scene_->isBind()) question += "\n" + tr("safety_visitor_login_tips");
  askUser(this, question, {{tr("common_cancel")}, {tr("common_sure"), logIn}});
}
