/*
 * Packs texts into frames, cuts received bytes back into texts and reads a text as the message
 * that its "Type" names. HelperFrames keeps the unfinished end between calls, so each connection
 * needs its own.
 */
#include "input/phone/HelperProtocol.h"

#include <json/json.h>

#include "protocol/Json.h"

std::string helperFrame(const std::string& text) {
  if (text.size() > 0xffff) return "";
  // A text of 300 bytes gets the prefix 1, 44.
  return std::string{static_cast<char>(text.size() >> 8), static_cast<char>(text.size())} + text;
}

std::vector<std::string> HelperFrames::parse(std::string_view bytes) {
  std::vector<std::string> texts;
  if (broken_) return texts;
  pending_ += bytes;
  std::string_view rest = pending_;
  while (rest.size() >= 2) {
    const size_t length = size_t{static_cast<uint8_t>(rest[0])} << 8 | static_cast<uint8_t>(rest[1]);
    // Judged before the body is there, so pending_ doesn't grow for a frame that won't be taken.
    broken_ = length > longest;
    if (broken_ || rest.size() < 2 + length) break;
    const std::string_view text = rest.substr(2, length);
    // An empty frame gives no text, and a zero byte ends a text early.
    if (length > 0) texts.emplace_back(text.substr(0, text.find('\0')));
    rest.remove_prefix(2 + length);
  }
  pending_.erase(0, pending_.size() - rest.size());
  return texts;
}

template <class Record>
static HelperMessage read(const std::string& text) {
  Record record;
  return record.from_json(text) ? HelperMessage(record) : HelperMessage();
}

HelperMessage readHelperMessage(const std::string& text) {
  Json::Value json;
  if (!ptc::parseJson(text, json) || !json.isObject()) return {};
  const Json::Value& type = json["Type"];
  if (type == "LoginRequest") return read<ptc::helper_login>(text);
  if (type == "Joystick") return read<ptc::helper_gamecontrollerstate>(text);
  if (type == "SwapPosition") return read<ptc::helper_swappos>(text);
  if (type == "RequestJoystickStatus") return ptc::helper_requestgamecontrollerstate();
  return {};
}
