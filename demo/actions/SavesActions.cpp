/*
 * Answers the requests about serials and their saves from one Shelf kept in the state. A game's
 * part of the shelf is filled the first time shelfWith is asked for it, so serials are looked up
 * through shelfWith, findSerial or serialsOf rather than straight in the map. Saves added later go
 * to the front of a serial's list, and showLastSave and keepSave read the front as the latest.
 * Sold serials are tied to the shop by their offer numbers, which findSoldSerial turns back into
 * serials.
 */
#include "demo/Actions.h"
#include "demo/world/Catalogue.h"
#include "demo/world/Saves.h"
#include "demo/world/Shop.h"

// Every game has two free serials, the first with saves once the game was played, and two that are sold.

namespace demo {

namespace {

using Serial = ptc::gameserial;
using Save = ptc::saveinfo;

// A sold serial's offer is kFirstOffer plus its id: the third kind of game 1 is serial 13 and
// offer 10013.
constexpr int kFirstOffer = 10000, kSavesChanged = 2;

struct Kind {
  const char *name, *summary;
  int gold;
};
// A kind's place here gives the last digit of its serials' ids, so reordering would move saves and
// offers to other kinds, and a tenth entry would run into the next game's ids.
constexpr Kind kKinds[] = {{"原版游戏", "从头开始，按自己的节奏冒险。", 0},
                           {"第二周目", "另一组存档，和家人互不打扰。", 0},
                           {"全装备开局", "一开始就拥有全部武器和护甲，只管享受故事。", 300},
                           {"无尽模式", "敌人一波强过一波，看你能坚持多久。", 500}};

/// A serial's id is its game's times ten, plus its kind from 1.
struct Shelf {
  std::map<int, Serial> serials;
  std::map<int, std::vector<Save>> backups;  ///< by serial
  // The last id handed out, shared by saves and backups of all serials, so that an id alone finds
  // a save.
  int lastSave = 0;
};

// Play time and size shrink with age: 28 hours ago gives 64800 seconds, and from 94 hours on the
// floor of 5400 holds. The size has no floor and would fall below zero after 114 hours, so
// hoursAgo has to stay under that.
Save newSave(Shelf& shelf, int serial, int hoursAgo) {
  Save save;
  save.set_id(++shelf.lastSave);
  save.set_serial_id(serial);
  save.set_upload_time(std::time(nullptr) - hoursAgo * 3600);
  save.set_create_time(save.get_upload_time() - 5400);
  save.set_total_play_time(std::max(5400, 90000 - hoursAgo * 900));
  save.set_compressed_size(2400000 - hoursAgo * 21000);
  return save;
}

// Creates the serials of a known game once. A later call finds the first one and returns at once,
// which keeps purchases and saves intact; an unknown game adds nothing. The shelf can be filled
// although the state is const, since part gives a mutable reference.
Shelf& shelfWith(int game, const State& state) {
  Shelf& shelf = state.part<Shelf>();
  if (!findGame(game) || shelf.serials.contains(game * 10 + 1)) return shelf;
  int id = game * 10;
  for (const Kind& kind : kKinds) {
    Serial& serial = shelf.serials[++id];
    serial.set_id(id);
    serial.set_game_id(game);
    serial.set_name_for_user(kind.name);
    serial.set_short_name(kind.name);
    serial.set_short_desc("《" + std::string(findGame(game)->name) + "》" + kind.summary);
    serial.set_content(std::string("<p>") + kind.summary + "</p><p>它有自己的一组存档，随时可以切换。</p>");
    serial.set_cp_img(state.picture("saves/" + std::to_string(id % 10)));
    serial.set_is_sale(kind.gold > 0);
    if (kind.gold == 0) continue;
    serial.set_chargepoint_id(kFirstOffer + id);
    serial.set_chargepoint(offerOf(kFirstOffer + id, kind.name, kind.gold));
    serial.set_left_trial_time(900);
    serial.set_is_reddot(id % 10 == 4);
  }
  Serial& first = shelf.serials[game * 10 + 1];
  // Gives the first serial the highest time, so chosenOf falls back on it until makeDefault picks
  // another.
  first.set_default_time(1);
  // A fresh State tells which games count as played at the outset; the current state would also
  // hand sample saves to games first played later.
  if (!std::ranges::count(State().played, game)) return shelf;  // what is played from now on leaves its own
  for (const int hoursAgo : {3, 28, 80}) first.get_gamesaveinfo().push_back(newSave(shelf, first.get_id(), hoursAgo));
  first.get_gamesaveinfo()[1].set_desc("决战之前");
  for (const int hoursAgo : {4, 5})
    shelf.backups[first.get_id()].emplace_back(newSave(shelf, first.get_id(), hoursAgo)).set_isautobkup(1);
  return shelf;
}

// Dividing by ten gives the game, so asking for serial 23 fills the shelf of game 2 first. The
// check with contains keeps an unknown id such as 25 from being created by the index operator.
Serial* findSerial(int id, const State& state) {
  auto& serials = shelfWith(id / 10, state).serials;
  return serials.contains(id) ? &serials[id] : nullptr;
}

// Returns copies, so changes to them do not reach the shelf. The filter is needed because the
// shelf also holds the other games opened so far.
std::vector<Serial> serialsOf(int game, const State& state) {
  std::vector<Serial> serials;
  for (const auto& [id, serial] : shelfWith(game, state).serials)
    if (id / 10 == game) serials.push_back(serial);
  return serials;
}

/// The one that is asked for, or else the game's usual one.
std::vector<Serial>::const_iterator chosenOf(const std::vector<Serial>& serials, int id) {
  // The iterator points into the caller's list, which must outlive it. If no id matches, the
  // largest default time wins, the first among equals; an empty list gives its end.
  const auto named = std::ranges::find(serials, id, &Serial::get_id);
  return named != serials.end() ? named : std::ranges::max_element(serials, {}, &Serial::get_default_time);
}

// Free serials are turned down although their numbers fit the range, for instance 10011. The
// purchase keeps the id and looks the serial up again in the state it is given.
std::optional<Goods> findSoldSerial(int offer, const State& state) {
  const Serial* serial = serialOfOffer(offer, state);
  if (!serial || serial->get_is_sale() != 1) return {};
  return Goods{serial->get_chargepoint(),
               [id = serial->get_id()](State& state) { findSerial(id, state)->set_is_buy(1); },
               serial->get_is_buy() == 1};
}

// --- Serials

void listSerials(const Query& query, State& state, ptc::get_my_serial_list::response& reply) {
  reply.get_serialssave() = serialsOf(query.number("gameid"), state);
}

void showLastSave(const Query& query, State& state, ptc::get_last_save::response& reply) {
  const std::vector<Serial> serials = serialsOf(query.number("gameid"), state);
  const auto serial = chosenOf(serials, query.number("serial_id"));
  if (serial == serials.end() || serial->get_gamesaveinfo().empty()) return;
  ptc::get_last_save::response::serial last;
  last.set_id(serial->get_id());
  last.set_save(serial->get_gamesaveinfo().front());
  reply.set_serial(last);
}

void makeDefault(const Query& query, State& state) {
  const int id = query.number("serialid");
  if (!findSerial(id, state)) return;
  // With the others at 0, the chosen one has the largest time, which is what chosenOf looks for.
  for (auto& [other, serial] : state.part<Shelf>().serials)
    if (other / 10 == id / 10) serial.set_default_time(other == id ? std::time(nullptr) : 0);
}

void removeRedDot(const Query& query, State& state) {
  if (Serial* serial = findSerial(query.number("chargepoint_id") - kFirstOffer, state)) serial->set_is_reddot(0);
}

// Empties the serial's own saves; its backups lie in another map and stay.
void format(const Query& query, State& state) {
  if (Serial* serial = findSerial(query.number("serialid"), state)) serial->get_gamesaveinfo().clear();
}

void listBackups(const Query& query, State& state, ptc::getTempSaveList::response& reply) {
  const Serial* serial = findSerial(query.number("serialid"), state);
  if (!serial) return refuse(reply, 1, "没有这组存档");
  ptc::getTempSaveList::response::TempSave backups;
  backups.set_serial_info(*serial);
  backups.get_tmp_save_serial() = state.part<Shelf>().backups[serial->get_id()];
  reply.set_tmp_serials(backups);
}

// --- Saves

/// Calls the function with the list that holds the save, be it a backup, and its place there.
template <class Function>
void withSave(int id, State& state, Function function) {
  // Searches the games opened so far, and an unknown id does nothing. Returning right after the
  // call matters: the function may erase from or insert into the list, which invalidates the
  // iterator.
  Shelf& shelf = state.part<Shelf>();
  for (auto& [serialId, serial] : shelf.serials)
    for (std::vector<Save>* saves : {&serial.get_gamesaveinfo(), &shelf.backups[serialId]})
      if (const auto save = std::ranges::find(*saves, id, &Save::get_id); save != saves->end())
        return function(*saves, save);
}

void erase(const Query& query, State& state) {
  withSave(query.number("saveid"), state, [](auto& saves, auto save) { saves.erase(save); });
}

void remark(const Query& query, State& state, ptc::SetSaveRemark::response& reply) {
  withSave(query.number("saveid"), state, [&](auto&, auto save) { save->set_desc(query.text("desc")); });
  reply.set_msg("备注已保存");
}

/// `target` -1 for the save's own serial.
void copy(int id, int target, State& state) {
  withSave(id, state, [&](auto&, auto original) {
    // Taken by value, because inserting into the same list may move its elements. The original
    // stays where it is, so the copy needs a new id to be found on its own.
    Save save = *original;
    Serial* serial = findSerial(target < 0 ? save.get_serial_id() : target, state);
    if (!serial) return;
    save.set_id(++state.part<Shelf>().lastSave);
    save.set_serial_id(serial->get_id());
    save.set_compatible(target >= 0);
    serial->get_gamesaveinfo().insert(serial->get_gamesaveinfo().begin(), save);
    state.push(kSavesChanged, "{}");
  });
}

}  // namespace

// Offers 10001 to 19999 belong to serials; frames and skins number theirs from above 21000.
const Serial* serialOfOffer(int offer, const State& state) {
  return offer > kFirstOffer && offer < 2 * kFirstOffer ? findSerial(offer - kFirstOffer, state) : nullptr;
}

// No serial has the id -1, so the default time decides. The game must be a known one, so that
// there is a serial to name.
std::string usualSerial(int game, const State& state) {
  const std::vector<Serial> serials = serialsOf(game, state);
  return chosenOf(serials, -1)->get_name_for_user();
}

// An unknown serial falls back to the game's usual one. Play time builds on the front save, so 600
// seconds after one with 87300 give 87900; it has to be read before the new save takes its place.
void keepSave(int game, int serial, int secondsPlayed, State& state) {
  const std::vector<Serial> serials = serialsOf(game, state);
  const auto chosen = chosenOf(serials, serial);
  if (chosen == serials.end()) return;
  auto& saves = findSerial(chosen->get_id(), state)->get_gamesaveinfo();
  Save save = newSave(state.part<Shelf>(), chosen->get_id(), 0);
  save.set_create_time(save.get_upload_time() - secondsPlayed);
  save.set_total_play_time(secondsPlayed + (saves.empty() ? 0 : saves.front().get_total_play_time()));
  saves.insert(saves.begin(), save);
  state.push(kSavesChanged, "{}");
}

void addSavesActions(Actions& actions) {
  addSeller(findSoldSerial);
  actions.add("GameSave/my_serial_list", replying(listSerials));
  actions.add("GameSave/last_save", replying(showLastSave));
  actions.add("GameSave/tmp_serial_list", replying(listBackups));
  actions.add("GameSave/serial_def", doing(makeDefault));
  actions.add("GameSave/move_reddot", doing(removeRedDot));
  actions.add("GameSave/save_del_by_serial", doing(format));
  actions.add("GameSave/save_del", doing(erase));
  // Backups share the numbering of saves, so the same function deletes either.
  actions.add("GameSave/del_tmp_save", doing(erase));
  actions.add("GameSave/set_save_desc", replying(remark));
  actions.add("GameSave/copy_game_save", doing([](const Query& query, State& state) {
                copy(query.number("from_saveid"), query.number("to_serialid"), state);
              }));
  actions.add("GameSave/move_tmp_save_to_serial",
              doing([](const Query& query, State& state) { copy(query.number("saveid"), -1, state); }));
  actions.acknowledge({"GameSave/recovery_tmp_to_save"});  // no upload of the demo fails
}

}  // namespace demo
