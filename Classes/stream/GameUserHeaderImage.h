#pragma once

#include "core/Base.h"
#include "stream/GameUser.h"

/// The head of whoever sits in a seat, to be clicked; an empty seat invites.
class GameUserHeaderImage : public Layout {
 public:
  static constexpr float diameter = 75;

  static GameUserHeaderImage* create(const GameUser& user) { return make<GameUserHeaderImage>(user); }
  explicit GameUserHeaderImage(GameUser user) : user_(std::move(user)) {}
  bool init() override;

 protected:
  void onPressStateChangedToNormal() override;
  void onPressStateChangedToPressed() override;

 private:
  const GameUser user_;
  Node* arrow_ = nullptr;
};

/// Avatar, frame and title's picture around this place, of the same size.
Node* addUserHead(Node* parent, const GameUser& user, Point center);
