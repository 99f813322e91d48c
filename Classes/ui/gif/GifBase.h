#pragma once

#include "core/Base.h"

/// A sprite that plays a GIF. A stalled frame doesn't move it on.
class GifBase : public Sprite {
 public:
  void update(float seconds) override {
    if (seconds <= 1) updateGif(static_cast<unsigned>(seconds * 1000));
  }

 protected:
  GifBase() : Sprite(nullptr) {}
  virtual void updateGif(unsigned milliseconds) = 0;
};
