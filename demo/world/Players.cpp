/*
 * Supplies the service's made-up users from a fixed table and a growing copy of it. `players` and
 * `findPlayer` read the copy, which `addFriends` lengthens; `somePlayer` picks from the table, so
 * added friends never change who stands for a number. `anyPlayer` falls back on `somePlayer` for
 * an id that `findPlayer` doesn't know. The table's ids rise by one from row to row, and `avatar`
 * and `addFriends` need the highest in the last row.
 */
#include "demo/world/Players.h"

#include <algorithm>
#include <vector>

namespace demo {

namespace {

// clang-format off
const Player kPlayers[] = {
    {200001, "小满", 1, 21, 2, 0, 0, FRIEND, Doing::online, 1, "1988-12-13", "通关之前不睡觉"},
    {200002, "阿树", 2, 3, 1, 1, 1, FRIEND, Doing::inRoom, 13, "1997-09-10", "房间常年缺一个人"},
    {200003, "北岛以北", 2, 35, 0, 0, 0, FRIEND, Doing::playing, 1, "2002-06-09", "只走没人走过的路"},
    {200004, "柚子汽水", 1, 18, 0, 0, 0, FRIEND, Doing::watching, 1, "1991-01-27", "看别人玩也很开心"},
    {200005, "老周", 2, 53, 0, 0, 0, FRIEND, Doing::offline, 2, "1993-04-06", "下班了再说"},
    {200006, "半糖去冰", 1, 7, 3, 0, 2, FRIEND, Doing::inRoom, 13, "2004-06-22", "辅助位，带我一个"},
    {200007, "夜航船", 2, 17, 2, 2, 0, FRIEND, Doing::fighting, 10, "2000-05-03", "来一局？"},
    {200008, "橘猫司令", 1, 2, 0, 0, 0, FRIEND, Doing::online, 24, "1994-10-23", ""},
    {200009, "风间", 2, 14, 0, 0, 0, FOLLOWED, Doing::playing, 2, "1998-07-20", "弯道才是真本事"},
    {200010, "一颗栗子", 1, 30, 0, 0, 3, FOLLOWED, Doing::inRoom, 24, "1990-04-10", "今天也把厨房炸了"},
    {200011, "白露为霜", 1, 4, 1, 0, 0, FOLLOWED, Doing::offline, 17, "1999-11-09", "慢慢玩，慢慢看"},
    {200012, "铁头少年", 2, 11, 4, 3, 0, FOLLOWED, Doing::fighting, 10, "1991-02-14", "从不防御"},
    {200013, "Maple", 1, 42, 0, 0, 0, FOLLOWED, Doing::online, 35, "1999-05-06", "Have fun!"},
    {200014, "云吞面", 2, 49, 0, 0, 1, FAN, Doing::online, 24, "2003-06-21", "先吃饭"},
    {200015, "山鬼", 1, 59, 0, 0, 0, FAN, Doing::playing, 13, "1995-02-27", "雾里见"},
    {200016, "三分熟", 2, 19, 2, 0, 0, FAN, Doing::offline, 22, "2003-10-28", "手感来了挡不住"},
    {200017, "海盐芝士", 1, 20, 3, 2, 0, FAN, Doing::online, 3, "1999-01-02", ""},
    {200018, "不眠的灯塔", 2, 7, 0, 0, 2, FAN, Doing::watching, 2, "1994-12-22", "守夜人永不下线"},
    {200019, "小鹿乱撞", 1, 22, 0, 0, 0, FAN, Doing::offline, 20, "1994-06-05", "新手，请多关照"},
    {200020, "南风知我意", 1, 57, 0, 0, 0, FAN, Doing::offline, 8, "2004-11-27", ""},
    {200021, "键盘侠客", 2, 14, 5, 0, 0, FAN, Doing::online, 10, "1999-05-05", "手柄是什么"},
    {200022, "芋圆", 1, 23, 5, 2, 3, FAN, Doing::offline, 12, "2003-01-12", "收集控"},
    {200023, "第九个存档", 2, 12, 0, 0, 0, FAN, Doing::offline, 18, "1996-06-10", "随手存档是美德"},
    {200024, "星野", 1, 30, 0, 0, 0, FAN, Doing::online, 6, "1991-07-07", "目标是星辰大海"},
    {200025, "大橙子", 2, 5, 0, 0, 0, FAN, Doing::offline, 23, "1986-12-06", ""},
    {200026, "Otter", 2, 40, 2, 0, 1, FAN, Doing::offline, 15, "1986-09-16", "Just floating"},
    {200027, "青柠", 1, 9, 3, 1, 0, FAN, Doing::online, 29, "2001-05-25", "抽卡从不歪"},
    {200028, "慢半拍", 2, 14, 0, 0, 0, FAN, Doing::offline, 16, "2000-04-08", "别等我"},
    {200029, "墨鱼丸", 1, 33, 0, 0, 0, FAN, Doing::offline, 9, "1986-04-14", ""},
    {200030, "旧城以西", 2, 43, 0, 0, 2, FAN, Doing::offline, 4, "1998-04-16", "老玩家回归"},
    {200031, "麦芽糖", 1, 18, 1, 0, 0, FAN, Doing::online, 28, "1993-04-17", "再叠一层"},
    {200032, "逐光者", 2, 11, 4, 3, 0, FAN, Doing::offline, 26, "1995-01-11", "起飞！"},
    {200033, "雨后", 1, 38, 0, 0, 0, FAN, Doing::offline, 27, "1997-11-21", ""},
    {200034, "拾荒的熊", 2, 4, 0, 0, 3, FAN, Doing::offline, 25, "2000-07-03", "背包永远不够用"},
    {200035, "桃子乌龙", 1, 57, 0, 0, 0, FAN, Doing::offline, 21, "2003-03-11", "周末见"},
    {200036, "路过的勇者", 2, 53, 4, 0, 0, STRANGER, Doing::inRoom, 35, "2005-06-27", "只是路过"},
    {200037, "琥珀川", 1, 23, 2, 3, 0, STRANGER, Doing::playing, 24, "1997-08-03", "喜欢解谜"},
    {200038, "十一月的雪", 1, 44, 0, 0, 1, STRANGER, Doing::online, 14, "1991-01-13", "求队友"},
    {200039, "像素骑士", 2, 51, 0, 0, 0, STRANGER, Doing::playing, 35, "1993-11-28", "八位机万岁"},
    {200040, "晚风", 1, 46, 0, 0, 0, STRANGER, Doing::offline, 5, "2005-08-19", ""},
    {200041, "Comet", 2, 26, 4, 0, 0, STRANGER, Doing::online, 11, "1991-01-07", "Catch me"},
    {200042, "抢人头的", 2, 9, 5, 3, 2, BLOCKED, Doing::online, 10, "1997-07-08", "都是我的"},
    {200043, "代练小王", 2, 58, 0, 0, 0, BLOCKED, Doing::offline, 1, "1991-03-22", ""},
};
// clang-format on

std::vector<Player>& allPlayers() {
  // Filled at the first call and shared by all services in the process. When it grows, its
  // elements may move, so spans and pointers taken before `addFriends` must not be used after it.
  static std::vector<Player> players(std::begin(kPlayers), std::end(kPlayers));
  return players;
}

// This id lies below the table's, so `avatar` gives it a picture of its own, /players/10000.png.
const Player kAssistant = {10000, "小助手", 0, 1, 0, 0, 0, FRIEND, Doing::online, 1, "", "有问题就来找我"};

}  // namespace

// Ids past the table borrow the face of `somePlayer`. 200044 % 43 is 8, the row of 200009: as an
// added friend that player gets /players/200009~200044.png, but if `findPlayer` doesn't know the
// id, plain /players/200009.png.
std::string Player::avatar(const std::string& url) const {
  const int face = id <= std::end(kPlayers)[-1].id ? id : somePlayer(id).id;
  const bool isCopy = face != id && findPlayer(id);  // whose picture is as good as another one
  return url + "/players/" + std::to_string(face) + (isCopy ? "~" + std::to_string(id) : "") + ".png";
}

std::string Player::titleImage(const std::string& url) const {
  return title ? url + "/titles/" + std::to_string(title) + ".png" : "";
}

const char* Player::titleName() const {
  // `title` is the index, so it has to stay within 0 to 3; a new title needs a name here.
  static constexpr const char* names[] = {"", "通关达人", "竞技之星", "人气玩家"};
  return names[title];
}

std::span<const Player> players() {
  return allPlayers();
}

void addFriends(int count) {
  for (int id = players().back().id + 1; count > 0; ++id, --count) {
    // The first friend added gets id 200044 and is a copy of row 8, named "风间200044". The source
    // is a row of the fixed table, so it stays put while the vector grows.
    Player& player = allPlayers().emplace_back(somePlayer(id));
    player.id = id;
    player.nickname += std::to_string(id);
    player.relation = FRIEND;
  }
}

const Player* findPlayer(int id) {
  // The assistant is not in the list that is searched below, so it needs its own test.
  if (id == kAssistant.id) return &kAssistant;
  const auto found = std::ranges::find(players(), id, &Player::id);
  return found == players().end() ? nullptr : &*found;
}

const Player& somePlayer(int number) {
  // The cast lets negative numbers pick a row too. With 43 rows, 44 gives row 1, which is 200002.
  return kPlayers[static_cast<unsigned>(number) % std::size(kPlayers)];
}

Player anyPlayer(int id) {
  if (const Player* known = findPlayer(id)) return *known;
  // The same row that `avatar` uses, so name and face belong together: 300123 % 43 is 26, which
  // makes "青柠123" with the picture of 200027. Nothing is stored; the same id simply leads to the
  // same result again.
  Player player = somePlayer(id);
  player.id = id;
  player.nickname += std::to_string(id % 1000);
  player.relation = STRANGER;
  return player;
}

const Player& assistant() {
  return kAssistant;
}

}  // namespace demo
