#pragma once

#include <functional>
#include <optional>

#include "base/Lifetime.h"
#include "protocol/WebProtocol6.h"

class GameSceneParam;

/// The service's list of the user's battles, which has the result of the present one when the lobby couldn't tell it.
class PastBattles {
 public:
  using Found = std::function<void(const ptc::NLSType10&)>;

  explicit PastBattles(const GameSceneParam& session) : session_(session) {}
  /// Reads the list as it stands before the present battle's end.
  void remember();
  /// Calls back once the present battle is in it. Its video can't be kept: the list doesn't say which it is.
  void lookForResult(Found found);

 private:
  using Battle = ptc::GetArenaHistory::response::FightHistoryEntity;
  bool isPresentOne(const Battle& latest) const;
  /// Gives null when the list can't be read.
  void readLatest(std::function<void(const Battle*)> take);

  const GameSceneParam& session_;
  bool isRemembered_ = false;      // or couldn't be read
  std::optional<int64_t> before_;  // when the last battle was
  Found waiting_;                  // for remember()
  engine::Lifetime requests_;
};
