/*
 * Takes a reason and a contact from the user and sends them with the account and the kind of ban.
 * submit() checks the reason first, and the dialog is dismissed when the service has accepted the
 * appeal.
 */
#include "account/ban/BanAppealDialog.h"

#include "Android/Toast.h"
#include "base/Unicode.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol2.h"
#include "ui/ServerRequest.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

bool BanAppealDialog::init() {
  if (!BigDialog::init()) return false;
  setTitle(tr("welcome_appeal_title"));
  // It goes into an address, and web servers refuse one of more than 8 KB.
  reason_ = addInput(getContainer(), tr("welcome_appeal_reason_placeholder"), {575, 377, anchor::bottom, {947, 199}},
                     {.maxLength = 800, .multiline = true, .fontSize = 30});
  contact_ = addInput(getContainer(), tr("welcome_appeal_contact_placeholder"), {575, 253, anchor::bottom, {947, 75}},
                      {.maxLength = 50, .fontSize = 30});
  setButton(tr("common_cancel"));
  setButton(tr("welcome_appeal_submit"), [this] { submit(); });
  FocusManager::ChangeFocus(reason_);
  return true;
}

void BanAppealDialog::submit() {
  constexpr size_t shortestReason = 10;
  // Counts UTF-16 units, not bytes: nine Chinese characters take 27 bytes but count as 9 and are
  // refused. The contact has no such minimum.
  if (utf8ToUtf16(reason_->getText()).size() < shortestReason)
    return PopToast(tr("welcome_appeal_reason_not_enough_word"));
  ptc::AppealBanned request;
  request.set_type(type_);
  request.set_accountid(UrlEncode(accountId_));
  request.set_tel(UrlEncode(contact_->getText()));
  // A Chinese character takes three bytes in UTF-8 and nine once escaped, so 800 of them come to
  // 7200.
  request.set_reason(UrlEncode(reason_->getText()));
  askServer(this, request, [this](const ptc::AppealBanned::response&) {
    PopToast(tr("welcome_appeal_submit_success"));
    dismiss();
  });
}
