#pragma once

#include "core/Base.h"

class AnyImageView;

/// Shows which phone area the user has chosen, or that it is an e-mail address, and opens the list of them.
class RegisterConfigButton : public Layout {
 public:
  static RegisterConfigButton* create() { return make<RegisterConfigButton>(); }
  bool init() override;

  /// A picture of the client's own, or one from the net.
  void setData(const std::string& picture, const std::string& label, bool local);
  void SetButtonWidth(int width);

 protected:
  void onPressStateChangedToNormal() override { showFrame(false); }
  void onPressStateChangedToPressed() override { showFrame(true); }
  void onPressStateChangedToDisabled() override { showFrame(false); }

 private:
  void showFrame(bool selected);

  ImageView* normal_ = nullptr;
  ImageView* selected_ = nullptr;
  ImageView* triangle_ = nullptr;
  AnyImageView* flag_ = nullptr;
  Text* text_ = nullptr;
};
