#pragma once

#include <span>
#include <string>

namespace demo {

enum Category : int {
  ALL = 1,
  ACTION = 2,
  ADVENTURE = 3,
  RACING = 4,
  SPORT = 5,
  PUZZLE = 6,
  ROLE = 7,
  OWN = 8,  ///< the user's games; the client knows this number
  BUILDING = 9,
  TOGETHER = 10,
  ARCADE = 11,
};

struct CategoryName {
  Category id;
  const char* name;
};

struct Game {
  int id;
  const char* picture;  ///< of its cover
  const char* scene;    ///< of its screenshots
  const char* name;
  const char* englishName;
  Category category;
  const char* tags;  ///< parted by blanks
  const char* description;
  int price;     ///< in gold, for a day
  int discount;  ///< in percent
  int players;
  int membership = 0;  ///< 1 for VIP, 2 for SVIP
  bool isNew = false;

  /// The picture's name, for any number.
  std::string screenshot(int number = 0) const;
};

std::span<const CategoryName> categories();
std::span<const Game> games();
/// So many more, each like one of the others. Before a service starts.
void addGames(int count);
/// Null for an unknown one.
const Game* findGame(int id);
bool isIn(const Game& game, int category);

}  // namespace demo
