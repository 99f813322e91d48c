/*
 * Offers two ways on when a game's last save failed to upload: choosing another save, or asking
 * the server to recover one. `recover` sends the request and `takeAnswer` sorts the results: start
 * with the returned save, ask the user first, or report an error and stay open. The save to start
 * with travels through the ChosenSave statics, which are filled before the event is emitted.
 */
#include "catalog/detail/SaveUploadFaileDialog.h"

#include "Android/Toast.h"
#include "core/entries/Catalog.h"
#include "core/entries/Saves.h"
#include "core/events/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"

bool SaveUploadFaileDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1154, 792}, tr("save_upload_faile_lab"), 690);
  addText(panel, tr("save_upload_faile_dialog_tips"), 36, {577, 587, anchor::bottom});
  // The caption hangs below its picture button. The two ways stand 422 apart, so captions of at
  // most 340 keep clear of each other.
  const auto addWay = [panel](float x, const ButtonLook& look, const std::string& caption, OnClick onClick) {
    addText(panel, caption, 28, {x, 172, anchor::top})->setMaxLineWidth(340);
    return addButton(panel, look, "", {x, 189, anchor::bottom}, std::move(onClick));
  };
  Button* manage =
      addWay(363, {"save_upload_faile_savemanager_normal.png", "save_upload_faile_savemanager_select.png", ""},
             tr("save_upload_faile_dialog_btn_tips1"), [this] {
               // The save list is opened by serial id, whereas `recover` names the same save by
               // its id.
               screens::openSaves(game_.get_game_id(), save_.get_serial_id());
               dismiss();
             });
  addPicture(panel, "image/key_repair_recommended.png", {290, 225});
  addWay(785, {"save_upload_faile_autobackup_normal.png", "save_upload_faile_autobackup_select.png", ""},
         tr("save_upload_faile_dialog_btn_tips2"), [this] { recover(); });
  FocusManager::ChangeFocus(manage);
  return true;
}

void SaveUploadFaileDialog::recover() {
  ptc::RecoveryTempSave request;
  request.set_gameid(game_.get_game_id());
  request.set_saveid(save_.get_id());
  // Without a reply there is no result to sort, so just the code is reported and the dialog stays
  // open for another try.
  const auto answered = [this](int code, const std::string&, const ptc::RecoveryTempSave::response* reply) {
    reply ? takeAnswer(*reply) : toastFailure({code});
  };
  PerformHttpRequestInDialogWaiting(request, answered, FAILURE_SILENT, this);
}

void SaveUploadFaileDialog::takeAnswer(const ptc::RecoveryTempSave::response& reply) {
  constexpr int recovered = 0, failed = 102301008, nothingToRecover = 102301009;
  const int result = reply.get_ret();
  // Unknown results leave here, before `dismiss`, so the user keeps both choices.
  if (result != failed && result != nothingToRecover && result != recovered)
    return toastFailure(serverRequest::endOf(0, &reply));
  if (result == recovered) PopToast(reply.get_msg());

  // Holds its own copy of the save, because it may run from the question below, long after `reply`
  // and this dialog are gone.
  const auto start = [save = reply.get_save_info()] {
    ChosenSave::SAVEID = save.get_save_id();
    ChosenSave::SERIALID = save.get_serial_id();
    ChosenSave::MODEID = save.get_mod_id();
    emit(events::upload_save_faile_use_tmp_action);
  };
  // `dismiss` may drop the last other reference, yet `save_` and `game_` are still read below.
  const RefPtr<Dialog> kept(this);
  Node* page = parentNode();
  dismiss();
  // Both "recovered" and "nothing to recover" start at once; only a failed recovery needs the
  // user's consent.
  if (result != failed) return start();
  // Cancelling brings this dialog back as a new one, made from copies of the save and the game.
  const auto again = [save = save_, game = game_, page] { create(save, game, page)->show(); };
  askUser(page, tr("gameinfo_save_upload_faile_recovery_faile_tips"),
          {{tr("common_cancel"), again}, {tr("restart_lab"), start, true}});
  noteUnaskedOffer();  // or an early press would give the newer progress up
}
