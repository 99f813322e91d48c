#pragma once

#include <optional>

#include "core/GameServerOffer.h"
#include "streaming/LobbyRecords.h"
#include "ui/dialog/DialogMessage.h"

class GameVRConfim;

/// A game server is held for the user: counts down the seconds in which they can start or give it up, whatever else is
/// open, and offers the queue again when they have run out.
class DialogConnectGS : public DialogMessage {
 public:
  static constexpr auto& SHOWED = GameServerOffer::held;

  explicit DialogConnectGS(const DiriziDara::NlsConnectGSInfo& server);
  bool init() override;
  void onExit() override;
  void update(float seconds) override;

 private:
  enum class State { offer, givingUp, timedOut };
  void init2ConnectGS();
  void init2LeaveQueue();
  void init2Timeout();
  int remainingSeconds() const;
  /// It was taken or given up elsewhere.
  void leave();
  void enter(State state, const std::string& message);
  std::string offerText() const;
  void showCountdown();
  void start();
  void giveUp();
  int rejoinQueue() const;
  bool isBattle() const;

  void ShockJoyStick();
  void StopJoyStickShock();

  const DiriziDara::NlsConnectGSInfo server_;
  const int waitSeconds_;
  const double end_;  // by the clock: the main loop rests in the background
  State state_ = State::offer;
  std::optional<GameServerOffer> offer_{std::in_place};  // until its time is over
  int rumbleRounds_ = 0;
  GameVRConfim* vrBox_ = nullptr;
};
