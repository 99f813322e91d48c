/*
 * Decides which rows the in-game menu has and what each does. The small functions each make one
 * row; gameMenuRows picks among them by the kind of session and fixes their order. Most rows send
 * an event to the game scene or open a dialog, and their menu closes behind them. Session pointers
 * are kept in the actions, so the session must outlive the menu.
 */
#include "ingame/menu/GameMenuRows.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/Utils.h"
#include "core/entries/Pay.h"
#include "core/events/Social.h"
#include "core/screen/AdChecks.h"
#include "ingame/dialogs/GameAudioSettingDialog.h"
#include "ingame/dialogs/GameHackMagicDialog.h"
#include "ingame/dialogs/GameMoveGameDialog.h"
#include "ingame/dialogs/GameSettingDialog.h"
#include "ingame/dialogs/GameVoiceSettingDialog.h"
#include "ingame/menu/GameMenuRoomManage.h"
#include "ui/focus/HeldDevice.h"
#include "ui/hints/NumberBadge.h"

using Row = GameMenuItem;

Row* requestRow(const std::string& title, const EventOf<>& request, float width) {
  return Row::create(
      title, [request] { emit(request); }, width);
}

namespace {

// Rows that share a menu must agree on this width, since makeMenu takes the menu's width from the
// first one.
float subMenuWidth() {
  return IsTibrexo() || IsEnglishClient() ? 250 : 390;
}

Row* GameMenuSendKeys() {
  return Row::create(tr("game_menu_send_key"), [] {
    // Alt and Tab go out in a single event, as one combination.
    emit(events::GAME_STANDARD_SEND_KEY_CODE, {KEY_LEFT_ALT, KEY_TAB});
  });
}

Row* GameMenuContinue() {
  // No action is needed: the click closes the menu, and that is the way back to the game.
  return Row::create(tr("game_menu_continue"));
}

Row* GameMenuInsertCoin(GameSceneParam* session) {
  return Row::create(tr("game_menu_insert_coin"), [session] { insertCoin(*session); });
}

Row* GameMenuBuy(GameSceneParam* session) {
  return Row::create(tr("game_menu_buy"), [session] {
    NorvaAnalytics(81);
    offerPlayTime(*session);
  });
}

Row* GameMenuBuyExtend(GameSceneParam* session) {
  return Row::create(tr("game_menu_buy_extend"), [session] {
    // The serial is fetched once per click and copied into the answer, so what is bought is what
    // the question named, even if the session's offer changes while the question is open.
    const ptc::gameserial serial = session->getSerialWhenExtendTrailGame();
    askUser(gameScreen(), serialQuestion(serial),
            {{tr("common_cancel")}, {tr("game_trail_buy_buy_buy"), [serial] { buySerial(serial); }, true}});
  });
}

Row* GameFluxerBuy(GameSceneParam* session) {
  return Row::create(tr("game_fluxer_buy"), [session] {
    NorvaAnalytics(81);
    screens::GameBuyDialog(session->game().get_fluxer(), false, false, true);
  });
}

Row* GameMenuOperatorTip() {
  return requestRow(tr("game_menu_operator"), events::GAMESCENE_STANDARD_OPERATORPIC);
}

Row* GameMenuOperatorSecondLevelTip() {
  const auto pictures = [] {
    return Row::Rows{
        requestRow(tr("game_menu_controller_operator"), events::GAMESCENE_STANDARD_OPERATORPIC, 250),
        requestRow(tr("game_menu_touchpad_operator"), events::GAMESCENE_STANDARD_TOUCHPAD_OPERATORPIC, 250)};
  };
  // The false makes this menu open on a click only; the other rows with menus here open as soon as
  // they get the focus.
  return Row::create(tr("game_menu_operator"))->opens(pictures, false);
}

Row* GameMenuRoomOperatorItem(bool roomPicture) {
  // The flag chooses title and request together. Both rows take the same width because they stand
  // in one menu.
  return roomPicture
             ? requestRow(tr("game_menu_room_operator_room"), events::GAMESCENE_STANDARD_ROOM_OPERATORPIC,
                          subMenuWidth())
             : requestRow(tr("game_menu_room_operator_key"), events::GAMESCENE_STANDARD_OPERATORPIC, subMenuWidth());
}

Row* GameMenuRoomOperator() {
  return Row::create(tr("game_menu_room_operator"))->opens([] {
    return Row::Rows{GameMenuRoomOperatorItem(false), GameMenuRoomOperatorItem(true)};
  });
}

Row* GameMenuSettingAdvance(GameSceneParam* session) {
  const auto open = [session] { GameSettingDialog::create(session)->show(); };
  return Row::create(tr("game_setting_advance"), open, subMenuWidth());
}

Row* GameMenuVoiceSetting() {
  const auto open = [] { GameVoiceSettingDialog::create()->show(); };
  return Row::create(tr("game_voice_setting_advance"), open, subMenuWidth());
}

Row* GameMenuAudioSetting() {
  const auto open = [] { GameAudioSettingDialog::create(gameScreen())->show(); };
  return Row::create(tr("game_audio_setting"), open, subMenuWidth());
}

Row* GameMenuSetting(GameSceneParam* session) {
  // The session is asked when the menu opens. Sound settings are offered in room games alone.
  return Row::create(tr("game_setting"))->opens([session] {
    Row::Rows rows{GameMenuSettingAdvance(session), GameMenuVoiceSetting()};
    if (session->WhetherRoomGame()) rows.push_back(GameMenuAudioSetting());
    return rows;
  });
}

Row* GameMenuHackMagic(GameSceneParam* session) {
  Row* row = Row::create(tr("game_hack_magic"), [session] { GameHackMagicDialog::create(session)->show(); });
  // Only the hint depends on the gamepad. The shortcut is set for the row in any case and acts
  // like a click on it.
  showOnlyToGamepad(row->addValue(tr("game_hack_magic_shortcut")));
  return row->setShortcut(BUTTON_Y);
}

Row* GameMenuSettingOpenKeyboard() {
  Row* row = Row::create(tr("game_setting_keyboard"), [] { emit(events::GAME_SCENE_STANDARD_KEYBOARD, true); });
  // The second text starts where the title ends: a title 200 wide at x 22 puts it at 222. The
  // title exists only after the row has been created, so it can't be measured earlier.
  addText(row, tr("game_setting_keyboard2"), 36, {row->title()->getBoundingBox().right(), 38, anchor::left},
          {168, 174, 183, 255});
  return row;
}

Row* GameMenuMoveGame() {
  return Row::create(tr("game_menu_move_game"), [] {
    AnalyticsEvent("GameMoveGame");
    GameMoveGameDialog::create(gameScreen())->show();
  });
}

Row* GameMenuExit() {
  // Runs only after the user has agreed. The event that leaves the scene comes last, behind the
  // report and the ad check.
  const auto leave = [] {
    NorvaAnalytics(189, "UserOption");
    CheckSpotAd("exit_game");
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  };
  return Row::create(tr("game_menu_exit"), [leave] {
    askUser(gameScreen(), tr("game_menu_exit_tips"), {{tr("common_cancel")}, {tr("common_exit"), leave}});
  });
}

}  // namespace

