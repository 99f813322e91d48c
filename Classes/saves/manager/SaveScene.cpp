/*
 * The screen of one game's saves, showing one serial at a time. Each entry and each message of
 * changed saves loads the list anew, and showSerials() keeps the shown serial if it still exists.
 * A pressed save opens options, whose choice leads to a remark, a copy, a deletion or a start of
 * the game. A start leaves the choice in ChosenSave for the page of the game. Changes are
 * announced rather than applied here, and the announcement brings the new list.
 */
#include "saves/manager/SaveScene.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/NumberedActions.h"
#include "core/entries/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol5.h"
#include "saves/Guides.h"
#include "saves/SaveRequests.h"
#include "saves/manager/FormatSerialDialog.h"
#include "saves/manager/SaveRemarkDialog.h"
#include "saves/manager/SaveSerialItemLayout.h"
#include "saves/manager/SerialListScene.h"
#include "saves/manager/TempSaveScene.h"
#include "saves/manager/UseSaveDialog.h"
#include "saves/market/SaveMarketScene.h"
#include "tasks/ReddotManager.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/BigDialogMessage.h"
#include "ui/hints/QuestionTips.h"

bool SaveScene::init() {
  if (!NorvaScene::init()) return false;
  NorvaAnalytics(35);
  addQuestionTips(this, build(tr("save_scene_title")), tr("savelist_qustion_tips_str"));
  addButton(content_, {"to_temp_save_scene_normal.png", "to_temp_save_scene_select.png", ""}, "",
            {810, 142, anchor::bottomRight}, [this] { openTemporarySaves(); });
  addButton(content_, {"serial_format_normal.png", "serial_format_select.png", ""}, "", {1110, 142, anchor::bottomLeft},
            [this] { format(); });
  // Also hears this screen's own announcements, which is how its list follows a deletion or a
  // recovery.
  onSavesChanged(this, [this] { getSaveList(); });
  return true;
}

void SaveScene::onEnter() {
  NorvaScene::onEnter();
  ReddotManager::getInstance()->seeSerials(gameId_);
  // A choice made earlier must not survive a visit in which nothing is chosen.
  ChosenSave::forgetChosenSave();
  getSaveList();
  showGuideIf<FirestEnterSaveDialog>(UserProfile::isFirestEnterSaveDialog(), this);
}

void SaveScene::getSaveList() {
  loadSerials(this, gameId_, [this](const std::vector<Serial>& serials) { showSerials(serials); });
}

void SaveScene::showSerials(const std::vector<Serial>& serials) {
  serials_ = inManagerOrder(serials);
  LoadState::of(this)->setEmpty(serials_.empty());
  // With no serial there is nothing to fall back on, and front() below would be invalid.
  if (serials_.empty()) return;
  // On the first load, or when the shown serial has gone, the default one takes its place.
  if (!shownSerial()) serialId_ = serials_.front().get_id();
  const Serial& serial = *shownSerial();
  // Tells the card whether this is the first in manager order, thus the default one. Comparing
  // addresses works because both point into serials_.
  card_->setData(serial, &serial == &serials_.front());
  if (serial.get_game_id() > 0) SetGameId(serial.get_game_id());
  setData(serial.get_gamesaveinfo(), serialId_);
}

// The pointer leads into serials_ and is valid only until the next list arrives. Null before the
// first list, or when the serial is no longer in it.
const Serial* SaveScene::shownSerial() const {
  const auto found = std::ranges::find(serials_, serialId_, &Serial::get_id);
  return found != serials_.end() ? &*found : nullptr;
}

// --- One save

void SaveScene::showOptions(const Save& save) {
  // A failed upload can't be used, so it gets the options of a temporary save: keep or delete.
  if (!hasFailedUpload(save)) {
    // The flag says whether there is any serial that this save could be copied to.
    auto* options = make<UseSaveDialog>(this, !copyTargets(serials_, save).empty());
    options->setCallback([=, this](int option) {
      // As the save is now: its upload may have ended. It is there, or the options would have gone with it.
      if (const Serial* serial = shownSerial())
        take(option, *std::ranges::find(serial->get_gamesaveinfo(), save.get_id(), &Save::get_id), options);
    });
    return options->ownedBy(chosen())->show();
  }
  auto* options = make<UseTempSaveDialog>(this, true);
  options->setCallback([=, this](int option) {
    // The save is copied into both functions, because a new list may replace the original before
    // the user answers.
    if (option == UseTempSaveDialog::keep)
      askToCopy(chosen(), options, [=, this] { RecoverySave(save); });
    else
      askToDelete(chosen(), options, [=, this] { DelSave(save); });
  });
  options->ownedBy(chosen())->show();
}

