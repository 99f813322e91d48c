// The way from the page's buttons into the lobby's queue. Which question comes next is in StartRules.h.

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "catalog/detail/GameDetailLayer.h"
#include "catalog/detail/GameDetailNoGamePadDialog.h"
#include "catalog/detail/SaveUploadFaileDialog.h"
#include "catalog/detail/together/GameLanPlayListScene.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/entries/Catalog.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/entries/Pay.h"
#include "core/entries/Saves.h"
#include "core/text/Markup.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "input/gamepad/JoystickManager.h"
#include "lobby/join/OwnRegion.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/StartGameTipsDialog.h"
#include "ui/focus/PressRules.h"

// The second condition is cleared by warnOfMobileData(), so this turns false as soon as the
// question has been put.
static bool isMobileDataWarningDue() {
  return Global::getNetworkState() == Global::NETWORK_MOBILE && Global::getShowNetTips();
}

// --- The buttons

void GameDetailLayer::startPressed() {
  NorvaAnalytics(72);
  // There is a save here only if an earlier read of the record failed. It is taken out, so the
  // next press is a normal start again.
  if (const auto save = std::exchange(chosenSave_, std::nullopt)) return SaveSceneStartGame(*save);
  // Only counts the event. A locked game still goes on to StartGame(), which explains the lock.
  if (!locksOf(game_, MyUser::getLevel()).play) AnalyticsEvent("StartGameWithGameDetailStartGameBtn");
  StartGame({.accountLevel = MyUser::getLevel(),
             .canControl = hasTouchScreen_ || Utils::ISPHONE || JoystickManager::getInstance()->getValidCount() > 0});
}

void GameDetailLayer::multiplayerPressed() {
  NorvaAnalytics(73);
  // Checked here because this way doesn't pass through the steps of StartGame(StartSituation).
  if (locksOf(game_, MyUser::getLevel()).play) return explainLock();
  AnalyticsEvent("MulitPlayerBtnWithGameDetail");
  if (game_.get_support_lan_online() == 1)
    return openScreen<GameLanPlayListScene>(gameId_, game_.get_short_game_name());
  if (game_.get_expired() == 1) return offerTime(tr("gameinfo_unbuy_tips"));
  chooseOwnRegion(this, game_, [this] {
    screens::askForNewRoom(this, [this](const std::string& name, const std::string& password) {
      // Only a user with a valid SVIP membership may name the room and set a password; for others
      // both go out empty, whatever was typed.
      const bool mayName = MyUser::getSVIPValid();
      startAfterTips({modeOf(game_, true), DiriziDara::kPaymentPaid, mayName ? name : "", mayName ? password : ""});
    });
  });
}

void GameDetailLayer::buyPressed() {
  // Locks, hints and regions all come from the record. If reading it fails, nothing more happens.
  if (!hasRecord_) return GetGameInfo([this] { buyPressed(); });
  if (locksOf(game_, MyUser::getLevel()).buy) return explainLock();
  AnalyticsEvent("BuyBtnWithGameDetail");
  const auto buy = [this] { ShowStartGameTips(game_.get_hint().size(), [this] { BuyGame(); }); };
  if (game_.get_region_list().empty()) return buy();
  screens::testGameRegions(this, game_.get_region_list(), [buy](const ptc::Region& region) {
    // The region is stored before the purchase goes on. A game without a list of regions skips the
    // test.
    UserProfile::setSelectServer(region.get_id(), true);
    buy();
  });
}

void GameDetailLayer::explainLock() const {
  // The level is named first, if it is too low: at level 3 for a game of level 5 the message asks
  // for 5. Otherwise the group is given as the reason.
  PopToast(MyUser::getLevel() < game_.get_level() ? sf(tr("gameinfo_level_less_tips"), game_.get_level())
                                                  : tr("gameinfo_group_no_permission_tips"));
}

// --- The checks

void GameDetailLayer::StartGame(StartSituation situation) {
  // Found out anew in each round, since the warning may have been given in the round before.
  situation.mobileDataWarningDue = isMobileDataWarningDue();
  const auto goOnWith = [this, situation](bool regionChosen) {
    // Each answer starts another round with what is known by then. The gamepad isn't asked for
    // again: whoever gets here has one or chose to go on without it.
    StartGame({.accountLevel = situation.accountLevel, .canControl = true, .regionChosen = regionChosen});
  };
  const auto goOn = [goOnWith] { goOnWith(true); };
  switch (nextStartStep(game_, situation)) {
    case StartStep::locked:
      return explainLock();
    case StartStep::askForGamepad:
      NorvaAnalytics(77);
      // hasRegionFor() is asked when the user answers, not when the dialog opens. If it says no,
      // the next round can still test the regions.
      return GameDetailNoGamePadDialog::create(this, game_.get_title_pic(),
                                               [this, goOnWith] { goOnWith(hasRegionFor(game_)); })
          ->show();
    case StartStep::testRegions:
      return chooseOwnRegion(this, game_, goOn);
    case StartStep::warnOfMobileData:
      return warnOfMobileData(goOn);
    case StartStep::playPaid:
      return startAfterTips({modeOf(game_, false), DiriziDara::kPaymentPaid});
    case StartStep::playTrial:
      return startAfterTips({modeOf(game_, false), DiriziDara::kPaymentTrial});
    case StartStep::offerTime:
      return offerTime(tr("gameinfo_time_less_tips"));
    case StartStep::offerPointCard: {
      DialogMessage* question = DialogMessage::create(this);
      question->setMessage(tr("gameinfo_no_time_but_have_point_card_tips"));
      question->setButton(tr("common_cancel"));
      const auto use = [question] {
        screens::openPointCards();
        question->dismiss();
      };
      question->setNorvaButton(tr("gameinfo_use_point_card_lab"), use, true);
      return question->show();
    }
  }
}

