/*
 * Holds the categories and the games that the demo offers, and answers lookups in them. The fixed
 * table of forty games is copied into a growing list at its first use, and games(), findGame() and
 * addGames() all work on that list. Since addGames() may move the list in memory, it has to be
 * done before anybody holds a span or a pointer from the other two. Texts are plain pointers
 * throughout, so whatever they point to must live as long as the program.
 */
#include "demo/world/Catalogue.h"

#include <algorithm>
#include <array>
#include <deque>
#include <vector>

namespace demo {

namespace {

// categories() gives them out in this order, which isn't that of their numbers. No game is filed
// under OWN, so isIn() is false for it with any game of the table.
constexpr std::array kCategories = {
    CategoryName{ALL, "全部游戏"},   CategoryName{OWN, "我的游戏"},  CategoryName{ACTION, "动作"},
    CategoryName{ADVENTURE, "冒险"}, CategoryName{RACING, "竞速"},   CategoryName{SPORT, "体育"},
    CategoryName{PUZZLE, "益智"},    CategoryName{ROLE, "角色扮演"}, CategoryName{BUILDING, "模拟经营"},
    CategoryName{TOGETHER, "多人"},  CategoryName{ARCADE, "街机"},
};

// clang-format off
constexpr std::array kGames = {
    Game{1, "grey-tower", "castle", "灰塔守夜人", "Grey Tower", ROLE, "剑 魔法 剧情", "守住最后一座塔，直到天亮。", 60, 30, 1},
    Game{2, "aurora-road", "road", "极光公路", "Aurora Road", RACING, "赛车 风景", "沿着极光一路向北。", 40, 0, 4, 0, true},
    Game{3, "cloud-ferry", "sea", "云上渡口", "Cloud Ferry", ADVENTURE, "治愈 探索", "载着旅客穿过云海。", 30, 0, 1},
    Game{4, "rust-harbor", "city", "铁锈港湾", "Rust Harbor", ACTION, "潜入 港口", "夜色里的最后一批货。", 50, 20, 1, 1},
    Game{5, "firefly-maze", "forest", "萤火迷城", "Firefly Maze", PUZZLE, "解谜 迷宫", "跟着萤火虫找到出口。", 20, 0, 2},
    Game{6, "seventh-beacon", "space", "第七信标", "Seventh Beacon", ADVENTURE, "太空 科幻", "前六座信标都已沉默。", 60, 0, 1, 2},
    Game{7, "mist-hunter", "mountains", "雾岭猎人", "Mist Hunter", ACTION, "弓箭 狩猎", "雾散之前，找到巨兽。", 60, 50, 4},
    Game{8, "paper-kingdom", "tiles", "折纸王国", "Paper Kingdom", PUZZLE, "折纸 亲子", "折一折，桥就出现了。", 20, 0, 2},
    Game{9, "deep-tide", "sea", "深潮之下", "Deep Tide", ADVENTURE, "潜水 悬疑", "潜艇外有人在敲门。", 40, 0, 1},
    Game{10, "red-sand-ring", "arena", "赤砂拳场", "Red Sand Ring", ARCADE, "格斗 对战", "三回合，决出拳王。", 10, 0, 2},
    Game{11, "moon-train", "space", "月背列车", "Moon Train", BUILDING, "铁路 太空", "把铁轨铺到月亮背面。", 40, 25, 1, 0, true},
    Game{12, "gear-garden", "tiles", "齿轮花园", "Gear Garden", BUILDING, "建造 机械", "让花园自己转起来。", 30, 0, 2},
    Game{13, "dusk-knights", "castle", "暮色骑士团", "Dusk Knights", ROLE, "骑士 组队", "四名骑士，一个誓言。", 60, 0, 4, 1},
    Game{14, "ice-courier", "mountains", "冰原快递", "Ice Courier", ADVENTURE, "雪地 送货", "包裹必须在暴雪前送到。", 30, 0, 1},
    Game{15, "pixel-angler", "sea", "像素渔夫", "Pixel Angler", ARCADE, "钓鱼 像素", "今天会有大鱼吗？", 10, 0, 2},
    Game{16, "headwind", "road", "逆风车手", "Headwind", RACING, "摩托 街机", "油门到底，别回头。", 40, 0, 8},
    Game{17, "lantern-walk", "city", "纸灯笼夜行", "Lantern Walk", ADVENTURE, "悬疑 国风", "灯灭之前走出老街。", 40, 10, 1, 0, true},
    Game{18, "amber-tomb", "desert", "琥珀之墓", "Amber Tomb", ADVENTURE, "寻宝 机关", "沙漠下面还有一层。", 50, 0, 1},
    Game{19, "echo-runner", "city", "回声潜行者", "Echo Runner", ACTION, "潜行 声音", "用声音看清黑暗。", 50, 0, 1},
    Game{20, "ginkgo-town", "forest", "银杏小镇", "Ginkgo Town", BUILDING, "种田 生活", "秋天到了，开一家小店。", 30, 0, 4, 0, true},
    Game{21, "last-serve", "arena", "最后一拍", "Last Serve", SPORT, "网球 双打", "赛点，由你发球。", 30, 0, 4},
    Game{22, "street-hoop", "arena", "街角篮筐", "Street Hoop", SPORT, "篮球 街头", "三对三，先到十一分。", 30, 40, 6},
    Game{23, "green-whistle", "arena", "绿茵哨声", "Green Whistle", SPORT, "足球 联赛", "带小城球队升上顶级联赛。", 50, 0, 2},
    Game{24, "star-kitchen", "space", "星际厨房", "Star Kitchen", TOGETHER, "做饭 合作", "外星客人等急了！", 30, 0, 4, 0, true},
    Game{25, "sand-caravan", "desert", "流沙商队", "Sand Caravan", BUILDING, "贸易 策略", "水、香料和一点运气。", 40, 0, 1},
    Game{26, "thunder-wing", "mountains", "雷翼中队", "Thunder Wing", ACTION, "空战 射击", "云层上空，敌机十二点方向。", 50, 0, 8, 1},
    Game{27, "snow-lodge", "forest", "雪夜山庄", "Snow Lodge", PUZZLE, "推理 剧情", "山庄里少了一个人。", 40, 0, 1},
    Game{28, "tower-stack", "city", "叠叠高楼", "Tower Stack", PUZZLE, "叠高 休闲", "再加一层，别倒。", 10, 0, 2},
    Game{29, "brave-cards", "tiles", "牌局勇者", "Brave Cards", ROLE, "卡牌 地牢", "用一副牌打穿地牢。", 30, 20, 1},
    Game{30, "robot-dawn", "city", "机械黎明", "Robot Dawn", ACTION, "机甲 射击", "城市醒来，机甲先行。", 60, 0, 4, 2},
    Game{31, "dragon-tea", "mountains", "龙与茶馆", "Dragon Tea", BUILDING, "经营 国风", "龙也要排队喝茶。", 30, 0, 1, 0, true},
    Game{32, "hidden-ink", "mountains", "墨影无声", "Hidden Ink", ACTION, "水墨 潜入", "一笔落下，人已无踪。", 50, 0, 1},
    Game{33, "orbit-golf", "space", "轨道高尔夫", "Orbit Golf", SPORT, "高尔夫 太空", "借行星引力一杆进洞。", 20, 0, 4},
    Game{34, "night-market", "city", "午夜集市", "Night Market", TOGETHER, "派对 小游戏", "二十个摊位，二十种比试。", 30, 0, 4},
    Game{35, "wild-kart", "road", "疯狂小车", "Wild Kart", RACING, "卡丁车 派对", "道具在手，冠军我有。", 30, 0, 8, 0, true},
    Game{36, "crystal-mine", "tiles", "水晶矿工", "Crystal Mine", ARCADE, "挖矿 街机", "挖得越深，亮得越久。", 10, 0, 2},
    Game{37, "bone-choir", "castle", "枯骨合唱团", "Bone Choir", ROLE, "黑暗 音乐", "他们只在午夜歌唱。", 60, 0, 1},
    Game{38, "twin-keys", "castle", "双生钥匙", "Twin Keys", TOGETHER, "双人 解谜", "一人一把，缺一不可。", 40, 0, 2},
    Game{39, "sky-garden", "mountains", "空中牧场", "Sky Garden", BUILDING, "牧场 治愈", "把羊养在云上。", 30, 0, 2, 0, true},
    Game{40, "beat-drummer", "arena", "节拍鼓手", "Beat Drummer", ARCADE, "音乐 节奏", "跟上鼓点，全场沸腾。", 10, 0, 2},
};
// clang-format on

std::vector<Game>& allGames() {
  // Made at the first call, so it's ready even for a caller that runs while other statics are
  // still being set up. The copies share the table's string literals.
  static std::vector<Game> games(kGames.begin(), kGames.end());
  return games;
}

}  // namespace

std::string Game::screenshot(int number) const {
  // Four pictures go round for each scene: game 1 has "shots/castle-1" for number 0 and
  // "shots/castle-0" for number 3. The sum of id and number must not be negative, or the remainder
  // would bring a minus sign into the name.
  return std::string("shots/") + scene + '-' + std::to_string((id + number) % 4);
}

std::span<const CategoryName> categories() {
  return kCategories;
}

std::span<const Game> games() {
  // The span covers the games there are now. It doesn't grow with the list, and dangles once
  // addGames() has made the list move.
  return allGames();
}

void addGames(int count) {
  constexpr int kFirst = 100'000;  // offers are numbered by games, and others have those in between
  // `Game` keeps bare pointers, so the texts need an owner that never moves them. A deque leaves
  // its elements in place when it grows at the end; a vector would move short strings along with
  // their characters.
  static std::deque<std::string> texts;
  // Counts from 0 in each call, so ids are unique only if this is called once. A count of zero or
  // less adds nothing.
  for (int n = 0; n < count; ++n) {
    // Starts over after the fortieth: n = 40 copies game 1 again, under the id 100040. It copies
    // from the fixed table, not from the list that grows below.
    Game game = kGames[n % kGames.size()];
    game.id = kFirst + n;
    game.name = texts.emplace_back(game.name + std::to_string(n)).c_str();
    // Gives each copy a picture name of its own, "grey-tower~0" for the first. Scene, English name
    // and tags stay those of the model.
    game.picture = texts.emplace_back(game.picture + ("~" + std::to_string(n))).c_str();
    allGames().push_back(game);
  }
}

const Game* findGame(int id) {
  // The iterator may outlive the temporary span, as it points into the list itself. Ids start at
  // 1, so 0 finds nothing.
  const auto game = std::ranges::find(games(), id, &Game::id);
  return game == games().end() ? nullptr : &*game;
}

bool isIn(const Game& game, int category) {
  // A game for more than two is also listed under TOGETHER: game 2, for four, is in RACING and
  // there. Game 38 is for two and gets in by its own category, while game 5, also for two, stays
  // out.
  return category == ALL || category == game.category || (category == TOGETHER && game.players > 2);
}

}  // namespace demo