Row* GameMenuChatMessage() {
  Row* row = requestRow(tr("game_chat_message"), events::GAMESCENE_STARNARD_OPEN_CHATMESSAGE_DIALOG);
  NumberBadge* badge = add(row, NumberBadge::create(), {610, 38, anchor::right});
  // The badge belongs to the row that also owns both listeners, so it is there whenever this runs.
  const auto count = [badge] { badge->show(ChatLists::unreadCount(), 99); };
  // Counted once by hand, because the events tell only of later changes.
  count();
  on(row, events::update_chat_converstation_list, count);
  on(row, events::update_chat_message_list, count);
  return row->setShortcut(BUTTON_RIGHT_SHOULDER);
}

Row* GameMenuSaveVideo() {
  Row* row = requestRow(tr("game_save_video"), events::GAME_SCENE_STANDARD_SAVE_SHORT_VIDEO);
  showOnlyToGamepad(row->addValue(tr("game_save_video_shortcut")));
  return row->setShortcut(BUTTON_X);
}

// The order of the calls is the order on the screen. A single game with none of the optional
// features gets eight rows: continue, buy, operation, settings, chat, keyboard, move and exit.
// Most conditions are independent, so a new row must be checked against the fullest list, which
// has twelve and is already shrunk by the menu.
Row::Rows gameMenuRows(GameSceneParam* session) {
  const bool room = session->WhetherRoomGame(), arcade = session->WhetherGameArcade();
  // A single game is neither a room nor an arcade game, and only such a game can count as an
  // extension, whatever the session says of the others.
  const bool single = !room && !arcade, extension = single && session->WhetherExtendTrailGame();
  Row::Rows rows;
  if (session->WhetherShareMode()) rows.push_back(GameMenuSendKeys());
  // This row is unconditional, so the list is never empty, which the menu's layout and first focus
  // need. In share mode the key row stands above it and gets that focus.
  rows.push_back(GameMenuContinue());
  if (arcade) rows.push_back(GameMenuInsertCoin(session));
  // Arcade games take coins in place of play time. An extension has its own purchase row, and once
  // it is owned neither of the two shows.
  if (!arcade && !extension) rows.push_back(GameMenuBuy(session));
  if (extension && !session->WhetherOwnExtend()) rows.push_back(GameMenuBuyExtend(session));
  if (single && session->description().fluxerLevel > 0) rows.push_back(GameFluxerBuy(session));
  // The room is tested first, so a room in share mode still gets the room's pictures. An arcade
  // game in share mode gets the plain row, as the two-level one is for single games.
  rows.push_back(room                                    ? GameMenuRoomOperator()
                 : single && session->WhetherShareMode() ? GameMenuOperatorSecondLevelTip()
                                                         : GameMenuOperatorTip());
  if (room) rows.push_back(GameMenuRoomManage(session));
  rows.push_back(GameMenuSetting(session));
  rows.push_back(GameMenuChatMessage());
  // An extension gets no such row, even when the session otherwise allows it.
  if (session->WhetherGameBusiness() && !extension) rows.push_back(GameMenuHackMagic(session));
  if (session->WhetherSaveVideo()) rows.push_back(GameMenuSaveVideo());
  if (!arcade) rows.push_back(GameMenuSettingOpenKeyboard());
  rows.push_back(GameMenuMoveGame());
  rows.push_back(GameMenuExit());
  return rows;
}
