#pragma once

#include "core/Base.h"
#include "core/threads/Timing.h"
#include "lobby/status/TooltipManage.h"
#include "streaming/LobbyRecords.h"

struct TooltipKind;

/// The tag of the dialog that asks what to do about a running game. It lies above all screens.
constexpr int moveGameDialogTag = 100200300;

/// Lies above every screen and tells in a tooltip what the account plays, watches or waits for, on whatever device.
class AccountStatusLayer : public Layout {
 public:
  static AccountStatusLayer* create() { return make<AccountStatusLayer>(); }
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

 private:
  void ask();
  void ProcessMain();
  void ProcessGame();  // a battle too
  void ProcessObverseGame();
  void ProcessBattleMatching(const TooltipKind& kind);
  void ProcessGameQueue(const TooltipKind& kind);
  void offerMove() const;

  void showGame(const TooltipKind& kind, int game);
  /// One of the same kind stays where the user has put it.
  void show(const TooltipKind& kind, const std::string& text, int position = 0);
  void showNothing();

  DiriziDara::NlsRunningGames games_;
  GTimer sinceRequest_;
  TooltipManage tooltips_{*this};
  Lifetime lookup_;  // of the game's name; ends when the status has changed meanwhile
};
