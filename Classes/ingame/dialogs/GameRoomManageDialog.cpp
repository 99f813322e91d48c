/*
 * Shows the room to its players and lets the master with SVIP change its name and password. The
 * lobby is asked for the room's state every second, and the answers refresh the session, the
 * password row and the time. What the user edits is held apart from what the lobby reports, so
 * that a refresh doesn't overwrite it. Nothing is sent before the user confirms.
 */
#include "ingame/dialogs/GameRoomManageDialog.h"

#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/entries/Launch.h"
#include "core/text/Dates.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "lobby/AwaitLobby.h"
#include "lobby/NLS.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

static const char* pictureOfSymbol(char symbol) {
  switch (symbol) {
    case 'A':
      return "game_room_a.png";
    case 'B':
      return "game_room_b.png";
    case 'X':
      return "game_room_x.png";
    case 'Y':
      return "game_room_y.png";
    default:
      // Also met by the zero characters that fill up a short password.
      return "room_null_passwd.png";
  }
}

GameRoomManageDialog::GameRoomManageDialog(GameSceneParam* session)
    : GameRoomDialog(gameScreen(), session),
      master_(session->getOwnUser().seat == 0),
      canEdit_(master_ && MyUser::getSVIPValid()) {}

bool GameRoomManageDialog::init() {
  if (!GameRoomDialog::init()) return false;
  Layout* panel = addSmallFrame(tr("game_menu_room_manage"));
  addSeats(panel, 550, [this](const GameUser& user) {
    // An empty seat has no account: a click on it asks the scene for an invitation instead of a
    // player's details.
    if (user.accountId <= 0) return emit(events::GAMESCENE_STANDARD_ROOM_INVITE_CHAT);
    showPlayerInfo(session_, user.accountId, master_ && user.accountId != MyUser::getAccountID());
  });
  addText(panel, tr("game_menu_room_manage_room_name"), 36, {290, 415, anchor::right});
  name_ = addInput(panel, "", {290, 415, anchor::left, {600, 75}});
  name_->setText(shownName_ = session_->getRoomName());
  name_->setTouchEnabled(canEdit_);
  name_->setFocusEnabled(canEdit_);
  addPasswordRow(panel);
  time_ = addRegionAndTime(panel, 205);
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("common_sure"), {550, 115, anchor::center}, [this] { confirm(); }));

  // Registered before the first question, so that no answer is missed.
  on<I_NlsNotify::kRoomInfo>(this, [this](const DiriziDara::NlsRoomInfo& info) { takeRoomInfo(info); });
  const auto ask = [this](float) { NLS::getInstance()->QueryRoomInfo(session_->getRoomID()); };
  ask(0);
  schedule("ask", ask, 1);
  return true;
}

void GameRoomManageDialog::addPasswordRow(Node* panel) {
  addText(panel, tr("game_menu_room_manage_room_passwd"), 36, {290, 315, anchor::right});
  slots_ = addLayout(panel, {290, 315, anchor::left, {330, 75}});
  slots_->setBackgroundImage("general_input_normal.png");
  slots_->setBackgroundNineSlice(true);
  noPassword_ = addText(panel, tr("game_menu_room_manage_room_no_passwd"), 36, {290, 315, anchor::left});
  addButton(panel, plainButton, tr("game_menu_room_manage_room_modify_passwd"), {620, 315, anchor::left},
            [this] { changePassword(); });
  updatePasswd();
}

void GameRoomManageDialog::takeRoomInfo(const DiriziDara::NlsRoomInfo& info) {
  // Answers that failed or belong to another room must not reach the session.
  if (info.code != 0 || info.roomId != session_->getRoomID()) return;
  session_->setRoomGame(info.room);
  roomPasswd_ = info.roomPassword;
  // The field follows the lobby only while it still holds the name last shown; once the user
  // types, the typed name stays.
  if (name_->getText() == shownName_) name_->setText(shownName_ = session_->getRoomName());
  updatePasswd();
  time_->setString(hoursAndMinutesText(session_->getGameElapsedTime()));
}

void GameRoomManageDialog::updatePasswd() {
  // A pending edit goes before the room's state, and an empty one means that the password is to be
  // removed.
  const bool locked = editedPasswd_ ? !editedPasswd_->empty() : session_->WhetherNeedPasswd();
  slots_->setVisible(locked);
  noPassword_->setVisible(!locked);
  std::string symbols = editedPasswd_.value_or(roomPasswd_);
  // Always five slots: "AB" shows two symbols and three empty places, centred at 45, 105, 165, 225
  // and 285. A locked room whose password hasn't arrived shows five empty places.
  symbols.resize(5);
  slots_->removeAllChildren();
  for (size_t i = 0; i < symbols.size(); ++i) addPicture(slots_, pictureOfSymbol(symbols[i]), {45.f + 60 * i, 37.5});
}

void GameRoomManageDialog::changePassword() {
  if (screens::refusesPress()) return;
  // Comes before the membership check, since SVIP wouldn't help a player who isn't the master.
  if (!master_) return PopToast(tr("game_menu_room_manage_room_modify_with_mast"));
  if (!canEdit_) {
    offerMembershipInGame(tr("game_room_modify_passwd_tips"), true);
    return dismiss();
  }
  // Starts from the pending edit if there is one, so that reopening the question doesn't lose it.
  // The result is only kept here until confirm sends it.
  screens::askRoomPassword(this, editedPasswd_.value_or(roomPasswd_), tr("common_sure"),
                           [this](bool confirmed, const std::string& password) {
                             if (confirmed) editedPasswd_ = password;
                             updatePasswd();
                           });
}

void GameRoomManageDialog::confirm() {
  NLS& lobby = *NLS::getInstance();
  const int room = session_->getRoomID();
  const std::string& name = name_->getText();
  // An untouched or blank name counts as no change, so the password can be changed alone.
  const bool renamed = canEdit_ && name != shownName_ && !isBlank(name);
  // If sending fails the dialog stays open with the edits in it.
  if (renamed && !sentToLobby(lobby.ChangeRoomName(room, name))) return;
  // An edit that ends at the room's present password sends nothing.
  if (editedPasswd_ && *editedPasswd_ != roomPasswd_) {
    if (!sentToLobby(lobby.ChangeRoomPasswd(room, *editedPasswd_))) return;
    tellOfSilence<I_NlsNotify::kChangeRoomPasswdResult>();  // or the room is taken for closed
  }
  dismiss();
}
