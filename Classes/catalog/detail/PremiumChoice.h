#pragma once

#include "catalog/detail/GameRecord.h"

/// How one game is streamed in the premium mode, in UserProfile's numbers.
struct PremiumChoice {
  int on;
  int size;
  int quality;
  int fps;
  int decoder;

  static PremiumChoice stored(int game);
  /// What differs from the stored one.
  void store(int game) const;

  struct Hevc {
    bool listed;   ///< the service knows the device's decoder
    bool allowed;  ///< and it hasn't failed here
  };
  int estimatedKbps(const GameRecord& game, Hevc hevc) const;
  /// The key of the text that says what a device it takes.
  std::string deviceTip() const;
};
