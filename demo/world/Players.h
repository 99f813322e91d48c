#pragma once

#include <span>
#include <string>

namespace demo {

/// To the user, as the web API counts.
enum Relation : int { STRANGER = 0, FOLLOWED = 1, BLOCKED = 2, FAN = 3, FRIEND = 4 };

enum class Doing { offline, online, playing, inRoom, fighting, watching };

/// One of the service's other users. Lists, ranks, comments, videos and the lobby all show these.
struct Player {
  int id;
  std::string nickname;
  int gender;  ///< 1 female, 2 male
  int level;
  int vip, svip;      ///< levels; 0 for no member
  int title;          ///< 0 for none, else 1 to 3
  Relation relation;  ///< when the service starts
  Doing doing;
  int game;  ///< that is played or watched; a favourite otherwise
  const char* birthday;
  const char* motto;

  /// Addresses below the service's own, `State::url`. A title is empty for those who have none.
  std::string avatar(const std::string& url) const;
  std::string titleImage(const std::string& url) const;
  const char* titleName() const;
};

/// Their ids count up from 200001.
std::span<const Player> players();
/// So many more friends of the user, each like one of the others. Before a service starts.
void addFriends(int count);
/// Null for an unknown one.
const Player* findPlayer(int id);
/// Some player for any number, always the same: the author of comment n, the holder of rank n.
const Player& somePlayer(int number);
/// Whoever has this id. The lobby makes people up: each is like one of the players, with a number behind the name.
Player anyPlayer(int id);
/// The service's own account in the chat. `findPlayer` knows it, `players` doesn't list it.
const Player& assistant();

/// Fills in what the record has of a player's fields. The id is the caller's to set: records name it differently.
template <class Record>
void describePlayer(const Player& player, const std::string& url, Record& record) {
#define DEMO_SET(field, value) \
  if constexpr (requires { record.set_##field(value); }) record.set_##field(value)
  DEMO_SET(nickname, player.nickname);
  DEMO_SET(avatar, player.avatar(url));
  DEMO_SET(gender, player.gender);
  DEMO_SET(level, player.level);
  DEMO_SET(vip_level, player.vip);
  DEMO_SET(svip_level, player.svip);
  DEMO_SET(account_title_name, player.titleName());
  DEMO_SET(account_title_image, player.titleImage(url));
  DEMO_SET(birthday, player.birthday);
  DEMO_SET(motto, player.motto);
#undef DEMO_SET
}

}  // namespace demo
