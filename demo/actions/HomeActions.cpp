/*
 * Builds the home page as tabs of modules that hold tiles, and the list of red dots. The page
 * comes from a Builder whose calls depend on their order: tab opens a tab, next or whole makes
 * room in the newest tab, and tile fills the newest module there. What a tile does when clicked is
 * a Function number with JSON text as its parameter. The red dots are worked out separately from
 * the games, the regions and the user's state.
 */
#include "demo/Actions.h"
#include "demo/world/Catalogue.h"
#include "demo/world/Installation.h"
#include "demo/world/Package.h"
#include "demo/world/Regions.h"
#include "demo/world/Tasks.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol5.h"

// The home page: tabs of modules, 590 points high, with tiles placed in them.

namespace demo {

// Declared by hand, so a change to the definition's signature must be repeated here.
int countUnreadMessages(const State& state);  // SocialActions.cpp

namespace {

using Page = ptc::homepage_content::response::content;
using Tab = Page::tabpage;
using Module = Tab::module;
using Item = Module::item;

/// What a click on a tile does: the client's numbered actions.
enum Function : int {
  // The values go into the tiles as they stand, so they must not be renumbered. The numbers have
  // gaps, and the order of the lines means nothing.
  GAME = 1,
  PACK = 2,
  SIGN_IN = 4,
  MEMBERSHIP = 5,
  ROOMS = 6,
  SPEED_TEST = 7,
  RECHARGE = 8,
  WATCH = 11,
  HELP = 12,
  SETTINGS = 13,
  FEEDBACK = 14,
  FAQ = 15,
  SAFETY = 16,
  DEVICES = 17,
  WEB_PAGE = 18,
  CATEGORY = 19,
  ME = 21,
  TASKS = 22,
  PRIVILEGES = 23,
  LAST_GAME = 24,
  PLAYED = 25,
  MESSAGES = 26,
  PAY_HISTORY = 27,
  SEARCH = 28,
  UPDATE = 30,
  ABOUT = 31,
  AGREEMENT = 32,
  APP_DOWNLOAD = 35,
  MY_VIDEOS = 37,
  VIDEO_CENTRE = 38,
  ARENA = 39,
  LAYOUTS = 40,
  OFFER_WALL = 42,
  GAMEPADS = 43,
  ARENA_VIDEOS = 45,
  NINJA_STORE = 46,
  COUPONS = 47,
  INVITATIONS = 48,
  SAVE_MARKET = 49,
  PROFILE = 50,
  FRIENDS = 52,
  GAMEPAD_GUIDE = 53,
  CHAT = 54,
  VIDEO_ADVERT = 55,
  SHOP = 58,
  POINT_CARDS = 61,
  ACHIEVEMENTS = 63,
  TO_TAB = 64,
};

// Positions count from the tile's own module: x is 0 in each place made here, and y is 0 or 300.
struct Place {
  int x, y, width, height;
};

constexpr int kGap = 10;
// Two halves and the gap between them fill the height: 290 + 10 + 290 = 590.
constexpr int kFull = 590, kHalf = 290;
constexpr int kWide = 516;  // a cover of half the height

// The name "game_id" with 7 gives {"game_id":7}. The name isn't escaped, so it must not contain
// quotes or backslashes.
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
  /// The place for the next of a row of tiles that lie in two lines.
  Place next(int width) {
    // Needs an open tab. Whether a place is free is read from the page itself: the newest module
    // must hold exactly one tile, and that one must have y above 0. The first tile of a pair gets
    // y 300 and the second y 0. A tile of the whole height has y 0, so nothing is put beside it.
    const auto& modules = page.get_tabpage().back().get_module();
    const bool below =
        !modules.empty() && modules.back().get_item().size() == 1 && modules.back().get_item().front().get_y() > 0;
    // Only the first of a pair opens a module, and its width becomes the module's. Each place must
    // be filled before the next is asked for, or the module stays empty.
    if (!below) module(width);
    return {0, below ? 0 : kHalf + kGap, width, kHalf};
  }
  /// The place for a tile of the whole height.
  Place whole(int width) {
    module(width);
    return {0, 0, width, kFull};
  }

  // The reference points into the module's list, so use it before another tile is added.
  Item& tile(Place place, const std::string& picture, Function function, const std::string& parameters = "{}") {
    Item& item = page.get_tabpage().back().get_module().back().get_item().emplace_back();
    // Counts on through all tabs, so ids are unique on the page, but a tile added in the middle
    // shifts those of all later ones.
    item.set_item_id(++lastItem_);
    item.set_x(place.x);
    item.set_y(place.y);
    item.set_width(place.width);
    item.set_height(place.height);
    item.set_image(state_.picture(picture));
    item.set_function(function);
    item.set_param(parameters);
    // The dot lies one gap inside the far edges: at 280, 280 on a tile of 290 by 290.
    item.set_red_x(place.width - kGap);
    item.set_red_y(place.height - kGap);
    return item;
  }
  Item& game(int id) {
    // The game must be in the table, as findGame's result is used unchecked.
    return tile(next(kWide), std::string("covers/") + findGame(id)->picture, GAME, parameter("game_id", id));
  }
  void service(const std::string& picture, Function function, const std::string& parameters = "{}") {
    tile(next(kHalf), "home/" + picture, function, parameters);
  }

  Page page;

