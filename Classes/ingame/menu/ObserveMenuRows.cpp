/*
 * Builds the rows of the watcher's menu, from switching the game to leaving it. Most rows do no
 * work themselves but emit an event for the game scene, some after a question. The quality rows
 * also listen to the event they send, so ticks and the shown value follow a choice wherever it was
 * made. Rows keep the plain session pointer, so the session has to outlive the list.
 */
#include "ingame/menu/ObserveMenuRows.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/screen/AdChecks.h"
#include "core/user/UserProfile.h"
#include "ingame/dialogs/GameRoomObserveManageDialog.h"
#include "ingame/menu/GameMenuRows.h"
#include "ui/ServerRequest.h"
#include "ui/focus/PressRules.h"

using Row = GameMenuItem;

std::string VideoQualityToString(int quality) {
  // The place in the array is the quality's number, so the order must match UserProfile's values.
  // 0 to 3 give a name; -1 and 4 give the empty string.
  const std::array names{tr("game_menu_bitrate_auto"), tr("game_menu_bitrate_liuchang"),
                         tr("game_menu_bitrate_biaoqing"), tr("game_menu_bitrate_gaoqing")};
  return quality >= 0 && quality < std::ssize(names) ? names[quality] : "";
}

namespace {

Row* GameMenuChangeOne() {
  return Row::create(tr("game_menu_change_one"), [] {
    // Checked at the click, not when the row is built: a press while no game is being watched asks
    // for nothing.
    if (Global::isWatching()) emit(events::GAMESCENE_STARNARD_SWITCH_OBVERSE);
  });
}

Row* GameMenuBitrateItem(int quality) {
  const bool high = quality == UserProfile::QUALITY_HIGH;
  Row* row = Row::create(VideoQualityToString(quality), nullptr, 250);
  row->title()->setAnchorPoint(anchor::center);
  row->title()->setPositionX(128);
  if (high) addPicture(row, "svip_icon.png", {64, 38});
  Node* tick = addPicture(row, "game_menu_selected.png", {22, 38});
  tick->setVisible(quality == UserProfile::getVideoQuality());
  // Every quality row hears the choice and compares it with its own, so one tick appears and the
  // former one goes without the rows knowing each other.
  on(row, events::GAMESCENE_STANDARD_VIDEO_QUALITY, [=](int chosen) { tick->setVisible(chosen == quality); });
  return row->setAction([=] {
    // Asked anew at each click, so a change since the row was built counts. A quality that is not
    // covered leads to the membership offer, and no event is sent, so the ticks stay as they were.
    const bool forbidden = !StreamChoices().coversQuality(quality);
    if (forbidden)
      offerMembershipInGame(tr("game_menu_bitrate_gaoqing_forbid"), true, "BuySvipWithGameScene");
    else
      emit(events::GAMESCENE_STANDARD_VIDEO_QUALITY, quality);
    // Tells the row whether the choice was refused.
    return forbidden;
  });
}

Row* GameMenuBitrate() {
  Row* row = Row::create(tr("game_menu_bitrate"));
  Text* value = row->addValue(VideoQualityToString(UserProfile::getVideoQuality()));
  // The parent row listens for itself, as its value has to change along with the ticks of the
  // sub-menu.
  on(row, events::GAMESCENE_STANDARD_VIDEO_QUALITY,
     [value](int quality) { value->setString(VideoQualityToString(quality)); });
  return row->opens([] {
    return Row::Rows{GameMenuBitrateItem(UserProfile::QUALITY_AUTOMATIC),
                     GameMenuBitrateItem(UserProfile::QUALITY_HIGH), GameMenuBitrateItem(UserProfile::QUALITY_MEDIUM),
                     GameMenuBitrateItem(UserProfile::QUALITY_LOW)};
  });
}

Row* GameMenuObserveRoomGame(GameSceneParam* session) {
  return Row::create(tr("game_menu_room_information"), [session] {
    Node* screen = gameScreen();
    // The wait begins before the request and ends first thing in the answer, so the dialog does
    // not open beneath it. The answer's flag is not looked at: the dialog opens either way.
    const auto finish = serverRequest::wait(screen, screen);
    session->updateUserInfo([=](bool) {
      finish();
      AnalyticsEvent("ObserverSeeUserInfoDialog");
      GameRoomObserveManageDialog::create(screen, session)->show();
      noteUnaskedOffer();
    });
  });
}

Row* GameMenuPlayerInfo(GameSceneParam* session) {
  return Row::create(tr("game_player_infomation"), [session] {
    // Takes the first valid user in order of seats: with seat 0 empty and seat 1 taken, seat 1 is
    // shown. The message below is reached only if no seat has one.
    for (int seat = 0; seat < session->getGameMaxPlayerCount(); ++seat)
      if (const GameUser user = session->getUserByIndex(seat); user.Valid())
        return showPlayerInfo(session, user.accountId, false, "ObserverSingleGameSeeUserInfoDialog");
    tellUser(gameScreen(), tr("game_player_is_disconnect"));
  });
}

Row* leavingRow(const std::string& title, const std::string& question, const EventOf<>& request) {
  // Title, question and event are captured by copy, since the arguments are gone when the row is
  // clicked. The event goes out only after the user has agreed.
  return Row::create(title, [=] {
    askUser(gameScreen(), question, {{tr("common_cancel")}, {tr("common_sure"), [request] { emit(request); }, true}});
  });
}

Row* GameMenuGameDetail() {
  return leavingRow(tr("game_menu_game_detail"), tr("game_menu_exit_enter_game_detail"),
                    events::GAMESCENE_STANDARD_JUMP_TO_GAMEDETAIL);
}

Row* GameMenuObserveList() {
  return leavingRow(tr("game_menu_observe_list"), tr("game_menu_exit_enter_obverse_list"),
                    events::GAMESCENE_STANDARD_JUMP_TO_OBVERSE_LIST);
}

Row* GameMenuExitObserve() {
  // Not a leavingRow, because more than one event is due: the analytics and the ad check come
  // before the scene is told to exit, and none of it happens on cancel.
  const auto leave = [] {
    NorvaAnalytics(84);
    CheckSpotAd("peek_game");
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  };
  return Row::create(tr("game_menu_exit_observe"), [leave] {
    askUser(gameScreen(), tr("game_menu_exit_observe_tips"), {{tr("common_cancel")}, {tr("common_sure"), leave}});
  });
}

}  // namespace

Row::Rows observeMenuRows(GameSceneParam* session) {
  // The order here is the order on the screen. The fourth row depends on the kind of game, and
  // saving a video is optional, so there are seven rows or eight, with the exit last.
  Row::Rows rows{GameMenuChangeOne(), GameMenuBitrate(), GameMenuChatMessage(),
                 session->WhetherRoomGame() ? GameMenuObserveRoomGame(session) : GameMenuPlayerInfo(session)};
  if (session->WhetherSaveVideo()) rows.push_back(GameMenuSaveVideo());
  rows.insert(rows.end(), {GameMenuGameDetail(), GameMenuObserveList(), GameMenuExitObserve()});
  return rows;
}
