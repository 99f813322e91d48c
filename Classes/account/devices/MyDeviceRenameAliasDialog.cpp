/*
 * Lets the user give a device another name. The field starts with the present name, rename()
 * checks the new one and sends it, and the list of devices is told to load again when the dialog
 * closes. A success closes the dialog; a failure leaves it open for another try.
 */
#include "account/devices/MyDeviceRenameAliasDialog.h"

#include "Android/Toast.h"
#include "base/Unicode.h"
#include "core/Global.h"
#include "core/events/Account.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol4.h"
#include "ui/ServerRequest.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

MyDeviceRenameAliasDialog::MyDeviceRenameAliasDialog(Node* parent, int deviceId, std::string name)
    : AccountDialog(parent, tr("mydevice_rename_alias")), deviceId_(deviceId), name_(std::move(name)) {}

bool MyDeviceRenameAliasDialog::init() {
  if (!AccountDialog::init()) return false;
  TextInput* input = addInput(panel(), tr("mydevice_rename_alias_tips"),
                              {middle.x, middle.y, anchor::bottom, {620, 66}}, {.maxLength = 12});
  input->setText(name_);
  hideFromFinger(
      addText(panel(), tr("userinfo_userinfochangenicknamedialog_tvusertip"), 28, {middle.x, middle.y - 50}));
  addButtons(tr("userinfo_userinfochangenicknamedialog_change"), [this, input] { rename(input->getText()); });
  FocusManager::ChangeFocus(input);
  return true;
}

void MyDeviceRenameAliasDialog::rename(const std::string& name) {
  constexpr size_t longestName = 6;
  if (name.empty()) return;
  // Counts UTF-16 units: "Tablet" has six and passes, "Bedroom" has seven and is refused, though
  // the field takes 12. A name of blanks gets the same hint, while an empty one was dropped
  // without a word above.
  if (isBlank(name) || utf8ToUtf16(name).size() > longestName) return PopToast(tr("mydevice_rename_alias_tips"));
  ptc::device_rename request;
  request.set_targetdeviceid(deviceId_);
  request.set_newname(UrlEncode(name));
  // Also without an answer: it may have the new name.
  setOnDismissListener([](Dialog*) {
    // The listener is set once a name is about to be sent, so closing the dialog before that
    // doesn't reload the list.
    emit(events::MYDEVICESCENE_UPDATE_DEVICELIST);
    return true;
  });
  const auto renamed = [this, name](const ptc::device_rename::response&) {
    // The client keeps the name of the device in use itself, so that copy has to follow.
    if (deviceId_ == Global::getDeviceRecordID()) MyUser::setLastLoginDevice(name);
    PopToast(tr("mydevice_rename_alias_success"));
    dismiss();
  };
  askServer(this, request, renamed, FAILURE_SILENT, [](const ServerFailure& failure) {
    if (!failureText(failure).empty()) PopToast(tr("mydevice_rename_alias_failure"));
  });
}
