#pragma once

#include <optional>

#include "core/Base.h"

/// A name of 17 bytes or more keeps the whole characters among its first 15.
std::string shortPadName(const std::string& name);

/// A player's sign with the name of his gamepad, around its position.
class PlayerSign : public Node {
 public:
  explicit PlayerSign(int position) : position_(position) {}
  bool init() override;

  /// At rest; without a name nobody has the place.
  void showPad(const std::optional<std::string>& name);
  void setTitleString(const std::string& title) { title_->setString(title); }
  /// Green, or at rest.
  void setPlayerSignHightLight(bool lit);
  /// From green back to rest.
  void fadeOut();

 private:
  const int position_;
  ImageView* sign_ = nullptr;
  Text* title_ = nullptr;
};
