#pragma once

#include "core/Base.h"

/// The check box that asks whether to play in VR mode. Ticked at first.
class GameVRConfim : public Layout {
 public:
  static GameVRConfim* create() { return make<GameVRConfim>(); }
  bool init() override;
  bool isChecked() const { return checked_; }

 protected:
  void onFocusStateChanged(bool focused) override;

 private:
  ImageView* box_ = nullptr;
  Text* label_ = nullptr;
  bool checked_ = true;
};
