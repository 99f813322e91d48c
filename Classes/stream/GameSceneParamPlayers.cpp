/*
 * Keeps the list of players in step with the game server and completes it with profiles from the
 * web service. The server's messages overlap: an answer and a broadcast can tell of the same
 * change, so the handlers compare with the list before they alter it and match people by account
 * or by seat. Full lists replace who is present, while single changes add, move or remove one
 * entry. updateUserInfo() then asks for missing profiles and, in a battle, goes on to the teams,
 * writing each reply into whoever is still listed.
 */
#include <algorithm>

#include "core/ChatLists.h"
#include "core/NodeTools.h"
#include "core/text/IdLists.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/Send.h"
#include "stream/GameSceneParam.h"
#include "stream/SessionTexts.h"

using namespace DiriziDara;

namespace {

/// Three messages of the game server tell of a player in the same words.
template <class Entry>
GameUser userOf(const Entry& entry) {
  // Voice, times and the profile stay at their defaults; the callers add what their own message
  // carries.
  GameUser user;
  user.seat = entry.seat;
  user.accountId = entry.accountId;
  user.nickname = entry.nickname;
  user.level = entry.level;
  user.vipLevel = entry.vipLevel;
  user.svipLevel = entry.svipLevel;
  return user;
}

// A miss gives a default GameUser, which callers recognize by Valid().
GameUser firstWith(const std::vector<GameUser>& users, int GameUser::*field, int value) {
  const auto user = std::ranges::find(users, value, field);
  return user == users.end() ? GameUser() : *user;
}

// With onlyUnknown, users whose profile has arrived are left out, so the list can be empty.
std::string accountIds(const std::vector<GameUser>& users, bool onlyUnknown) {
  std::vector<int> ids;
  for (const GameUser& user : users)
    if (!onlyUnknown || !user.InfoValid()) ids.push_back(user.accountId);
  return listOf(ids);
}

// Seat, account, voice and times aren't part of a profile and stay as the game server told them.
void takeProfile(GameUser& user, const ptc::userinfo& profile) {
  user.nickname = profile.get_nickname();
  user.level = profile.get_level();
  user.vipLevel = profile.get_vip_level();
  user.svipLevel = profile.get_svip_level();
  user.avatar = profile.get_avatar();
  user.titleImage = GetUserTitleImage(profile.get_account_title_image(), profile.get_account_title_gif_image());
  user.gender = profile.get_gender();
  user.birthday = profile.get_birthday();
  user.motto = profile.get_motto();
  user.showContact = profile.get_swich() > 0;
  user.shownContact = profile.get_show_contact_way();
  user.contacts = profile.get_contact_way();
  user.faithIcon = profile.get_faith_icon();
  user.faithLevel = profile.get_faith_level();
}

void takeBattleInfo(GameUser& user, const ptc::UserBattleInfo& info) {
  user.battleScore = info.get_score();
  user.fightCount = info.get_fight_count();
  const auto& team = info.get_team_info();
  // Without a lead there is no team to show; score and fight count are stored already, and the
  // former team stays.
  if (!team.has_lead()) return;
  user.usesToken = team.get_use_token() > 0;
  user.leadSkin = team.get_lead().get_skin().get_pic();
  user.leadStarLevel = team.get_lead().get_star_level();
  // Bounded by both sides: a longer reply is cut off, and after a shorter one the remaining places
  // keep what they had.
  for (size_t i = 0; i < std::min(user.teammates.size(), team.get_teammate().size()); ++i) {
    const ptc::NinJaInfoEntity& teammate = team.get_teammate()[i];
    user.teammates[i] = {teammate.get_skin().get_pic(), teammate.get_AttackType()};
  }
}

}  // namespace

// The pointer leads into users_ and must be fetched again after an entry is added or erased. The
// same holds for userWith().
GameUser* GameSceneParam::userIn(int seat) {
  const auto user = std::ranges::find(users_, seat, &GameUser::seat);
  return user == users_.end() ? nullptr : &*user;
}

GameUser* GameSceneParam::userWith(int accountId) {
  const auto user = std::ranges::find(users_, accountId, &GameUser::accountId);
  return user == users_.end() ? nullptr : &*user;
}

// Matches by account alone, so a record with an outdated seat still removes the right entry. An
// unknown account changes nothing.
void GameSceneParam::RemoveGameUser(const GameUser& user) {
  const auto listed = std::ranges::find(users_, user.accountId, &GameUser::accountId);
  if (listed != users_.end()) users_.erase(listed);
}

// Gives a copy: changes to it don't reach the list, and it stays valid when the player leaves.
GameUser GameSceneParam::getUserByIndex(int seat) const {
  return firstWith(users_, &GameUser::seat, seat);
}

GameUser GameSceneParam::getUserByAccountID(int accountId) const {
  return firstWith(users_, &GameUser::accountId, accountId);
}

