/*
 * Lets the user edit a save's remark and sends it to the service. Only after a successful answer
 * does the dialog change its own copy, send that copy to the tiles and close. After a failure it
 * has the lists read anew instead.
 */
#include "saves/manager/SaveRemarkDialog.h"

#include "Android/Toast.h"
#include "core/events/Saves.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol8.h"
#include "saves/SaveRequests.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool SaveRemarkDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1154, 792}, tr("save_usesave_item_remark_title"), 690);
  // The remark is limited to 8 by the input alone; submit() doesn't check it again.
  TextInput* input =
      addInput(panel, tr("save_set_remark_hint"), {577, 443, anchor::bottom, {770, 75}}, {.maxLength = 8});
  input->setText(save_.get_desc());
  addText(panel, tr("save_set_remark_tips"), 32, {577, 367, anchor::bottom});
  addButton(panel, plainButton, tr("common_cancel"), {253, 191, anchor::bottomLeft}, [this] { dismiss(); });
  addButton(panel, plainButton, tr("common_submit"), {607, 191, anchor::bottomLeft},
            [this, input] { submit(input->getText()); });
  FocusManager::ChangeFocus(input);
  return true;
}

void SaveRemarkDialog::submit(const std::string& remark) {
  ptc::SetSaveRemark request;
  // Encoded for the request only. The copy and the event get the plain remark, as the tiles show
  // it directly.
  request.set_desc(UrlEncode(remark));
  request.set_saveid(save_.get_id());
  const auto kept = [this, remark](const ptc::SetSaveRemark::response& reply) {
    PopToast(reply.get_msg());
    save_.set_desc(remark);
    // Tiles compare the id and take over the whole save, so the copy must be complete and already
    // changed.
    emit(events::update_save_remark_action, save_);
    dismiss();
  };
  askServer(this, request, kept, announceSavesChanged);  // without an answer nobody knows
}
