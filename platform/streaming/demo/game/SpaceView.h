#pragma once

#include "streaming/demo/game/Space.h"

namespace DiriziDara::demo {

/// The game's picture. Its legend names the keys, each on a lamp that is lit while the key is held.
class SpaceView {
 public:
  SpaceView(int width, int height);

  /// RGBA. The pilot is -1 for who only watches.
  const std::vector<uint8_t>& draw(const Space& space, int pilot, const Controls& controls, const Intent& intent);

 private:
  void drawShip(int seat, const Space::Ship& ship, float time);
  void drawRock(const Space::Body& rock, float time);
  void drawScores(const Space& space, int pilot);
  void drawLegend(const Intent& intent);

  Painter painter_;
};

/// Reads a lamp in a picture of the game, be it decoded or drawn: RGBA of any size, rows from the top.
bool isLampLit(Control control, const uint8_t* pixels, int width, int height);

}  // namespace DiriziDara::demo