GameUser GameSceneParam::getOwnUser() const {
  return getUserByAccountID(MyUser::getAccountID());
}

int GameSceneParam::getUserCount() const {
  return static_cast<int>(
      std::ranges::count_if(users_, [this](const GameUser& user) { return user.seat < getGameMaxPlayerCount(); }));
}

// With seats 0 and 2 taken in a game for four, the answer is 1. While no player is known yet the
// first loop doesn't run, since it would call seat 0 free; the users that came with the room
// decide instead.
int GameSceneParam::getNullIndex() const {
  for (int seat = 0; !users_.empty() && seat < getGameMaxPlayerCount(); ++seat)
    if (!getUserByIndex(seat).Valid()) return seat;
  for (int seat = 0; seat < roomGame_.game.maxPlayer; ++seat)
    if (std::ranges::count(roomGame_.users, seat, &NlsRoomList::RoomUser::seat) == 0) return seat;
  return -1;
}

std::string GameSceneParam::getRoomName() const {
  if (getRoomID() <= 0) return observeGame_.gsId > 0 ? observeGame_.nickname + tr("room_room_name") : "";
  if (!roomGame_.roomName.empty()) return roomGame_.roomName;
  // A room without a name is called after whoever holds the lowest taken seat.
  for (int seat = 0; seat < 4; ++seat)
    if (const GameUser user = getUserByIndex(seat); user.Valid()) return user.nickname + tr("room_room_name");
  return roomNameOf(roomGame_);  // before the game server has told who plays
}

// The message is the full state: known players keep their voice and profile and get new times, new
// ones are added, and everyone not marked present goes.
void GameSceneParam::setPlayerInfo(const PlayerInfo& info) {
  std::vector<int> present;
  for (const auto* list : {&info.first, &info.second}) {
    for (const PlayerInfo::Player& entry : *list) {
      if (entry.present != 1) continue;
      present.push_back(entry.accountId);
      GameUser* user = userWith(entry.accountId);
      // Adding may move the whole vector, so the pointer is taken from the new entry and looked up
      // again for each player.
      if (!user) user = &users_.emplace_back(userOf(entry));
      user->seat = entry.seat;  // a swap may have been told twice
      user->gameSeconds = entry.gameSeconds;
      user->idleSeconds = entry.idleSeconds;
    }
  }
  // Only after both lists are read, or the players of the second would be dropped. A message with
  // nobody present empties users_.
  std::erase_if(users_, [&](const GameUser& user) { return std::ranges::count(present, user.accountId) == 0; });
}

void GameSceneParam::setBroadcastPlayerChanged(const BroadcastPlayerChanged& change) {
  const auto vacate = [this](int seat) {
    std::erase_if(users_, [seat](const auto& user) { return user.seat == seat; });
  };
  switch (change.kind) {
    case BroadcastPlayerChanged::kJoined:
      // Clearing both the seat and the account before adding keeps one entry per seat and per
      // account.
      vacate(change.seat);
      RemoveGameUser(userOf(change));  // whose leaving was told while the link was lost
      users_.push_back(userOf(change));
      break;
    case BroadcastPlayerChanged::kLeft:
    case BroadcastPlayerChanged::kDisconnected:
      vacate(change.seat);
      break;
    case BroadcastPlayerChanged::kKicked:
      // Here seat isn't the one that becomes free; targetSeat is.
      vacate(change.targetSeat);
      break;
    // Say account 7 goes from seat 0 to 2. At the first telling it still sits on 0, and the seats
    // are exchanged. At the second it already has seat 2, or nobody is on 0, so nothing happens;
    // another exchange would put it back.
    case BroadcastPlayerChanged::kSwapped:
      // The answer to who asked may have told of it already, and the other way round.
      if (userIn(change.seat) && getUserByAccountID(change.accountId).seat != change.targetSeat)
        swapSeats(change.seat, change.targetSeat);
      break;
    case BroadcastPlayerChanged::kVoice:
      if (GameUser* user = userIn(change.seat)) user->mic = change.mic, user->speaker = change.speaker;
      break;
  }
}

// Both users are looked up before either moves; otherwise the second search could find the one
// just moved there. With one seat empty this is a plain move.
void GameSceneParam::swapSeats(int first, int second) {
  GameUser *fromFirst = userIn(first), *fromSecond = userIn(second);
  if (fromFirst) fromFirst->seat = second;
  if (fromSecond) fromSecond->seat = first;
}

