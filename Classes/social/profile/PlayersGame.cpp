/*
 * Holds the last known game of one account in playing_ and acts on it when the player's state is
 * clicked. A request goes out every 15 seconds, and the answer arrives as an event that is
 * filtered by account. Watching works from playing_ directly; joining first asks about the room by
 * its gsId, and offers watching instead if the room is full.
 */
#include "social/profile/PlayersGame.h"

#include "Android/Toast.h"
#include "core/entries/Launch.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "launch/rooms/Rooms.h"
#include "lobby/Questions.h"
#include "social/Players.h"
#include "ui/dialog/DialogMessage.h"

using namespace DiriziDara;

static NlsObservableGameList::ObservableGame convertToObservableGame(const NLSAccountStatus::GameStatus& status) {
  const auto seated = [](const std::vector<NLSAccountStatus::UserInfo>& users) {
    std::vector<NlsRoomList::RoomUser> seats;
    // The binding and the braces both go by position, so a field added to or moved in either
    // struct has to be followed here.
    for (const auto& [seat, account, nickname, c2, c3, c4, c5, c6, c7] : users)
      seats.push_back({seat, account, nickname, c2, c3, c5, c4, c6, c7});
    return seats;
  };
  NlsObservableGameList::ObservableGame game;
  game.gsId = status.gsId;
  game.gameId = status.gameId;
  game.nickname = status.nickname;
  game.gameName = status.gameName;
  game.gamePic = status.gamePic;
  game.livePic = status.livePic;
  game.vipLevel = status.vipLevel;
  game.svipLevel = status.svipLevel;
  // The first region stands for the game. Without any, front() would be undefined, so the region
  // fields keep their initial values.
  if (!status.regions.empty()) {
    game.regionId = status.regions.front().regionId;
    game.c4 = status.regions.front().regionName;
  }
  game.players = seated(status.players);
  game.watchers = seated(status.watchers);
  game.playSeconds = status.playSeconds;
  game.gameMode = status.gameMode;
  game.maxWatchers = status.maxWatchers;
  return game;
}

bool PlayersGame::init() {
  schedule(
      "refresh", [this](float) { askForStates({account_}); }, 15);
  on(this, events::update_friend_online_status, [this](const NLSAccountStatus* status) {
    // The same event may bring other accounts' answers. A failed, empty or foreign one leaves the
    // last known game in place.
    if (status && status->code == 0 && !status->accounts.empty() && status->accounts.front().accountId == account_)
      playing_ = status->accounts.front().playing;
  });
  on(this, events::USER_PROFILE_CLICK_COUNT_INFO_ITEM, [this](StateClick click) {
    if (click == StateClick::watch) return tryToObserverSingleGaming();
    askAboutRoom(this, playing_.gsId, [this](const NlsRoomInfo& answer) { tryToJoinMutipleGaming(answer); });
  });
  return Node::init();
}

void PlayersGame::tryToJoinMutipleGaming(const NlsRoomInfo& answer) {
  if (answer.code != 0) return PopToast(failedWith("nls_fail", answer.code, answer.message));
  // A room with a free seat is joined without a question; a full one leads to the offer to watch.
  if (!isFull(answer.room)) return screens::joinPlayersRoom(answer.room, account_);
  askUser(aboveAll(this), tr("room_full_tips2"),
          {{tr("common_cancel")}, {tr("userprofile_observe"), [this] { tryToObserverSingleGaming(); }}});
}

void PlayersGame::tryToObserverSingleGaming() const {
  // Does nothing for the user's own account or without a positive game id. The name is fetched at
  // this moment, so it is the current one.
  if (account_ != MyUser::getAccountID() && playing_.gameId > 0)
    screens::watchPlayersGame(convertToObservableGame(playing_), name_());
}
