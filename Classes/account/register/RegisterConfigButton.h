#pragma once

#include "ui/controls/Tile.h"

class AnyImageView;

/// Shows which phone area the user has chosen, or that it is an e-mail address, and opens the list of them.
class RegisterConfigButton : public Tile {
 public:
  static RegisterConfigButton* create() { return make<RegisterConfigButton>(); }
  bool init() override;

  /// A picture of the client's own, or one from the net.
  void setData(const std::string& picture, const std::string& label, bool local);
  void SetButtonWidth(int width);

 private:
  ImageView* frame_ = nullptr;
  ImageView* triangle_ = nullptr;
  AnyImageView* flag_ = nullptr;
  Text* text_ = nullptr;
};
