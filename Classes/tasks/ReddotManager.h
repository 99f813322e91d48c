#pragma once

#include "core/Base.h"

/// Which new things the user has not seen yet: regions, games, and the saves of games. Kept in the settings; main
/// thread.
class ReddotManager {
 public:
  static ReddotManager* getInstance();
  void Start() {}
  static void Destroy();

  /// Whether the region may still show its dot; it does until told otherwise.
  void SetRegionStatus(int regionId, bool flag);
  bool GetRegionStatus(int regionId) const;

  // Seen, as everything counts that was never marked as new.
  void setNewGameStatus(int gameId, bool seen);
  bool getNewGameStatus(int gameId) const;
  void setNewSerialStatus(int gameId, bool seen);
  bool getNewSerialStatus(int gameId) const;
  void setNewSerialStatus(int gameId, int chargepointId, bool seen);
  bool getNewSerialStatus(int gameId, int chargepointId) const;

  /// Marks as new what was never marked before, whether it has been seen since or not.
  void markNewGame(int gameId);
  void markNewSerial(int gameId, int chargepointId);
  /// The user saw the game, or its saves. Leaves those alone that were never new.
  void seeGame(int gameId);
  void seeSerials(int gameId);

 private:
  ReddotManager() = default;
};
