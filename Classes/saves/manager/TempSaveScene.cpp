/*
 * Shows a serial's backups on the timeline and lets the user copy one to the regular saves or
 * delete it. init builds the timeline before it asks for the list, as the reply fills it through
 * setData. A chosen save comes back through showOptions, whose dialog leads to CopySave, which
 * ends the scene on success, or to DelSave, which reads the list again.
 */
#include "saves/manager/TempSaveScene.h"

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol5.h"
#include "protocol/WebProtocol6.h"
#include "saves/SaveRequests.h"
#include "saves/manager/SaveSerialItemLayout.h"
#include "saves/manager/UseSaveDialog.h"
#include "ui/Build.h"

bool TempSaveScene::init() {
  if (!NorvaScene::init()) return false;
  build(tr("backup_save_scene_title"));
  addText(this, tr("temp_save_scene_tips"), 32, {960, 669, anchor::top});
  getSaveList();
  whenCopyArrives(
      this, gameId_, [this] { return serialId_; }, serials_, [this] { copied(); });
  return true;
}

void TempSaveScene::getSaveList() {
  ptc::getTempSaveList request;
  request.set_gameid(gameId_);
  request.set_serialid(serialId_);
  loadSaves(this, request, [this](const ptc::getTempSaveList::response& reply) {
    const Serial& serial = reply.get_tmp_serials().get_serial_info();
    // A reply without a serial keeps the id given at construction.
    if (serial.has_id()) serialId_ = serial.get_id();
    card_->setData(serial, false);
    setData(reply.get_tmp_serials().get_tmp_save_serial(), serialId_);
  });
}

void TempSaveScene::showOptions(const Save& save) {
  auto* options = make<UseTempSaveDialog>(this, false);
  // The save is captured as a copy, since the cell it came from is removed whenever the list is
  // read again.
  options->setCallback([=, this](int option) {
    if (option == UseTempSaveDialog::erase)
      askToDelete(chosen(), options, [=, this] { DelSave(save); });
    else if (checkUploaded(save))
      askToCopy(chosen(), options, [=, this] { CopySave(save); });
  });
  options->ownedBy(chosen())->show();
}

void TempSaveScene::CopySave(const Save& save) {
  ptc::CooyTempSave request;
  request.set_saveid(save.get_id());
  // Another device may have deleted it.
  copySave(
      this, request, [this] { copied(); }, [this] { getSaveList(); });
}

void TempSaveScene::copied() {
  PopToast(tr("save_copy_success_tips"));
  Director::getInstance().removeScene(this);
}

void TempSaveScene::DelSave(const Save& save) {
  deleteSave(this, "del_tmp_save", gameId_, save, [this] { getSaveList(); });
}