 private:
  void module(int width) { page.get_tabpage().back().get_module().emplace_back().set_width(width); }

  const State& state_;
  int lastItem_ = 0;
};

void showHome(const Query&, State& state, ptc::homepage_content::response& reply) {
  Builder home(state);

  home.tab(1, "精选");
  home.tile(home.whole(390), "home/me", ME);
  home.tile(home.whole(1050), "home/grey-tower", GAME, parameter("game_id", 1));
  home.service("all-games", CATEGORY, parameter("category", ALL));
  home.service("played", PLAYED);
  home.service("sign-in", SIGN_IN);
  home.service("search", SEARCH);
  // The four half-width tiles before it fill two modules, so this wide one opens a third and game
  // 2 joins it. With an odd number before it, it would land in a module only 290 wide.
  home.tile(home.next(kWide), "home/played", LAST_GAME);
  home.game(2).set_hide_after(7 * 24 * 3600);  // marked as new
  home.game(20);
  home.game(7);
  home.game(30);

  home.tab(2, "分类");
  // The category of all games is left out, as the first tab has a tile for it.
  for (const CategoryName& category : categories())
    if (category.id != ALL)
      home.tile(home.next(390), "home/category-" + std::to_string(category.id), CATEGORY,
                parameter("category", category.id));

  home.tab(3, "新游");
  for (const Game& game : games())
    if (game.isNew) home.game(game.id);

  home.tab(5, "商城");
  home.service("shop", SHOP);
  // When both membership tiles are left out, the others close up, because next pairs whatever
  // follows. That works since all tiles of this tab are equally wide.
  const bool sellsMemberships = !state.part<Installation>().isOf("tibrexo");
  if (sellsMemberships) home.service("vip", MEMBERSHIP);
  home.service("recharge", RECHARGE);
  if (sellsMemberships) home.service("privileges", PRIVILEGES);
  home.service("pack", PACK, parameter("pack_id", 1));
  home.service("save-market", SAVE_MARKET, parameter("game_id", 1));
  home.service("ninja-store", NINJA_STORE);
  home.service("coupons", COUPONS);
  home.service("point-cards", POINT_CARDS);
  home.service("pay-history", PAY_HISTORY);

  home.tab(6, "社区");
  home.service("rooms", ROOMS);
  home.service("watch", WATCH);
  home.service("arena", ARENA);
  home.service("arena-videos", ARENA_VIDEOS, parameter("game_id", 10));
  home.service("video-centre", VIDEO_CENTRE);
  home.service("my-videos", MY_VIDEOS);
  home.service("friends", FRIENDS, parameter("social_type", 1));
  home.service("chat", CHAT);
  home.service("profile", PROFILE);
  home.service("achievements", ACHIEVEMENTS);

  // Tabs stand in the order of these calls, not of their ids, so the one with id 4 comes last.
  home.tab(4, "服务");
  home.service("tasks", TASKS);
  home.service("messages", MESSAGES);
  home.service("speed", SPEED_TEST);
  home.service("invitations", INVITATIONS);
  home.service("video", VIDEO_ADVERT, parameter("advert_type", 1));
  home.service("help", HELP);
  home.service("settings", SETTINGS);
  home.service("gamepads", GAMEPADS);
  home.service("layouts", LAYOUTS);
  home.service("gamepad-guide", GAMEPAD_GUIDE);
  home.service("safety", SAFETY);
  home.service("devices", DEVICES);
  home.service("feedback", FEEDBACK);
  home.service("faq", FAQ);
  home.service("update", UPDATE);
  home.service("about", ABOUT);
  home.service("agreement", AGREEMENT);
  home.service("offer-wall", OFFER_WALL);
  // The raw string ends just after the quote that opens the address, and the last piece closes it.
  // The address goes in unescaped, so it must not contain quotes or backslashes.
  home.service("helper-app", APP_DOWNLOAD, R"({"desc":"Norva 手柄助手","url":")" + servePackage(state) + "\"}");
  home.service("news", WEB_PAGE, "{\"url\":\"" + state.url + "/news\"}");
  // The id must be that of a tab made above; 1 is also the one selected at the start.
  home.service("back", TO_TAB, parameter("banner_tab_id", 1));

  home.page.set_default_select_id(1);
  reply.set_content(home.page);
}

void showRedDots(const Query&, State& state, ptc::get_reddot_list::response& reply) {
  ptc::get_reddot_list::response::red_dot_list dots;
  for (const Game& game : games())
    if (game.isNew) dots.get_type1().emplace_back().set_game_id(game.id);
  // Region ids count from 1 and the list from 0, so id 1 is the site at index 0. The signed size
  // matches the signed counter.
  for (int id = 1; id <= std::ssize(regionSites()); ++id)
    if (regionSites()[id - 1].kind == RegionSite::kNew) dots.get_type2().emplace_back().set_id(id);
  dots.set_type5(waitingRewards(state));
  dots.set_type6(countUnreadMessages(state));
  dots.set_type7(0);
  dots.set_type8(1);
  dots.set_type9(0);
  reply.set_red_dot_list(dots);
}

}  // namespace

void addHomeActions(Actions& actions) {
  actions.add("Banner/index", replying(showHome));
  actions.add("Banner/get_reddot_list", replying(showRedDots));
  actions.acknowledge({"Banner/banner_click"});
}

}  // namespace demo
