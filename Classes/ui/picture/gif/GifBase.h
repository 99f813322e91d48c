#pragma once

#include <cstdio>

#include "ui/picture/gif/Bitmap.h"

/// A sprite that plays a GIF. A stalled frame doesn't move it on.
class GifBase : public Sprite {
 public:
  void update(float seconds) override {
    if (seconds <= 1) updateGif(static_cast<unsigned>(seconds * 1000));
  }

  /// The frame's texture, which lies in the cache under the frame's name. With `useCache` one that is there already
  /// serves, and no bitmap is needed. Null when none can be made.
  virtual Texture* createTexture(const Bitmap* bitmap, int index, bool useCache);
  virtual std::string getGifFrameName(int /*index*/) const { return name_; }

 protected:
  GifBase() : Sprite(nullptr) {}
  virtual void updateGif(unsigned milliseconds) = 0;

  /// Names the player after the file. False for a path that is too short to be one.
  bool takeName(const std::string& path);
  /// A player that has read its source, or null.
  template <class Player, class... Source>
  static Player* playerOf(Source&&... source) {
    Player* player = make<Player>();
    return player && player->init(std::forward<Source>(source)...) ? player : nullptr;
  }

  std::string name_;
};
