#pragma once

#include <optional>

/// How the user wants streams to look. A game's premium mode has choices of its own, which it covers without a
/// membership; for all other games the general ones count.
class StreamChoices {
 public:
  /// Of this game's premium mode.
  explicit StreamChoices(std::optional<int> premiumGame = {}) : premiumGame_(premiumGame) {}

  int displaySize() const;  ///< a UserProfile::DisplaySize
  int quality() const;      ///< a UserProfile::VideoQuality
  void setDisplaySize(int size) const;
  void setQuality(int quality) const;

  bool coversDisplaySize(int size) const;
  bool coversQuality(int quality) const;

 private:
  const std::optional<int> premiumGame_;
};
