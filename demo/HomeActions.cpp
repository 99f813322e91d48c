#include "demo/Actions.h"
#include "demo/Catalogue.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol5.h"

// The home page: tabs of modules, 590 points high, with tiles placed in them.

namespace demo {

namespace {

using Page = ptc::homepage_content::response::content;
using Tab = Page::tabpage;
using Module = Tab::module;
using Item = Module::item;

/// What a click on a tile does: the client's numbered actions.
enum Function : int {
  GAME = 1,
  SPEED_TEST = 7,
  HELP = 12,
  SETTINGS = 13,
  WEB_PAGE = 18,
  CATEGORY = 19,
  ME = 21,
  TASKS = 22,
  PLAYED = 25,
  MESSAGES = 26,
  ARENA = 39,
  COUPONS = 47,
  INVITATIONS = 48,
  CHAT = 54,
  VIDEO_ADVERT = 55,
  TO_TAB = 64,
};

struct Place {
  int x, y, width, height;
};

constexpr int kGap = 10;
constexpr int kFull = 590, kHalf = 290;
constexpr int kWide = 516;  // a cover of half the height

std::string parameter(const char* name, int value) {
  return "{\"" + std::string(name) + "\":" + std::to_string(value) + "}";
}

/// Builds the page from left to right.
class Builder {
 public:
  explicit Builder(const State& state) : state_(state) {}

  void tab(int id, const char* name) {
    Tab& tab = page.get_tabpage().emplace_back();
    tab.set_banner_tab_id(id);
    tab.set_name(name);
  }
  void module(int width) { page.get_tabpage().back().get_module().emplace_back().set_width(width); }

  Item& tile(Place place, const std::string& picture, Function function, const std::string& parameters = "{}") {
    Item& item = page.get_tabpage().back().get_module().back().get_item().emplace_back();
    item.set_item_id(++lastItem_);
    item.set_x(place.x);
    item.set_y(place.y);
    item.set_width(place.width);
    item.set_height(place.height);
    item.set_image(state_.picture(picture));
    item.set_function(function);
    item.set_param(parameters);
    item.set_red_x(place.width - kGap);
    item.set_red_y(place.height - kGap);
    return item;
  }
  Item& game(Place place, int id) {
    return tile(place, std::string("covers/") + findGame(id)->picture, GAME, parameter("game_id", id));
  }
  /// Two covers, one above the other.
  void games(int above, int below) {
    module(kWide);
    game({0, kHalf + kGap, kWide, kHalf}, above);
    game({0, 0, kWide, kHalf}, below);
  }
  /// Two square tiles, one above the other.
  void services(const char* above, Function aboveFunction, const char* below, Function belowFunction) {
    module(kHalf);
    tile({0, kHalf + kGap, kHalf, kHalf}, above, aboveFunction);
    tile({0, 0, kHalf, kHalf}, below, belowFunction);
  }

  Page page;

 private:
  const State& state_;
  int lastItem_ = 0;
};

void showHome(const Query&, State& state, ptc::homepage_content::response& reply) {
  Builder home(state);

  home.tab(1, "精选");
  home.module(390);
  home.tile({0, 0, 390, kFull}, "home/me", ME);
  home.module(1050);
  home.tile({0, 0, 1050, kFull}, "home/grey-tower", GAME, parameter("game_id", 1));
  home.services("home/all-games", CATEGORY, "home/played", PLAYED);
  home.games(2, 20);
  home.page.get_tabpage().back().get_module().back().get_item().back().set_hide_after(7 * 24 * 3600);  // marked as new
  home.games(7, 30);
  Item& locked = home.page.get_tabpage().back().get_module().back().get_item().back();
  locked.set_lock_limit(1);
  locked.set_lock_image(state.picture("home/locked"));
  locked.set_lock_tips("升级为SVIP会员后即可畅玩《机械黎明》");

  home.tab(2, "游戏库");
  bool isAbove = true;
  for (const CategoryName& category : categories()) {
    if (category.id == ALL) continue;
    if (isAbove) home.module(390);
    home.tile({0, isAbove ? kHalf + kGap : 0, 390, kHalf}, "home/category-" + std::to_string(category.id), CATEGORY,
              parameter("category", category.id));
    isAbove = !isAbove;
  }

  home.tab(3, "新游");
  for (int game = 11; game < 21; game += 2) home.games(game, game + 1);

  home.tab(4, "服务");
  home.services("home/tasks", TASKS, "home/messages", MESSAGES);
  home.services("home/speed", SPEED_TEST, "home/arena", ARENA);
  home.services("home/coupons", COUPONS, "home/invitations", INVITATIONS);
  home.services("home/chat", CHAT, "home/video", VIDEO_ADVERT);
  home.services("home/help", HELP, "home/settings", SETTINGS);
  home.module(kHalf);
  home.tile({0, kHalf + kGap, kHalf, kHalf}, "home/news", WEB_PAGE, "{\"url\":\"" + state.url + "/news\"}");
  home.tile({0, 0, kHalf, kHalf}, "home/back", TO_TAB, parameter("banner_tab_id", 1));

  home.page.set_default_select_id(1);
  reply.set_content(home.page);
}

void showRedDots(const Query&, State&, ptc::get_reddot_list::response& reply) {
  ptc::get_reddot_list::response::red_dot_list dots;
  for (const Game& game : games())
    if (game.isNew) dots.get_type1().emplace_back().set_game_id(game.id);
  dots.set_type6(2);
  dots.set_type7(0);
  dots.set_type8(1);
  dots.set_type9(0);
  reply.set_red_dot_list(dots);
}

}  // namespace

void addHomeActions(Actions& actions) {
  actions["Banner/index"] = replying(showHome);
  actions["Banner/get_reddot_list"] = replying(showRedDots);
}

}  // namespace demo