void GameDetailLayer::warnOfMobileData(std::function<void()> goOn) {
  Global::setShowNetTips(false);  // once in a run, whatever the answer
  askUser(this, tr("norvascene_4g_tips"),
          {{tr("common_cancel"), {}, true}, {tr("norvascene_iam_tuhao"), std::move(goOn)}})
      ->setDismissOnBackKey(false)
      ->setDismissOnTouchOutside(false);
  noteUnaskedOffer();  // it comes once, and whoever closes it unread pays for the data of the next start
}

void GameDetailLayer::offerTime(const std::string& question) {
  askUser(this, question, {{tr("common_cancel")}, {tr("room_no_time_buy"), [this] { BuyGame(); }, true}});
}

// Works through the hints from the back, one dialog per call, with `count` as the number still to
// look at. Of three hints with the middle one switched off, it shows the third, skips the second,
// shows the first and then calls `then`. With no hint to show, that happens at once.
void GameDetailLayer::ShowStartGameTips(size_t count, std::function<void()> then) {
  const auto& hints = game_.get_hint();
  count = std::min(count, hints.size());  // the record may have been read anew
  while (count > 0 && !UserProfile::isStartGameTipsOn(hints[count - 1].get_id())) --count;
  if (count == 0) return then();

  const auto& hint = hints[count - 1];
  StartGameTipsDialog* tip = StartGameTipsDialog::create(this);
  tip->setTitle(tr("tips_lab"));
  tip->setMessage(withoutMarkup(hint.get_content()));
  // The box means "don't show again", so a tick is stored as false.
  tip->checkBox->setOnChangeLisnister(
      [id = hint.get_id()](bool off) { UserProfile::setStartGameTipsSwitch(id, !off); });
  const auto next = [this, tip, count, then = std::move(then)] {
    // This function belongs to a button of the dialog it closes. The reference keeps the dialog,
    // and with it the captured values, alive until the last line has run.
    const RefPtr<Dialog> kept(tip);
    tip->dismiss();
    ShowStartGameTips(count - 1, then);
  };
  tip->setButton(tr("common_sure"), next, true);
  tip->show();
}

void GameDetailLayer::startAfterTips(const StartOrder& order) {
  ShowStartGameTips(game_.get_hint().size(), [this, order] { StartGame(order); });
}

// --- The queue

void GameDetailLayer::StartGame(const StartOrder& order) {
  refusedSave_.reset();  // it would start at the return from this one
  // A function and not a value, so that the order is built from game_ as it is once the last save
  // is known.
  const auto join = [this, order] { return joinFor(game_, order, UserProfile::GetFluxerIsOpen(gameId_)); };
  if (game_.get_save_enabled() != 1) return joinWhereItRuns(this, game_, join());
  screens::getGameLastSave(gameId_, -1, this, [this, join](const ptc::get_last_save::response::serial& serial) {
    const ptc::saveinfo& save = serial.get_save();
    // A save that isn't ready stops the start altogether; nothing joins the queue.
    if (stateOf(save) != SaveState::ready) return tellOfUnfinishedSave(save);
    NLS::Join withSave = join();
    withSave.saveId = save.get_id();
    withSave.serialId = serial.get_id();
    // An id of 0 or below means no mod and goes out as -1.
    withSave.modId = save.get_mod_id() > 0 ? save.get_mod_id() : -1;
    joinWhereItRuns(this, game_, withSave);
  });
}

void GameDetailLayer::tellOfUnfinishedSave(const ptc::saveinfo& save) {
  if (stateOf(save) == SaveState::failed) {
    SaveUploadFaileDialog::create(save, game_, this)->show();
  } else {
    // The id is copied because `save` belongs to the server's reply, which may be gone when the
    // user answers.
    const auto manage = [this, serial = save.get_serial_id()] { screens::openSaves(gameId_, serial); };
    askUser(this, tr("gameinfo_save_uploading_tips"),
            {{tr("save_scene_title"), manage}, {tr("common_sure"), {}, true}});
  }
  NorvaAnalytics(92);
}

void GameDetailLayer::startChosenSave() {
  const SaveChoice save{ChosenSave::ISSAVE, ChosenSave::SERIALID, ChosenSave::SAVEID, ChosenSave::MODEID};
  ChosenSave::forgetChosenSave();  // or a later return, or another game's page, would start it
  // Kept besides the copy in the callback: if the read fails, the callback never runs and the
  // start button takes the save from here.
  chosenSave_ = save;
  GetGameInfo([this, save] { SaveSceneStartGame(save); });
}

void GameDetailLayer::SaveSceneStartGame(const SaveChoice& save) {
  // Comes back here after the user agrees. By then the warning is switched off, so the second pass
  // goes on to the queue.
  if (isMobileDataWarningDue()) return warnOfMobileData([this, save] { SaveSceneStartGame(save); });
  const auto join = joinForChosenSave(game_, save, UserProfile::GetFluxerIsOpen(gameId_));
  if (join) return joinWhereItRuns(this, game_, *join);
  PopToast(tr("gameinfo_unbuy_tips"));
  // The next onEnter() tries it again, for instance after a purchase on another screen; a normal
  // start before that clears it.
  refusedSave_ = save;
}
