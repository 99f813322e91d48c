#include "account/register/RegisterUserInviteCodeDialog.h"

#include "Android/Toast.h"
#include "account/AccountRules.h"
#include "core/text/NorvaLanguage.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

bool RegisterUserInviteCodeDialog::init() {
  if (!Dialog::init()) return false;
  constexpr float middle = 577;
  Layout* panel = addFrame(this, {1154, 792}, tr("register_add_invite_code"), 690);
  addText(panel, tr("register_invite_code_dialog_tips"), 32, {middle, 515, anchor::bottom}, colors::grey);
  TextInput* input = addInput(panel, tr("register_invite_code_hint"), {middle, 400, anchor::bottom, {770, 77}},
                              {.type = TextField::InputType::email});
  hideFromFinger(addText(panel, tr("tv_input_tips"), 26, {middle, 300, anchor::bottom}, colors::grey));
  addButton(panel, plainButton, tr("common_cancel"), {253, 150, anchor::bottomLeft}, [this] { dismiss(); });
  addButton(panel, plainButton, tr("common_submit"), {607, 150, anchor::bottomLeft}, [this, input] {
    const std::string code = withoutSpaces(input->getText());
    code.empty() ? PopToast(tr("register_invite_code_empty_tips")) : onCode_(code);
  });
  FocusManager::ChangeFocus(input);
  return true;
}
