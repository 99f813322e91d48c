#pragma once

#include "core/Base.h"

class GameSceneParam;

/// The heads of a room's players with their voice states, in the top right corner.
class GameUserStatus : public Layout {
 public:
  enum Mode { briefly, staying };

  static GameUserStatus* create(GameSceneParam* session) { return make<GameUserStatus>(session); }
  explicit GameUserStatus(GameSceneParam* session) : session_(session) {}
  bool init() override;
  void onExit() override;

  void setMode(Mode mode) { mode_ = mode; }
  Mode getMode() const { return mode_; }
  /// Tells the user the text, if there is one, and shows the strip anew. Nothing outside a room.
  void AppendPlayerStatus(const std::string& text);
  /// A strip that stays goes, and the next ones show briefly.
  void dismiss();

 private:
  void showStrip();

  GameSceneParam* const session_;
  Mode mode_ = briefly;
};
