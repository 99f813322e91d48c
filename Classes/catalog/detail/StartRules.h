#pragma once

// What stands between a press on a game's page and the lobby's queue.

#include "catalog/detail/GameRecord.h"
#include "streaming/LobbyRequests.h"

/// A locked button only says why.
struct GameLocks {
  bool buy = false;
  bool play = false;  ///< starting, rooms and saves
  bool operator==(const GameLocks&) const = default;
};
GameLocks locksOf(const GameRecord& game, int accountLevel);
/// Whether the user's group may buy the game.
bool mayBuy(const GameRecord& game);

/// What is known of the user, and what they have answered so far.
struct StartSituation {
  int accountLevel = 0;
  bool canControl = false;  ///< has a gamepad or a touch screen, or wants to go without
  bool regionChosen = false;
  bool mobileDataWarningDue = false;
};

/// In the order of the checks.
enum class StartStep {
  locked,
  askForGamepad,
  testRegions,
  warnOfMobileData,
  playPaid,
  playTrial,
  offerTime,
  offerPointCard
};
StartStep nextStartStep(const GameRecord& game, const StartSituation& situation);
/// What the user can start it on; nothing when they have no time.
std::optional<DiriziDara::Game_Payment> paymentOf(const GameRecord& game);

struct StartOrder {
  DiriziDara::Game_Mode mode;
  DiriziDara::Game_Payment payment;
  std::string roomName = {}, roomPassword = {};
};
DiriziDara::Game_Mode modeOf(const GameRecord& game, bool inRoom);

/// Without a save. `premiumOn`: the user's switch for this game.
DiriziDara::lobby::JoinQueue joinFor(const GameRecord& game, const StartOrder& order, bool premiumOn);

/// What ChosenSave held when the page took it.
struct SaveChoice {
  bool writesBack;
  int serialId, saveId, modId;
};
/// Nothing when the user has no time to play it.
std::optional<DiriziDara::lobby::JoinQueue> joinForChosenSave(const GameRecord& game, const SaveChoice& save,
                                                              bool premiumOn);

enum class SaveState { ready, uploading, failed };
SaveState stateOf(const ptc::saveinfo& save);
