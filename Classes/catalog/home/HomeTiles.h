#pragma once

#include "protocol/WebProtocol5.h"

/// What a tile shows in its corner: a number above 0, or else a dot.
struct TileMark {
  int number = 0;
  bool dot = false;
  bool operator==(const TileMark&) const = default;
};
/// For the tile that opens this action, by what the service says is new. `parameters`: the tile's.
TileMark markOfTile(int action, const std::string& parameters,
                    const ptc::get_reddot_list::response::red_dot_list& news);

/// Makes the tiles known that show more than a picture. Once, at start-up.
void registerHomeTiles();