// Use and remark close the options themselves. For a deletion or a copy the question does so after
// a yes, so a no leads back to the options.
void SaveScene::take(int option, const Save& save, Dialog* options) {
  switch (option) {
    case UseSaveDialog::use:
      // The options stay open when the upload isn't finished, so the user can choose something
      // else.
      if (!checkUploaded(save)) return;
      askHowToUse(save);
      return options->dismiss();
    case UseSaveDialog::remark:
      SaveRemarkDialog::create(save)->ownedBy(chosen())->show();
      return options->dismiss();
    case UseSaveDialog::erase:
      return askToDelete(chosen(), options, [=, this] { DelSave(save); });
    case UseSaveDialog::copy:
      if (checkUploaded(save))
        askToCopy(chosen(), options, [=, this] { openScreen<SerialListScene>(gameId_, serials_, save); });
  }
}

void SaveScene::askHowToUse(const Save& save) {
  BigDialogMessage* question = BigDialogMessage::create();
  question->setTitle(tr("save_use_dialog_title"));
  question->setMessage(tr("save_usesave_tips"));
  // Makes two buttons: the first starts with writing back to the save, the second without.
  for (const bool writeBack : {true, false}) {
    const auto start = [=, this] {
      startFrom(save, writeBack);
      question->dismiss();
    };
    question->setButton(tr(writeBack ? "normal_mod_lab" : "save_use_save_with_unwrite_lab"), start, true);
  }
  question->ownedBy(chosen())->show();
}

void SaveScene::startFrom(const Save& save, bool writeBack) {
  if (!writeBack) NorvaAnalytics(100);
  Director& director = Director::getInstance();
  // The scene right under the top one, or null if there is none. It looks at the stack anew on
  // each call, which matters after the removal below.
  const auto below = [&stack = director.getSceneStack()] { return stack.size() > 1 ? stack.end()[-2].get() : nullptr; };
  // With game page, market and saves on the stack, the market goes first; then the game page is
  // directly below, and popping this screen returns to it. Otherwise a new page of the game takes
  // this screen's place.
  if (dynamic_cast<SaveMarketScene*>(below())) director.removeScene(below());
  if (screens::isPageOfGame(below(), gameId_))
    director.popScene();
  else
    director.replaceScene(screens::createGameScreen(gameId_));

  // Last: a new page forgets the choice.
  ChosenSave::ISSAVE = writeBack;
  ChosenSave::SERIALID = save.get_serial_id();
  ChosenSave::SAVEID = save.get_id();
  // Without writing back, a save that has no mod gets -1 instead: a mod id of 0 stays 0 with
  // writing back and becomes -1 without, while 7 stays 7 in both cases.
  ChosenSave::MODEID = writeBack || save.get_mod_id() > 0 ? save.get_mod_id() : -1;
  ChosenSave::SAVESIZE = static_cast<int>(save.get_compressed_size());
}

void SaveScene::DelSave(const Save& save) {
  // The announcement serves as the reading anew: it reaches this screen through onSavesChanged(),
  // and other listeners as well.
  deleteSave(this, "save_del", gameId_, save, announceSavesChanged);
}

// Uses the request type of a deletion; it is the action given to askServer() that makes it a
// recovery.
void SaveScene::RecoverySave(const Save& save) {
  ptc::savedel request;
  request.set_gameid(gameId_);
  request.set_saveid(save.get_id());
  const auto recovered = [](const ptc::savedel::response& reply) {
    announceSavesChanged();
    PopToast(reply.get_msg());
  };
  // A failure is announced too, as the save may have been recovered although the answer was lost.
  askServer(this, {"GameSave", "recovery_tmp_to_save"}, request, recovered, announceSavesChanged);
}

// --- The serial

void SaveScene::openTemporarySaves() {
  // Does nothing until a list has come, since there is no serial to open yet.
  if (shownSerial()) openScreen<TempSaveScene>(gameId_, serialId_, serials_);
}

void SaveScene::format() {
  if (!shownSerial()) return;
  // Runs only after a success. A failed deletion announces a change itself, which reloads the list
  // by the other way.
  askToFormat(this, gameId_, *shownSerial(), [this] {
    NorvaAnalytics(101);
    getSaveList();
  });
}
