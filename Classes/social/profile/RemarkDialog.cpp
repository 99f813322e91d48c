/*
 * Edits the user's remark on one player. The field starts with the remark of the local record and
 * takes over the service's once that arrives. Saving goes to the service first; when it accepts,
 * the remark is written to the local record, the lists are told and the dialog closes. A failed
 * save leaves the dialog open.
 */
#include "social/profile/RemarkDialog.h"

#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/events/Social.h"
#include "core/screen/ChatIntake.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol6.h"
#include "social/Players.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

static void keepRemark(int account, const std::string& remark) {
  ptc::userinfo user = ChatLists::getUserinfoById(account);
  // With no local record there is nothing to write the remark into, so the record is asked for
  // instead and the events below are left out.
  if (user.get_id() <= 0) return getUserSInfo(std::to_string(account));
  user.set_remark_name(remark);
  // Saved before the events go out, because those who hear them read the record.
  ChatLists::SaveUserinfo(user);
  emit(events::update_friend_online_status, nullptr);
  emit(events::update_chat_avatar_action);  // lists read the record then
}

bool RemarkDialog::init() {
  if (!FormDialog::init()) return false;
  setTitle(tr("userprofile_revise_remarks"));
  TextInput* input = addInput(getContainer(), "", {574.5, 459, anchor::bottom, {700, 75}}, {.maxLength = 12});
  addText(getContainer(), sf(tr("userprofile_revise_remarks_nickname"), shownName(nickname_)), 30,
          {574.5, 406, anchor::bottom}, colors::grey);
  // Or "save" would erase one that can't be read.
  input->setText(ChatLists::getUserinfoById(account_).get_remark_name());
  setButton(tr("common_cancel"));
  setButton(tr("userprofile_revise_remarks_save"), [this, input] { save(input->getText()); });
  FocusManager::ChangeFocus(input);

  // Once the dialog shows, so that the waiting lies above it.
  scheduleOnce("ask", 0, [this, input](float) {
    ptc::GetCertainUserRemark request;
    request.set_account_id(std::to_string(account_));
    askServer(this, request,
              [input](const ptc::GetCertainUserRemark::response& reply) { input->setText(reply.get_remark()); });
  });
  return true;
}

void RemarkDialog::save(const std::string& remark) {
  NorvaAnalytics(167);
  ptc::ReportUserRemark request;
  request.set_account_id(std::to_string(account_));
  // The service gets the remark encoded for a URL, while the local record keeps the plain text.
  request.set_remark(UrlEncode(remark));
  const auto kept = [this, remark](const ptc::ReportUserRemark::response&) {
    keepRemark(account_, remark);
    dismiss();
  };
  // The account is copied by itself, so this handler doesn't touch the dialog. With code 0 the
  // service did answer and refused, and the local record still holds.
  askServer(this, request, kept, [account = account_](const ServerFailure& failure) {
    if (failure.code != 0) getUserSInfo(std::to_string(account));  // without an answer it may be kept, too
  });
}
