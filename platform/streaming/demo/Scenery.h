#pragma once

#include <functional>
#include <string>
#include <vector>

namespace DiriziDara::demo {

/// What the lobby has in common with the web service.
struct Scenery {
  struct Game {
    int id = -1;
    std::string name, picture;
    int players = 1;
    int vipLevel = 0, svipLevel = 0;
    int category = 1;
    int crowd = 0;  ///< so many more stand in the queue before who wants it, members before a member
  };
  /// Somebody who is online for as long as the lobby runs.
  struct Player {
    int id;
    std::string nickname, avatar, motto;
    int level, vipLevel, svipLevel;
    int gameId = -1;  ///< -1: plays and watches nothing
    int gameMode = 2;
    bool watches = false;
    bool operator==(const Player&) const = default;
  };
  /// One that made-up people keep open.
  struct Room {
    int gameId;
    std::string name, password;
    int players;
  };

  std::vector<Game> games = {{1, "Game", "", 4}};
  std::vector<std::string> regions;  ///< their ids count from 1
  std::vector<Player> players;
  std::vector<Room> rooms;
  std::function<Player(int id)> stranger;  ///< how somebody looks whom the lobby makes up; else they have a name only
  std::string livePictures;                ///< their address up to the game server's number; none unless set
};

}  // namespace DiriziDara::demo
