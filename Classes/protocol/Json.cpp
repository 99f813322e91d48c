/*
 * Parses and writes JSON text and converts single JSON values to the types that record fields
 * hold. parseJson() tries a text as it came and mends it only after a refusal. The converters
 * accept several JSON types for one target; the two for numbers log the key and return nothing
 * when a value doesn't fit.
 */
#include "protocol/Json.h"

#include <glog/logging.h>
#include <json/json.h>

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <limits>
#include <memory>

namespace ptc {

namespace {
constexpr size_t longestText = 32 << 20;  // ten times the largest catalogue; a parsed value takes a multiple

const Json::CharReaderBuilder& readerSettings() {
  // Built at the first call and never freed, so it stays usable while other static objects are
  // destroyed at exit.
  static const auto* settings = [] {
    auto* builder = new Json::CharReaderBuilder;
    (*builder)["collectComments"] = false;
    return builder;
  }();
  return *settings;
}

const Json::StreamWriterBuilder& writerSettings() {
  static const auto* settings = [] {
    auto* builder = new Json::StreamWriterBuilder;
    (*builder)["indentation"] = "";
    (*builder)["commentStyle"] = "None";
    (*builder)["precision"] = std::numeric_limits<double>::digits10;  // 9.9 stays 9.9
    return builder;
  }();
  return *settings;
}

/// The UTF-16 unit that is escaped there, or 0.
unsigned unitAt(const std::string& text, size_t at) {
  unsigned unit = 0;
  if (at + 6 <= text.size() && text.compare(at, 2, "\\u") == 0)
    std::from_chars(text.data() + at + 2, text.data() + at + 6, unit, 16);
  return unit;
}

/// Other clients cut names in the middle of an emoji, and the parser refuses such a half with all that stands around
/// it. False when there is none.
bool replaceHalfCharacters(std::string& text) {
  // The upper six bits tell the halves apart: 0xD800 to 0xDBFF give 0x36, 0xDC00 to 0xDFFF give
  // 0x37.
  const auto isHalf = [&](size_t at, unsigned half) { return unitAt(text, at) >> 10 == half >> 10; };
  bool found = false;
  // Steps over the backslash and the character it escapes, so that the second backslash of an
  // escaped one is not taken for the start of a unit.
  for (size_t at = 0; (at = text.find('\\', at)) != std::string::npos; at += 2) {
    if (!isHalf(at, 0xD800) || isHalf(at + 6, 0xDC00)) continue;
    // Puts U+FFFD, the replacement character, in place of the four digits. The length stays the
    // same, so the position remains valid.
    text.replace(at + 2, 4, "fffd");
    found = true;
  }
  return found;
}

std::nullopt_t typeError(const char* key, const char* reader) {
  LOG(WARNING) << key << " EXAMPLE_JSON_TO_" << reader << " LOGIC ERROR";
  return std::nullopt;
}
}  // namespace

bool parseJson(const std::string& text, Json::Value& json) {
  if (text.size() > longestText) return false;
  const std::unique_ptr<Json::CharReader> reader(readerSettings().newCharReader());
  const auto read = [&](const std::string& whole) {
    return reader->parse(whole.data(), whole.data() + whole.size(), &json, nullptr);
  };
  try {
    if (read(text)) return true;
    // Copied only after a refusal, which keeps the usual case to one parse. If nothing was
    // replaced, a second try would fail like the first and is left out.
    std::string mended = text;
    return replaceHalfCharacters(mended) && read(mended);
  } catch (const std::exception& fault) {  // nested too deeply
    LOG(WARNING) << "JSON refused: " << fault.what();
    return false;
  }
}

std::string writeJson(const Json::Value& json) {
  return Json::writeString(writerSettings(), json) + '\n';
}

std::optional<int64_t> WEBPROTOCOL_JSON_TO_INT64(const Json::Value& value, const char* key) {
  // A number with a fraction of zero counts as whole: 3.0 is taken as 3, while 3.5 ends in the
  // type error.
  if (value.isInt64()) return value.asInt64();
  if (value.isBool()) return value.asBool();
  if (value.isString()) {
    const std::string text = value.asString();
    // Texts are limited to 32 bits, plain numbers are not: "5000000000" becomes 2147483647, but
    // 5000000000 stays as it is. "12abc" gives 12, and "abc" gives 0.
    return std::clamp<int64_t>(std::strtoll(text.c_str(), nullptr, 10), std::numeric_limits<int32_t>::min(),
                               std::numeric_limits<int32_t>::max());
  }
  return typeError(key, "INT64");
}

std::optional<double> WEBPROTOCOL_JSON_TO_DOUBLE(const Json::Value& value, const char* key) {
  if (value.isNumeric()) return value.asDouble();
  if (!value.isString()) return typeError(key, "DOUBLE");

  // Unlike strtod: no locale, no "inf", no "0x".
  const std::string text = value.asString();
  // For a text of blanks this is its size, where a std::string may still be read and yields the
  // terminating zero.
  size_t start = std::min(text.find_first_not_of(" \t\n\v\f\r"), text.size());
  const bool negative = text[start] == '-';
  if (negative || text[start] == '+') ++start;
  double number = 0;
  // from_chars would itself accept "inf" or another minus, so a digit or a point is required
  // first. " -1.5kg" gives -1.5, "--5" gives zero.
  if (text[start] == '.' || (text[start] >= '0' && text[start] <= '9'))
    std::from_chars(text.data() + start, text.data() + text.size(), number);
  return negative ? -number : number;
}

std::string WEBPROTOCOL_JSON_TO_STRING(const Json::Value& value) {
  if (value.isString()) return value.asString();
  return Json::writeString(writerSettings(), value);
}

}  // namespace ptc
