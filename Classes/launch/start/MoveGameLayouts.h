#pragma once

// What DialogMoveGame shows. They tell it of the user's choice by events.

#include "core/Base.h"
#include "streaming/LobbyRecords.h"

class MoveGameContentBase : public Layout {
 public:
  void onEnter() override;

 protected:
  MoveGameContentBase(DiriziDara::NlsRunningGames games, std::string gameName)
      : games_(std::move(games)), gameName_(std::move(gameName)) {}
  bool setUp(Size size);

  const DiriziDara::NlsRunningGames games_;
  const std::string gameName_;
  Widget* firstFocus_ = nullptr;
};

/// Stop the game, or go on with it here.
class MoveGameLayout : public MoveGameContentBase {
 public:
  MoveGameLayout(DiriziDara::NlsRunningGames games, std::string gameName)
      : MoveGameContentBase(std::move(games), std::move(gameName)) {}
  bool init() override;

 private:
  void confirmStop();
  void receive();
};

/// Back to the queue or the matching, or go on watching here.
class MoveObserveGameAndQueueLayout : public MoveGameContentBase {
 public:
  MoveObserveGameAndQueueLayout(DiriziDara::NlsRunningGames games, std::string gameName)
      : MoveGameContentBase(std::move(games), std::move(gameName)) {}
  bool init() override;

 private:
  Button* addColumn(float x, const std::string& normal, const std::string& focused,
                    const std::vector<std::string>& lines, std::function<void()> onClick);
};
