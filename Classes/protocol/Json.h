#pragma once

#include <json/forwards.h>

#include <cstdint>
#include <optional>
#include <string>

namespace ptc {

/// Comments are allowed. False for broken text, and for nesting and sizes that no peer sends in earnest.
bool parseJson(const std::string& text, Json::Value& json);
/// One line without blanks, ended by a line feed.
std::string writeJson(const Json::Value& json);

// What a field takes from the value that a reply gives it: the service is free with its types.

/// Whole numbers, true and false, and the number at the start of a text. Nothing else: the key stands in the
/// log.
std::optional<int64_t> WEBPROTOCOL_JSON_TO_INT64(const Json::Value& value, const char* key);
/// Numbers, and the number at the start of a text.
std::optional<double> WEBPROTOCOL_JSON_TO_DOUBLE(const Json::Value& value, const char* key);
/// A text as it is, everything else as its JSON text.
std::string WEBPROTOCOL_JSON_TO_STRING(const Json::Value& value);

}  // namespace ptc
