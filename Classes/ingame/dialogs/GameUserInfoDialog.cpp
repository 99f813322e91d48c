/*
 * Builds the card of one account in two steps: an empty frame first, and the contents once the
 * session has answered. The first entry starts two independent requests. One replaces the
 * provisional profile that chat and the further entries use, the other refreshes the session's
 * players and then fills the panel or closes the dialog. The buttons depend on who looks: the user
 * themselves, the room's master or another player.
 */
#include "ingame/dialogs/GameUserInfoDialog.h"

#include "Android/Toast.h"
#include "core/ChatLists.h"
#include "core/entries/Input.h"
#include "core/entries/Social.h"
#include "core/screen/ChatIntake.h"
#include "core/user/MyUser.h"
#include "lobby/NLS.h"
#include "social/Relations.h"
#include "social/profile/MoreDialog.h"
#include "social/profile/PlayerCards.h"
#include "social/profile/RelationButtons.h"
#include "ui/ServerRequest.h"
#include "ui/player/PlayerMarks.h"

bool GameUserInfoDialog::init() {
  if (!GameDialog::init()) return false;
  panel_ = addLargeFrame(tr("game_player_infomation"));
  on(this, events::USER_PROFILE_CHAT, [this](Event& event) {
    event.stop();
    // Until the service has answered, profile_ holds just the id and the nickname that
    // askAboutPlayer has set, which are there to start a chat with.
    screens::showChatWith(profile_);
    dismiss();
  });
  return true;
}

void GameUserInfoDialog::onEnter() {
  GameDialog::onEnter();
  // Entering can happen again after another screen has covered this one, so asked_ lets only the
  // first entry through; a second card would land on top of the first. An account of zero or less
  // asks nothing and leaves the frame empty.
  if (account_ <= 0 || std::exchange(asked_, true)) return;
  askAboutPlayer();
  // Without the profiles the card has what the game server has told.
  session_->updateUserInfo([this, alive = aliveFlag()](bool) {
    // The answer may come after the dialog has gone, so the flag is read before any member.
    if (!*alive) return;
    // The answer's own result is ignored; what counts is whether the session still knows the
    // account.
    if (const GameUser user = session_->getUserByAccountID(account_); user.Valid()) return addCard(user);
    PopToast(tr("game_player_is_disconnect"));  // while it was loading
    dismiss();
  });
}

void GameUserInfoDialog::askAboutPlayer() {
  // These values stay when the request fails or its reply names no one.
  profile_.set_id(account_);
  profile_.set_nickname(session_->getUserByAccountID(account_).nickname);
  ptc::GetUserInfo request;
  request.set_account_ids(std::to_string(account_));
  request.set_extra("evh");
  askServer(this, request, [this](const ptc::GetUserInfo::response& reply) {
    if (reply.get_users_info().empty()) return;
    // One id was asked for, so the first entry is the player. It replaces the whole profile, the
    // provisional nickname included.
    profile_ = reply.get_users_info().front();
    ChatLists::SaveUserinfo(profile_);
  });
  getUserOnlineStatus(std::to_string(account_));
  NLS::getInstance()->QueryAccountStatus({account_});
}

void GameUserInfoDialog::addCard(const GameUser& user) {
  const NameRow* name =
      addCardHead(panel_, {membershipInLobby(user.vipLevel, user.svipLevel), user.avatar, user.titleImage,
                           user.nickname, user.level, user.birthday, user.motto, user.faithLevel, user.faithIcon});
  const Size nameSize = name->getName()->getContentSize();
  const bool knownGender = user.gender == 1 || user.gender == 2;
  // The picture is a child of the name's label and stands 16 to the right of its text: a name 200
  // wide puts it at x 216. The head must therefore be built, and its text set, before this.
  addPicture(name->getName(), user.gender == 1 ? "game_female.png" : "game_male.png",
             {nameSize.width + 16, nameSize.height / 2, anchor::left, knownGender ? Size{36, 36} : Size{}});
  if (user.WhetherShowContact()) addText(panel_, user.getContact(), 36, {180, 240, anchor::left})->setOneLine(790);
  addText(panel_, user.getGameTime(), 36, {180, 180, anchor::left});
  // At exactly 180 seconds nothing shows; from 181 on the text stands on the line of the game
  // time.
  if (user.getNOOPTimeSecond() > 180) addText(panel_, user.getNOOPTime(), 36, {680, 180, anchor::left});

  // The own account is tested first, so a master who opens their own card can't kick themselves or
  // swap with themselves.
  if (account_ == MyUser::getAccountID())
    addButtons({{tr("common_sure"), [this] { dismiss(); }}});
  else if (master_)
    addMastersButtons(user);
  else
    addRelationButtons();
}

std::vector<Button*> GameUserInfoDialog::addButtons(const std::vector<std::pair<std::string, OnClick>>& buttons) {
  std::vector<Button*> row;
  for (const auto& [title, onClick] : buttons) addToRow(panel_, row, makeDialogButton(title, onClick), true);
  // Placing comes after the loop because it needs the whole row. The buttons return in the order
  // given, which addRelationButtons relies on for its indices.
  placeInRow(row, panel_->getContentSize().width, 26);
  return row;
}

void GameUserInfoDialog::addMastersButtons(const GameUser& user) {
  // The user is captured by value: the reference belongs to a caller that has returned long before
  // the press.
  const auto kick = [this, user] {
    // This runs after the dialog has been dismissed, so it carries the account alone and not the
    // dialog.
    const auto request = [account = account_] {
      if (!screens::refusesPress()) emit(events::GAME_STANDARD_KICK_ONE, account);
    };
    askUser(gameScreen(), sf(tr("game_menu_room_manage_kick_tips"), shownName(user.nickname)),
            {{tr("common_cancel")}, {tr("common_sure"), request}});
    dismiss();
  };
  const auto swap = [this] {
    // The seat is looked up at the press, since the player may have moved or left since the card
    // was built. A negative seat asks nothing, and the dialog closes all the same.
    if (const int seat = session_->getUserByAccountID(account_).seat; seat >= 0)
      askToSwapSeats("game_menu_room_manage_sureto_swap_pos_by_master", seat);
    dismiss();
  };
  addButtons({{tr("game_menu_room_manage_kick"), kick},
              {tr("game_menu_room_manage_swap_pos"), swap},
              {tr("chat_send_more_lab"), [this] { showMore(); }}});
  hearRelationEvents(this, account_, RelationPlace::mastersSession);
  on(this, events::USER_PROFILE_SEND_MSG_ON_CHATTING, [](const std::string& text, Event& event) {
    event.stop();
    emit(events::USER_PROFILE_SEND_MSG, text);
  });
}

/// They have no titles, and do nothing, until the service has said how the user stands to the player.
void GameUserInfoDialog::addRelationButtons() {
  const std::vector<Button*> buttons = addButtons({{"", {}}, {"", {}}});
  add(this, make<RelationButtons>(account_, profile_, RelationPlace::session, buttons[0], buttons[1]), {})
      ->updateRelationship();
}

void GameUserInfoDialog::showMore() {
  // The relation is read at each press, so the entries fit what it is now and not what it was when
  // the card was built.
  MoreDialog::create(this, moreEntriesOf(relationOf(account_), RelationPlace::mastersSession), account_,
                     profile_.get_nickname())
      ->show();
}
