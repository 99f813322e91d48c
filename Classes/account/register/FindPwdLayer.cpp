/*
 * Asks for the account whose password is to be reset and has a recovery code sent to it. init()
 * builds the page and, where the edition has one, a phone area picker. requestCode() then checks
 * the entry together with the chosen area, and on success hands the checked account to the scene,
 * which moves on to the new password.
 */
#include "account/register/FindPwdLayer.h"

#include "Android/Toast.h"
#include "account/AccountRules.h"
#include "account/register/PhoneAreaPicker.h"
#include "core/text/NorvaLanguage.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/HeldDevice.h"

FindPwdLayer::FindPwdLayer(RegisterScene* scene) : RegisterBaseLayer(scene) {}
// Defined here because the header only declares PhoneAreaPicker, and its unique_ptr needs the
// whole type to delete it.
FindPwdLayer::~FindPwdLayer() = default;

bool FindPwdLayer::init() {
  if (!RegisterBaseLayer::init()) return false;
  setTitle(tr("forget_pwd_scene_title"));
  addTip(tr("find_pwd_tips"), 847);
  firstFocus_ = account_ = addInput(this, tr("register_input_hint"), {middle, 740, anchor::bottom, {793, 75}},
                                    {.type = TextField::InputType::email});
  hideFromFinger(addTip(tr("tv_input_tips"), 684));
  addButton(this, stepButton, tr("forget_pwd_code_btn"), {middle, 514, anchor::bottom, {454, 128}},
            [this] { requestCode(); });
  addButton(this, {"appeal_btn_normal.png", "appeal_btn_select.png", "appeal_btn_normal.png"}, "",
            {middle, 400, anchor::bottom}, [this] { tellUser(this, tr("appeal_dialog_message")); });
  areas_ = addAreaPicker(this, account_, PhoneAreaPicker::EMAIL_IF_OFFERED);
  return true;
}

void FindPwdLayer::requestCode() {
  if (withoutSpaces(account_->getText()).empty()) return PopToast(tr("findpwd_account_empty_tips"));
  // A false here has already started a new request for the areas, so the user has to press the
  // button again.
  if (areas_ && !areas_->isReadyFor(account_->getText())) return;
  const CheckedAccount checked = checkAccount(account_->getText(), choiceOf(areas_.get()));
  if (refuse(checked.fault)) return;
  getVerifyCode(
      CodeFor::recovery, checked.account, [this, checked] { scene_->goTo(Step::recoveryPassword, checked.account); },
      [](const Refusal& refusal) {
        // Returning true keeps getVerifyCode() from showing its toast as well; for other refusals
        // the false leaves the telling to it.
        if (refusal.ret == ptc::ACCOUNT_BANNED) screens::showBanned(refusal.message, refusal.accountId);
        return refusal.ret == ptc::ACCOUNT_BANNED;
      });
}
