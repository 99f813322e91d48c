#pragma once

#include "core/Base.h"

/// The paid items that are in effect, one below another, each counting its seconds down.
class GameBusinessTip : public Layout {
 public:
  static GameBusinessTip* create() { return make<GameBusinessTip>(); }

  /// Starts the item's count anew; without seconds it goes. One at 0 waits for that.
  void AddGameBusiness(const std::string& name, int id, int seconds);
  void removeEnded();
  bool HasGameBusiness(int id) const { return getChildByTag(id) != nullptr; }

 private:
  void Relayout();
};
