#pragma once

#include "ui/picture/AnyImageView.h"

class GameSceneParam;

/// Covers the game while it starts, and when the user asks for its controls: a picture, the game's tips in turn, and
/// the prompt to press any key, which takes it away.
class GameControlImage : public AnyImageView {
 public:
  static GameControlImage* create(GameSceneParam* session) { return make<GameControlImage>(session); }
  explicit GameControlImage(GameSceneParam* session) : AnyImageView(false), session_(session) {}
  bool init() override;
  void onEnter() override;

  void show(const std::string& url);
  /// A finger has taken it away.
  void setOnTouchedAway(std::function<void()> function) { onTouchedAway_ = std::move(function); }

 protected:
  bool onTouchBegan(const Touch& touch, Event& event) override;

 private:
  void addPrompts();
  void followGameState();
  void askForTips();
  void AutoShowOutGameTips();
  void NextTipsShowIn();
  void listenToInput();
  void hideOn(Event& event);
  void SaveMaxTips();

  GameSceneParam* const session_;
  Handler<> onTouchedAway_;
  Node* logo_ = nullptr;
  Node* prompt_ = nullptr;
  std::vector<Node*> tips_;
  size_t tipIndex_ = 0;
  bool saveSizeWarned_ = false;
};
