/*
 * Covers both ends of an invitation to a game room. OwnRoom keeps a template of the user's room,
 * completes it with the password from the lobby and offers to send it to a partner.
 * InvitationTaker handles a clicked invitation: it asks the lobby about the room, rejects one that
 * is gone or full, and then joins. If a game is running, the preparatory steps and the user's
 * consent come first, then the game is ended, and only then is the room joined.
 */
#include "social/chat/RoomInvitations.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/entries/Launch.h"
#include "core/entries/Stream.h"
#include "core/events/Social.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "launch/rooms/Rooms.h"
#include "launch/steps/Steps.h"
#include "lobby/AwaitLobby.h"
#include "lobby/NLS.h"
#include "lobby/Questions.h"
#include "social/Players.h"
#include "social/chat/ChatSender.h"
#include "stream/GameSceneParam.h"
#include "ui/WhileAlive.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/PressRules.h"

using namespace DiriziDara;

namespace {

/// Lies above all screens, since the game and a chat on it end meanwhile.
void abandonGameFor(std::function<void()> join) {
  constexpr float windDown = 5;  // the lobby needs it before the account can join again
  if (!sentToLobby(NLS::getInstance()->AbandonGames(true, true))) return;
  LoadingDialog* waiting = LoadingDialog::create();
  waiting->setBackgroundType(Dialog::BACKGROUND_SHADE);
  // The game may have closed by itself during the wait, so the top scene is popped only if it is
  // still a game. Popping anything else would take away the screen the user is on.
  const auto leaveAndJoin = [waiting, join](float) {
    const auto& stack = Director::getInstance().getSceneStack();
    if (kindOf(stack.back().get()) == ScreenKind::game) Director::getInstance().popScene();
    postToMainThread(join);  // after the game has left the stage
    waiting->dismiss();
  };
  const auto take = [waiting, leaveAndJoin](const AbandonGameResult& result) {
    // Either result above zero counts as an end. Otherwise the dialog closes and the join is
    // dropped.
    const bool hasEnded = result.gameResult > 0 || result.observeResult > 0;
    hasEnded ? waiting->scheduleOnce("join", windDown, leaveAndJoin) : waiting->dismiss();
    return true;
  };
  awaitLobby<I_NlsNotify::kAbandonGameResult>(waiting, take, [waiting] { waiting->dismiss(); });
  waiting->show();
}

// Which room and which game it is comes from the invitation; what can change since it was sent
// comes from the lobby's current answer.
NlsRoomList::Room invitedRoom(const ptc::ChatMessageEntity& invitation, const NlsRoomList::Room& now) {
  NlsRoomList::Room room;
  room.roomId = invitation.get_room_id();
  room.regionId = invitation.get_region_id();
  room.game.gameId = invitation.get_game_id();
  room.game.gameName = invitation.get_game_name();
  room.game.titlePic = invitation.get_title_pic();
  // Others may play there by now. A room without a name is called after a player.
  room.roomName = now.roomName;
  room.users = now.users;
  room.hasPassword = now.hasPassword;
  return room;
}

}  // namespace

bool OwnRoom::init() {
  NLS::getInstance()->QueryRoomInfo(inviteTemplate_.get_room_id());
  on<I_NlsNotify::kRoomInfo>(this, [this](const NlsRoomInfo& answer) {
    // Answers about other rooms arrive here too and must not overwrite the password.
    if (answer.code == 0 && answer.roomId == inviteTemplate_.get_room_id())
      inviteTemplate_.set_roompwd(answer.roomPassword);
  });
  return Node::init();
}

bool OwnRoom::isLeft() const {
  // Without a room there is nothing to have left, so that case gives false and shows no toast.
  // Otherwise the running session has to be the one of the template's room.
  const GameSceneParam* session = screens::runningSession();
  if (!exists() || (session && session->getGSID() == inviteTemplate_.get_room_id())) return false;
  PopToast(tr("chat_message_invite_room_gone_tips"));
  return true;
}

