/*
 * Declares a dialog that keeps its own copy of a ranking handed in by the caller, whose order is
 * the order of the places.
 */
#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// The ten who have played a game longest.
class GameDetailRankDialog : public Dialog {
 public:
  static GameDetailRankDialog* create(const std::vector<ptc::GameRankEntity>& ranks) {
    return make<GameDetailRankDialog>(ranks);
  }
  explicit GameDetailRankDialog(std::vector<ptc::GameRankEntity> ranks) : ranks_(std::move(ranks)) {}
  bool init() override;

 private:
  const std::vector<ptc::GameRankEntity> ranks_;
};
