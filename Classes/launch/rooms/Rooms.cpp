/*
 * Decides how rooms are ordered and how the user gets into one. The three public ways in differ in
 * the steps they build with stepsInto() and in the password they pass; all go through join(),
 * which looks at the user's queues before it starts the game with those steps.
 */
#include "launch/rooms/Rooms.h"

#include "core/entries/Input.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "launch/steps/Steps.h"
#include "lobby/Questions.h"
#include "lobby/RunningGames.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

using namespace DiriziDara;

bool isFull(const LobbyRoom& room) {
  // A maxPlayer of 0 or less means no limit; otherwise 4 users of 4 make a room full.
  return room.game.maxPlayer > 0 && static_cast<int>(room.users.size()) >= room.game.maxPlayer;
}

void sortRooms(std::vector<LobbyRoom>& rooms) {
  constexpr int arcade = 2;
  std::map<int, int> speeds;
  // Each region's speed is looked up once before sorting, so it can't change between two
  // comparisons.
  for (const LobbyRoom& room : rooms)
    if (!speeds.contains(room.regionId)) speeds[room.regionId] = speedOfRegion(room.regionId);
  // With std::greater, true comes before false and larger values before smaller ones. The fields
  // count from left to right: a full room stays behind one with a seat however high its region's
  // speed value. Rooms equal in all four keep their order.
  std::ranges::stable_sort(rooms, std::greater(), [&](const LobbyRoom& room) {
    return std::tuple(!isFull(room), speeds[room.regionId], room.game.category != arcade, room.game.gameId);
  });
}

static void join(const PrecedeParam& source, const std::vector<PrecedeListItem>& steps, OnStarted onStarted = nullptr) {
  // The mark is taken when join() is called, but the answers about queues and from the user come
  // later. If another screen is on top by then, nothing starts.
  const auto start = [=, screen = ScreenMark()] {
    if (screen.isOnTop()) startGame(source, steps, onStarted)->endWithScreen();
  };
  const auto ask = [start](const char* question) {
    askUser(aboveAll(), tr(question), {{tr("common_cancel")}, {tr("room_connect_at_once"), start, true}});
    noteUnaskedOffer();
  };
  askForQueues(nullptr, [start, ask](const NlsUserQueueInfo& waits) {
    if (firstQueue(waits))
      ask("room_connect_queue_tips_queue");
    else if (!waits.arenaQueues.empty())
      ask("room_connect_queue_tips_battle");
    else
      start();
  });
}

static std::vector<PrecedeListItem> stepsInto(const LobbyRoom& room, bool asksPassword,
                                              std::function<void()> typePassword = nullptr) {
  // Only one of the password and tips steps is taken, chosen by asksPassword.
  return {GamePrecedeGameInfoItem(),
          GamePrecedeRunningGamesItem(),
          GamePrecedeBuyGameItem(),
          GamePrecedeWin32CheckGameController(),
          GamePrecedeServerSpeedItem(room.regionId),
          asksPassword ? GamePrecedeJoinGamePasswdItem() : GamePrecedeJoinGameTipsItem(),
          GamePrecedeGameControlImageItem(),
          GamePrecedeRoomControlImageItem(),
          GamePrecedeLeaveQueuesItem(),
          GamePrecedeJoinRoomGameItem(std::move(typePassword)),
          GamePrecedeStartupGameItem()};
}

void joinListedRoom(const LobbyRoom& room) {
  if (isFull(room))
    tellUser(aboveAll(), tr("room_full_tips"));
  else
    join(roomGame(room), stepsInto(room, room.hasPassword));
}

void joinPlayersRoom(const LobbyRoom& room, int account) {
  std::vector<PrecedeListItem> steps = stepsInto(room, room.hasPassword);
  // The check for this account's controller goes ahead of all the common steps.
  steps.insert(steps.begin(), GamePrecedeCheckGameController(account));
  join(roomGame(room), steps);
}

void joinInvitedRoom(const LobbyRoom& room, const std::string& password, std::function<void()> onStarted) {
  std::function<void()> typePassword;
  // Calling it starts over with an empty password, which makes asksPassword true. A locked room
  // entered with "AB" thus isn't asked about at first, but is on the retry. An open room gets no
  // such function.
  if (room.hasPassword) typePassword = [room, onStarted] { joinInvitedRoom(room, "", onStarted); };
  join(roomGame(room, password), stepsInto(room, room.hasPassword && password.empty(), typePassword),
       [onStarted](const PrecedeParam&) {
         if (onStarted) onStarted();
       });
}

bool refusesRoom() {
  return UserProfile::getDefaultOpenMic() && screens::refusesPress();
}

std::string symbolButtonPicture(char symbol) {
  // Any character but A, B and X gets the picture of Y.
  return symbol == 'A'   ? "room_a_btn.png"
         : symbol == 'B' ? "room_b_btn.png"
         : symbol == 'X' ? "room_x_btn.png"
                         : "room_y_btn.png";
}
