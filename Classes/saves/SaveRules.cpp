/*
 * Pure functions that order serials, decide what can be done with them and turn a save's fields
 * into text or a picture name. Lists are taken by value, so sorting or filtering leaves the
 * caller's own untouched.
 */
#include "saves/SaveRules.h"

#include <algorithm>
#include <set>

#include "core/text/Dates.h"
#include "core/text/Markup.h"
#include "core/text/NorvaLanguage.h"

// Default times of 0, 7 and 7 give index 1.
int defaultSerialIndex(const std::vector<Serial>& serials) {
  if (serials.empty()) return -1;
  return std::ranges::max_element(serials, {}, &Serial::get_default_time) - serials.begin();
}

std::vector<Serial> inMarketOrder(std::vector<Serial> serials) {
  // Stable, so serials with the same flag keep the order in which they came.
  std::ranges::stable_sort(serials, std::greater(), &Serial::get_is_sale);
  return serials;
}

std::vector<Serial> inManagerOrder(std::vector<Serial> serials) {
  // Puts in front the same serial that defaultSerialIndex() would pick, since equals keep their
  // order.
  std::ranges::stable_sort(serials, std::greater(), &Serial::get_default_time);
  return serials;
}

std::vector<Serial> copyTargets(std::vector<Serial> serials, const Save& save) {
  // Leaves out the save's own serial and those that aren't both bought and on sale.
  std::erase_if(serials, [&](const Serial& serial) {
    return serial.get_id() == save.get_serial_id() || serial.get_is_buy() != 1 || serial.get_is_sale() != 1;
  });
  return serials;
}

static std::set<int> saveIds(const std::vector<Serial>& serials, int serialId) {
  std::set<int> ids;
  for (const Serial& serial : serials)
    if (serial.get_id() == serialId)
      for (const Save& save : serial.get_gamesaveinfo()) ids.insert(save.get_id());
  return ids;
}

// Ids 1 and 2 before, 2 and 3 now: 3 is new, so true. With only 2 left it is false, as a deletion
// adds nothing. The sets supply the sorted order that includes() needs.
bool hasNewSave(int serial, const std::vector<Serial>& before, const std::vector<Serial>& now) {
  return !std::ranges::includes(saveIds(before, serial), saveIds(now, serial));
}

std::vector<SerialAction> marketActions(const Serial& serial) {
  using enum SerialAction;
  std::vector<SerialAction> actions;
  // A serial that isn't sold counts as the user's own, even if not marked as bought.
  if (serial.get_is_buy() == 1 || serial.get_is_sale() == 0) {
    if (serial.get_is_default() != 1) actions.push_back(setDefault);
    actions.push_back(manage);
  } else {
    // 299 seconds left offer only the purchase, 300 offer the trial before it.
    if (serial.get_left_trial_time() >= shortestTrial) actions.push_back(tryOut);
    actions.push_back(buy);
  }
  if (serial.get_is_sale() == 1) actions.push_back(give);
  return actions;
}

std::string plainSerialText(std::string markup) {
  return withoutMarkup(std::move(markup), "");
}

ptc::chargepoint_entity offerOf(const Serial& serial) {
  ptc::chargepoint_entity offer = serial.get_chargepoint();
  // The serial's own id takes precedence over the one inside its offer, unless it isn't positive.
  if (serial.get_chargepoint_id() > 0) offer.set_chargepoint_id(serial.get_chargepoint_id());
  return offer;
}

std::string sizeText(const Save& save) {
  // Both divisions round down: 500 bytes give 0KB, 1048575 give 1023KB and 1048576 give 1MB.
  const long long kilobytes = save.get_compressed_size() / 1024;
  return kilobytes > 1023 ? sf("%lldMB", kilobytes >> 10) : sf("%lldKB", kilobytes);
}

std::string uploadDateText(const Save& save, int64_t now) {
  // 186 days are 16070400 seconds. A save of exactly that age still shows its time of day.
  constexpr int64_t halfAYear = 186 * 24 * 3600;
  const int64_t time = save.get_upload_time();
  return now - time > halfAYear ? LongTime2YMD(time) : LongTime2MDHM(time);
}

// One badge at most: the copy's goes before the initial save's, and that before the automatic
// backup's.
std::string badgeOf(const Save& save) {
  if (save.get_compatible() == 1) return "save_item_copy_icon.png";
  if (save.get_is_init() == 1) return "save_item_initial_icon.png";
  return save.get_isautobkup() == 1 ? "temp_autobackup_icon.png" : "";
}