void OwnRoom::offer(const ptc::userinfo& partner, std::function<void(Dialog*)> onAgreed) {
  if (isLeft()) return;  // the chat and its menu outlast the game
  DialogMessage* question = DialogMessage::create();
  question->setMessage(sf(tr("chat_invite_friend_to_game_tips"), shownName(partner.get_nickname()),
                          inviteTemplate_.get_short_game_name()));
  question->setButton(tr("common_cancel"));
  // Checked a second time, because the game may end while the question is open.
  question->setButton(
      tr("common_sure"),
      [this, question, onAgreed = std::move(onAgreed)] { isLeft() ? question->dismiss() : onAgreed(question); }, true);
  question->ownedBy(this)->show();
}

ptc::ChatMessageEntity OwnRoom::invitation() const {
  return invitationMessage(inviteTemplate_);
}

bool InvitationTaker::init() {
  // Without a game the room is asked for at once. With one, the invitation takes a detour through
  // the game, and the second event below brings it back. The event carries a pointer to a local
  // copy, which is valid only until this handler returns.
  on(this, events::friend_invite_join_room, [this](const ptc::ChatMessageEntity& invitation) {
    if (Global::getGameState() == Global::GAME_NONE) return askForRoom(invitation);
    ptc::ChatMessageEntity asked = invitation;  // the game knows whether it is that room's already
    emit(events::CHECK_CURRENT_ROOM_AND_INVITE_ROOM, &asked);
  });
  on(this, events::friend_invite_join_room_in_game,
     [this](const ptc::ChatMessageEntity& invitation) { askForRoom(invitation); });
  return Node::init();
}

void InvitationTaker::askForRoom(const ptc::ChatMessageEntity& invitation) {
  // The invitation is captured by value, as the answer comes after this call has returned.
  askAboutRoom(this, invitation.get_room_id(),
               [this, invitation](const NlsRoomInfo& answer) { takeRoom(invitation, answer); });
}

void InvitationTaker::takeRoom(const ptc::ChatMessageEntity& invitation, const NlsRoomInfo& answer) {
  // A room that now runs another game than the one in the invitation is treated as gone, even
  // though the lobby knows it.
  if (answer.code != 0 || answer.room.game.gameId != invitation.get_game_id()) {
    tellUser(aboveAll(this), answer.message.empty() ? tr("chat_message_invite_room_gone_tips") : answer.message);
    return;
  }
  if (isFull(answer.room)) return void(tellUser(aboveAll(this), tr("room_full_tips")));
  const NlsRoomList::Room room = invitedRoom(invitation, answer.room);
  // A password sent along earlier is dropped if the room no longer has one.
  const std::string password = room.hasPassword ? invitation.get_roompwd() : "";
  // Joining can outlast this node, so the function captures copies and the alive flag instead of
  // the node itself. The join still goes on when the node has ended; only the callback is left
  // out.
  const auto pendingJoin = [room, alive = aliveFlag(), onJoined = onJoined_](const std::string& typed) {
    screens::joinInvitedRoom(room, typed, [alive, onJoined] {
      if (*alive) onJoined();
    });
  };
  if (Global::getGameState() == Global::GAME_NONE) return pendingJoin(password);
  const auto ask = [this, pendingJoin](const PrecedeParam& param) {
    // The password is taken from the steps' result, since the user may have typed it in one of
    // them.
    const auto endGame = [pendingJoin, password = param.password] {
      if (Global::getGameState() == Global::GAME_NONE) return pendingJoin(password);  // it has ended meanwhile
      if (refusesRoom()) return;  // or the game would end for nothing
      abandonGameFor([pendingJoin, password] { pendingJoin(password); });
    };
    askUser(aboveAll(this), tr("chat_add_friend_tips_by_gameing"),
            {{tr("common_cancel")}, {tr("nls_move_game_stop_game"), endGame, true}});
    noteUnaskedOffer();
  };
  // The running game isn't ended for one that the user has no time, no region or no password for.
  std::vector<PrecedeListItem> steps{GamePrecedeGameInfoItem(), GamePrecedeBuyGameItem(),
                                     GamePrecedeServerSpeedItem(room.regionId)};
  // Asked for only if the invitation brought none.
  if (room.hasPassword && password.empty()) steps.push_back(GamePrecedeJoinGamePasswdItem());
  startGame(roomGame(answer.room, password), steps, whileAlive(this, ask));
}
