#include "account/profile/UserInfoTextDialogs.h"

#include "Android/Toast.h"
#include "core/events/Account.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Membership.h"
#include "core/user/MyUser.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

namespace {

bool isLongerThan(const TextInput* input, size_t units) {
  return utf8ToUtf16(input->getText()).size() > units;
}

}  // namespace

UserInfoChangeNicknameDialog::UserInfoChangeNicknameDialog(Node* parent)
    : AccountDialog(parent, tr("userinfo_userinfochangenicknamedialog_title")) {}

bool UserInfoChangeNicknameDialog::init() {
  if (!AccountDialog::init()) return false;
  const std::string lengthTip = tr("userinfo_userinfochangenicknamedialog_nicknamelen");
  addText(panel(),
          isMember(Membership::vip) ? tr("userinfo_userinfochangenicknamedialog_nolimit")
                                    : tr("userinfo_userinfochangenicknamedialog_lasttime"),
          36, {middle.x, middle.y + 150});
  TextInput* input =
      addInput(panel(), lengthTip, {middle.x, middle.y, anchor::bottom, {620, 66}}, {.maxLength = longest});
  input->setText(MyUser::getNickname());
  hideFromFinger(
      addText(panel(), tr("userinfo_userinfochangenicknamedialog_tvusertip"), 28, {middle.x, middle.y - 50}));
  addButtons(tr("userinfo_userinfochangenicknamedialog_change"), [input, lengthTip] {
    if (isLongerThan(input, longest)) return PopToast(lengthTip);
    emit(events::userinfoscene_event_changenickname, input->getText());
  });
  FocusManager::ChangeFocus(input);
  closeOn(events::userinfoscene_event_changenicknameok);
  return true;
}

UserInfoChangeMottoDialog::UserInfoChangeMottoDialog(Node* parent)
    : AccountDialog(parent, tr("userinfo_userinfochangemottodialog_title")) {}

bool UserInfoChangeMottoDialog::init() {
  if (!AccountDialog::init()) return false;
  setDismissOnTouchOutside(false);
  const std::string lengthTip = tr("userinfo_userinfochangemottodialog_mottolengthtip");
  TextInput* input = addInput(panel(), lengthTip, {middle.x, middle.y + 30, anchor::center, {910, 380}},
                              {.maxLength = longest, .multiline = true});
  input->setText(MyUser::getMotto());
  addText(panel(), lengthTip, 30, {middle.x, input->getBoundingBox().y - 30});
  addButtons(tr("userinfo_userinfochangemottodialog_changemotto"), [input, lengthTip] {
    if (isLongerThan(input, longest)) return PopToast(lengthTip);
    emit(events::userinfoscene_event_changemotto, input->getText());
  });
  FocusManager::ChangeFocus(input);
  closeOn(events::userinfoscene_event_changemottook);
  return true;
}
