#pragma once

// How serials, the slots of a game's saves, and the saves in them are read.

#include "protocol/WebProtocol1.h"

using Serial = ptc::gameserial;
using Save = ptc::saveinfo;

/// The one that was made the default last; the first of equals. -1 for an empty list.
int defaultSerialIndex(const std::vector<Serial>& serials);
/// Those that are sold come first.
std::vector<Serial> inMarketOrder(std::vector<Serial> serials);
/// The default one comes first.
std::vector<Serial> inManagerOrder(std::vector<Serial> serials);
/// Where the save can be copied to.
std::vector<Serial> copyTargets(std::vector<Serial> serials, const Save& save);
/// Whether the serial of this id has one now that it didn't have before.
bool hasNewSave(int serial, const std::vector<Serial>& before, const std::vector<Serial>& now);

/// Seconds of trial that are worth a start.
constexpr int shortestTrial = 300;
enum class SerialAction { tryOut, buy, setDefault, manage, give };
/// From left to right.
std::vector<SerialAction> marketActions(const Serial& serial);
std::string plainSerialText(std::string markup);
/// What is bought for the serial.
ptc::chargepoint_entity offerOf(const Serial& serial);

inline bool isEmptySlot(const Save& save) {
  return save.get_id() <= 0;
}
inline bool isUploading(const Save& save) {
  return save.get_upload_time() <= 0;
}
inline bool hasFailedUpload(const Save& save) {
  return save.get_save_type() == 11;
}
std::string sizeText(const Save& save);
std::string uploadDateText(const Save& save, int64_t now);
/// Empty for none.
std::string badgeOf(const Save& save);
