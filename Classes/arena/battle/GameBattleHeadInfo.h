#pragma once

#include "core/Base.h"

class GameSceneParam;
struct GameUser;

/// A position of the service's battle layout; nothing for a list that is too short.
std::optional<Point> pointOf(const std::vector<int32_t>& list);

/// One seat's head, name, score and ninja stars, where the game's layout wants them. Without a place for the head it
/// shows nothing.
class GameBattleHeadInfo : public Layout {
 public:
  enum DisplayMode { Waiting, RolesChosen, IntroAnimated, IntroPlain, Fighting, Finished };

  static GameBattleHeadInfo* create(int seat, GameSceneParam* session) {
    return make<GameBattleHeadInfo>(seat, session);
  }
  GameBattleHeadInfo(int seat, GameSceneParam* session) : seat_(seat), session_(session) {}
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

  void setDisplayMode(DisplayMode mode);
  DisplayMode getDisplayMode() const { return mode_; }

 private:
  void build(const GameUser& user);
  void updateDisplay();
  void flyIn();

  const int seat_;
  GameSceneParam* const session_;
  std::optional<Point> portrait_, name_, score_;
  DisplayMode mode_ = Waiting;
  bool isMe_ = false, seatValid_ = false;
  ImageView* defaultHead_ = nullptr;
  // Once the player is known.
  Widget* head_ = nullptr;
  Layout* texts_ = nullptr;
  Layout* ninja_ = nullptr;
};
