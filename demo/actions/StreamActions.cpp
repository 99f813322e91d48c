/*
 * Supplies a running game session with its item menu, the menu's tips and chat phrases, and the
 * till that charges for play. describeSession puts the items into the session's record, openTill
 * builds the callbacks that take payment and keep results, and sellItem lets an item be bought for
 * money. All three work from the one table kItems. The last item bought and the flag set by
 * keepItemHabit stay in ItemHabits, a part of State, which the callbacks reach through
 * WebService::withState.
 */
#include <algorithm>

#include "demo/Actions.h"
#include "demo/WebService.h"
#include "demo/world/Saves.h"
#include "demo/world/Sessions.h"
#include "demo/world/Shop.h"
#include "demo/world/Videos.h"
#include "protocol/WebProtocol4.h"

namespace demo {

namespace {

struct Item {
  int id;  // the game server tells what it does by the remainder of a third
  // Counts from 1 into kCategories. describeSession subtracts 1 to find the menu entry, so a value
  // outside 1 to 3 would index past the menu.
  int category;
  const char* name;
  int gold, listPrice;
};
constexpr const char* kCategories[] = {"防护", "火力", "首领战专用"};
constexpr Item kItems[] = {
    {3, 1, "能量护甲", 20, 30}, {5, 1, "星尘磁铁", 10, 10}, {4, 2, "三连散射", 30, 30}, {7, 3, "破甲齐射", 60, 80}};
// An offer's id is this base plus the item's id: item 7 is sold as 41007, and sellItem subtracts
// the base again.
constexpr int kFirstItemGoods = 41000, kCoinGold = 1;

struct ItemHabits {
  // Stays -1 until payItem has taken the price of an item.
  int last = -1;
  bool unasked = false;
};

const Item* findItem(int id) {
  const auto item = std::ranges::find(kItems, id, &Item::id);
  return item == std::end(kItems) ? nullptr : item;
}

ptc::chargepoint_entity offerOf(const Item& item) {
  // The qualifier is needed: inside the unnamed namespace this overload hides the three-argument
  // offerOf of demo from unqualified lookup.
  ptc::chargepoint_entity offer = demo::offerOf(kFirstItemGoods + item.id, item.name, item.gold);
  offer.set_origin_gold(item.listPrice);
  return offer;
}

/// Paid with money, an item becomes the gold that its use takes.
std::optional<Goods> sellItem(int id, const State&) {
  const Item* item = findItem(id - kFirstItemGoods);
  if (!item) return {};
  return Goods{offerOf(*item), [item](State& state) { state.gold += item->gold; }};
}

void listTips(const Query&, State&, ptc::game_tips::response& reply) {
  for (const char* tip : {"点屏幕上方的按钮、按 Esc 或长按 START，随时打开菜单",
                          "画面卡顿时，可以在菜单的设置里降低画质", "护盾能挡住陨石，但开着时不能射击"})
    reply.get_tip_data().emplace_back().set_content(tip);
}

void listPhrases(const Query&, State&, ptc::game_room_chat::response& reply) {
  for (const char* phrase : {"大家好！", "跟我来", "打得漂亮！", "等我一下，马上回来", "再来一局？"})
    reply.get_data().emplace_back().set_content(phrase);
}

void keepItemHabit(const Query& query, State& state) {
  state.part<ItemHabits>().unasked = query.number("is_check") == 1;
}

}  // namespace

void describeSession(const Game& game, const State& state, ptc::get_gameinfo::response::game& record) {
  record.set_control_pic(state.picture("controls/keys"));
  record.set_room_pic(state.picture("controls/room"));
  record.set_touchpad_pic(state.picture("controls/touchpad"));
  record.set_share_mode(game.category == BUILDING);

  ptc::get_gameinfo::response::game::cheat_info items;
  items.set_switch(1);
  items.set_cheat_check(state.part<ItemHabits>().unasked);
  items.set_last_cheat_item_id(state.part<ItemHabits>().last);
  for (const char* name : kCategories) {
    auto& category = items.get_menu().emplace_back();
    category.set_name(name);
    // The size after emplace_back serves as the id, so the categories get 1, 2 and 3, the same
    // numbers that Item::category holds.
    category.set_game_cate_id(static_cast<int>(items.get_menu().size()));
  }
  for (const Item& item : kItems) {
    auto& entry = items.get_menu()[item.category - 1].get_items().emplace_back();
    entry.set_id(item.id);
    entry.set_name(item.name);
    entry.set_cp_info(offerOf(item));
  }
  record.set_cheat_info(items);
}

// The callbacks hold the service by reference, so it must outlive the till.
DiriziDara::demo::Till openTill(WebService& web) {
  DiriziDara::demo::Till till;
  till.payCoin = [&web](int) {
    return web.withState([](State& state) { return takePrice(state, "投币", "街机", kCoinGold); });
  };
  till.payItem = [&web](int, int id) {
    return web.withState([&web, item = findItem(id)](State& state) {
      // The null test comes first because takePrice reads the item. If either fails, no charge is
      // recorded and the last item stays as it was.
      if (!item || !takePrice(state, item->name, "游戏道具", item->gold)) return false;
      state.charges.push_back({inGameItem, item->gold, 0, web.count()});
      state.part<ItemHabits>().last = item->id;
      return true;
    });
  };
  // The capture copies the till's earlier trialSeconds before the assignment replaces it; offers
  // without a serial of their own fall back to it.
  till.trialSeconds = [&web, ofGame = till.trialSeconds](int game, int offer) {
    return web.withState([&](State& state) {
      const ptc::gameserial* extension = serialOfOffer(offer, state);
      return extension ? extension->get_left_trial_time() : ofGame(game, offer);
    });
  };
  till.owns = [&web](int game, int offer) {
    return web.withState([=](State& state) {
      const ptc::gameserial* extension = serialOfOffer(offer, state);
      return extension ? extension->get_is_buy() == 1 : state.owns(game) && !state.isExpired(game);
    });
  };
  till.keepVideo = [&web](int game, int) { web.withState([game](State& state) { keepShortVideo(game, state); }); };
  till.notePlayed = [&web](int game) {
    web.withState([game](State& state) {
      // Erasing before inserting keeps the list free of duplicates with the latest game first:
      // after {5, 2, 9}, playing 9 gives {9, 5, 2}. An id that findGame doesn't know is only
      // removed.
      std::erase(state.played, game);
      if (findGame(game)) state.played.insert(state.played.begin(), game);
    });
  };
  till.keepSave = [&web](int game, int serial, int seconds) {
    web.withState([=](State& state) { keepSave(game, serial, seconds, state); });
  };
  return till;
}

void addStreamActions(Actions& actions) {
  actions.add("Tips/get_tip", replying(listTips));
  actions.add("Chatroom/get_chat_content", replying(listPhrases));
  actions.add("video/check_is_cheat", doing(keepItemHabit));
  addSeller(sellItem);
}

}  // namespace demo