void GameSceneParam::setSwapPosition(const SwapPos& swap) {
  if (swap.result != 0) return;
  // The watched game's records are copied into the room and join result before they are cleared.
  // description_ isn't touched: it becomes the room's once ClearGsInfo() was called and
  // getDescription() builds it again, which then takes the joined-room branch.
  if (WhetherObserveGame()) {
    roomGame_ = roomOfThisGame(observeGsInfo_.gsId, observeGame_.regionId);
    roomGame_.regionName = observeGame_.c4;
    roomGame_.playSeconds = observeGame_.playSeconds;
    // getDescription() accepts a join result only with code 0 and a positive gsId.
    joinRoomResult_.code = 0;
    joinRoomResult_.c1 = observeGame_.regionId;
    joinRoomResult_.gsId = observeGsInfo_.gsId;
    joinRoomResult_.gsHost = observeGsInfo_.gsHost;
    joinRoomResult_.tcpPort = observeGsInfo_.tcpPort;
    joinRoomResult_.udpPort = observeGsInfo_.udpPort;
    joinRoomResult_.gameId = observeGame_.gameId;
    observeGame_ = {};
    observeGsInfo_ = {};
  }
  // If the user already sits on secondSeat, the broadcast came first and exchanging again would
  // undo it.
  if (getOwnUser().seat != swap.secondSeat) swapSeats(swap.firstSeat, swap.secondSeat);
}

void GameSceneParam::setOwnerKicked(const OwnerKick& kick) {
  if (kick.result == 0) RemoveGameUser(getUserByAccountID(kick.accountId));
}

// Adds and renews but doesn't remove: players that the answer omits stay. A renewed entry keeps
// its times, while avatar, title and battle data start from the defaults until updateUserInfo()
// fetches them.
void GameSceneParam::activeSetPlayerStatus(const QueryPlayerStatusListResult& status) {
  for (const auto& entry : status.players) {
    if (entry.state != 1) continue;
    GameUser user = userOf(entry);
    user.mic = entry.mic;
    user.speaker = entry.speaker;
    // The times are read before RemoveGameUser() erases the entry that known points to.
    if (const GameUser* known = userWith(entry.accountId)) {
      user.gameSeconds = known->gameSeconds;
      user.idleSeconds = known->idleSeconds;
      RemoveGameUser(user);
    }
    AppendGameUser(user);
  }
}

void GameSceneParam::setSelfVoice(Volume volume) {
  if (GameUser* user = userWith(MyUser::getAccountID())) user->mic = volume.mic, user->speaker = volume.speaker;
}

// The user's own level and VIP levels can change during the game; this takes them over without a
// request. Nothing happens while the user isn't listed.
void GameSceneParam::updateMyAccountInfo() {
  GameUser* user = userWith(MyUser::getAccountID());
  if (!user) return;
  user->level = MyUser::getLevel();
  user->vipLevel = MyUser::getVIPLevel();
  user->svipLevel = MyUser::getSVIPLevel();
}

// The callback is called without a check, so it must not be empty. It gets true only after the
// battle step too, if there is one.
void GameSceneParam::updateUserInfo(std::function<void(bool)> callback) {
  ptc::GetUserInfo request;
  request.set_account_ids(accountIds(users_, true));
  if (request.get_account_ids().empty()) return updateBattleInfo(std::move(callback));
  ptc::send(life_.requests, request,
            [this, alive = life_.aliveFlag, callback](int, const std::string&, const auto* reply) {
              // The flag is tested first, as this may no longer exist. After the record's end the
              // callback is dropped.
              if (!*alive || !reply || reply->get_ret() != 0) {
                LOG(ERROR) << "updateUserInfo ==> First Request Failured";
                if (*alive) callback(false);
                return;
              }
              for (const ptc::userinfo& profile : reply->get_users_info()) {
                ChatLists::SaveUserinfo(profile);
                // The player may have left since the request; the profile then goes to ChatLists
                // alone.
                if (GameUser* user = userWith(profile.get_id())) takeProfile(*user, profile);
              }
              updateBattleInfo(callback);
            });
}

// Outside a battle, or with nobody listed, this ends at once with success. A failure here reports
// false although the profiles from the first request are already stored.
void GameSceneParam::updateBattleInfo(std::function<void(bool)> callback) {
  if (!WhetherBattleGame() || users_.empty()) return callback(true);
  ptc::GetUserBattleInfo request;
  request.set_game_id(description_.gameId);
  request.set_room_type(getBattleRoomType());
  // Everyone is asked for, known or not, because InfoValid() isn't consulted for battle data.
  request.set_account_ids(accountIds(users_, false));
  ptc::send(life_.requests, request,
            [this, alive = life_.aliveFlag, callback](int, const std::string&, const auto* reply) {
              if (!*alive || !reply || reply->get_ret() != 0) {
                LOG(ERROR) << "updateUserInfo ==> tBattleFunc Failured";
                if (*alive) callback(false);
                return;
              }
              for (const ptc::UserBattleInfo& info : reply->get_fight_info())
                if (GameUser* user = userWith(info.get_account_id())) takeBattleInfo(*user, info);
              callback(true);
            });
}
