#pragma once

#include <string>
#include <vector>

namespace DiriziDara::demo {

/// What the lobby has in common with the web service.
struct Scenery {
  struct Game {
    int id = -1;
    std::string name, shortName, picture;
    int players = 1;
    int vipLevel = 0, svipLevel = 0;
    int category = 1;
  };

  std::vector<Game> games = {{1, "Game", "game", "", 4}};
  std::vector<std::string> regions;  ///< their ids count from 1
};

}  // namespace DiriziDara::demo
