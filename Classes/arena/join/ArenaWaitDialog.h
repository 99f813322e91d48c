#pragma once

#include "ui/dialog/Dialog.h"

/// Stands while the lobby looks for an opponent, and goes when a game server is there or the search has ended.
class ArenaWaitDialog : public Dialog {
 public:
  static ArenaWaitDialog* create(int region, int regionCount, const std::string& gameShortName) {
    return make<ArenaWaitDialog>(region, regionCount, gameShortName);
  }
  ArenaWaitDialog(int region, int regionCount, std::string gameShortName)
      : region_(region), regionCount_(regionCount), gameShortName_(std::move(gameShortName)) {}
  bool init() override;

  /// Nothing while another one stands.
  void show();
  void onEnter() override;
  void onExit() override;

 private:
  void quit();

  inline static const ArenaWaitDialog* standing_ = nullptr;
  const int region_, regionCount_;
  const std::string gameShortName_;
};
