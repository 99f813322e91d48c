/*
 * Pins down how JSON text is parsed and how single values become integers, doubles and strings.
 * Well-formed values go through a table of expected conversions, broken surrogates are checked for
 * what replaces them, and malformed or oversized text is fed to the parser. Whatever the parser
 * accepts there is also written and converted.
 */
#include "protocol/Json.h"

#include <gmock/gmock.h>
#include <json/json.h>

#include <cmath>

using namespace testing;

namespace {
// The brackets make the text an array element, so a bare value such as 5 can be tested without
// depending on what parseJson accepts as a root. A failed parse is reported with its text, but the
// test goes on.
Json::Value json(const std::string& text) {
  Json::Value array;
  EXPECT_TRUE(ptc::parseJson('[' + text + ']', array)) << text;
  return array[0];
}
}  // namespace

TEST(Json, FieldsTakeWhatTheServiceGives) {
  const auto none = std::nullopt;
  // An empty optional means the value has no such reading. A JSON number becomes an integer only
  // if it is whole and fits 64 bits: -7.0 gives -7, while 1.5 and INT64_MAX + 1 give none. A
  // string is read from its start as far as it goes and clamped to 32 bits, so "99999999999" gives
  // 2147483647, and "+3.5e1x" gives 3 as an integer but 35 as a double. Objects come back as
  // compact text with sorted keys.
  const struct {
    const char* value;
    std::optional<int64_t> asInt;
    std::optional<double> asDouble;
    const char* asString;
  } cases[] = {
      {"5", 5, 5.0, "5"},
      {"-7.0", -7, -7.0, "-7.0"},
      {"1.5", none, 1.5, "1.5"},
      {"9.9", none, 9.9, "9.9"},
      {"4294967297", 4294967297, 4294967297.0, "4294967297"},
      {"9223372036854775807", INT64_MAX, 9223372036854775807.0, "9223372036854775807"},
      {"9223372036854775808", none, 9223372036854775808.0, "9223372036854775808"},
      {"true", 1, none, "true"},
      {"false", 0, none, "false"},
      {"null", none, none, "null"},
      {R"(" \n-12px")", -12, -12.0, " \n-12px"},
      {R"("+3.5e1x")", 3, 35.0, "+3.5e1x"},
      {R"("-.5")", 0, -0.5, "-.5"},
      {R"("99999999999")", 2147483647, 99999999999.0, "99999999999"},
      {R"("-99999999999999999999")", -2147483648LL, -1e20, "-99999999999999999999"},
      {R"("abc")", 0, 0.0, "abc"},
      {R"("inf")", 0, 0.0, "inf"},
      {R"("0x10")", 0, 0.0, "0x10"},
      {R"("")", 0, 0.0, ""},
      {R"({"b":[1, "x"], "a":{}})", none, none, R"({"a":{},"b":[1,"x"]})"},
      {"[]", none, none, "[]"},
  };
  for (const auto& [value, asInt, asDouble, asString] : cases) {
    EXPECT_EQ(ptc::WEBPROTOCOL_JSON_TO_INT64(json(value), "key"), asInt) << value;
    EXPECT_EQ(ptc::WEBPROTOCOL_JSON_TO_DOUBLE(json(value), "key"), asDouble) << value;
    EXPECT_EQ(ptc::WEBPROTOCOL_JSON_TO_STRING(json(value)), asString) << value;
  }
}

TEST(Json, HalfACharacterSpoilsNothingElse) {
  const std::string half = "\uFFFD", whole = "\U0001F600";
  EXPECT_EQ(json(R"({"nickname":"云\ud83d","id":7})")["nickname"], "云" + half);
  // The first two escapes form one pair and give a whole character; the third has no partner and
  // becomes U+FFFD. The double backslash is an escaped backslash, so the ud83d after it must stay
  // plain text.
  EXPECT_EQ(json(R"("\uD83D\uDE00\uD83D-\\ud83d")"), whole + half + R"(-\ud83d)");
}

// The hard cases of the public collections of JSON test material: what must be refused, and what may be read or not
// but never crash.
TEST(Json, SurvivesHostileText) {
  // An empty close leaves the nesting unclosed.
  const auto nested = [](size_t depth, const char* open, const char* close) {
    std::string text;
    for (size_t i = 0; i < depth; ++i) text += open;
    for (size_t i = 0; i < depth; ++i) text += close;
    return text;
  };
  // Some entries are well-formed and refused for their size alone: 100,000 balanced levels, and {}
  // behind 40 MiB of spaces. The zero byte needs the counted constructor, because a "\0" literal
  // would give an empty string.
  const std::string refused[] = {"",
                                 " ",
                                 "[",
                                 "{\"a\"",
                                 "{\"a\":",
                                 "{\"a\":1",
                                 "[1,",
                                 "\"abc",
                                 "\"\\",
                                 "\"\\u12",
                                 "tru",
                                 "nul",
                                 "[1 2]",
                                 "{1:2}",
                                 "{\"a\":1,,}",
                                 "[\"\\x\"]",
                                 "/*",
                                 "/",
                                 "\xff",
                                 std::string(1, '\0'),
                                 nested(100'000, "[", ""),
                                 nested(100'000, "[", "]"),
                                 nested(100'000, "{\"a\":", "}"),
                                 std::string(40 << 20, ' ') + "{}"};
  for (const std::string& text : refused) {
    Json::Value value;
    // Cut to 20 characters, since some of these texts run to megabytes.
    EXPECT_FALSE(ptc::parseJson(text, value)) << text.substr(0, 20);
  }
  const std::string tolerated[] = {"-",
                                   "[\"\\uD800\\u0041\"]",
                                   "[1e400]",
                                   "[-1e99999]",
                                   "[1e-400]",
                                   "[" + std::string(10'000, '9') + "]",
                                   "[\"\\uDC00\"]",
                                   "[\"\\u0000\"]",
                                   "[\"\xed\xa0\x80\"]",
                                   "[\"\xc0\x80\"]",
                                   "[\"\xff\"]",
                                   nested(500, "[", "]"),
                                   "{\"a\":1,\"a\":2}",
                                   "{} x",
                                   "/* c */ {}",
                                   "\xef\xbb\xbf{}"};
  for (const std::string& text : tolerated) {
    Json::Value value;
    // Either outcome is allowed here. An accepted value must also survive the writer and the three
    // conversions, whose results are ignored because only getting through matters.
    if (!ptc::parseJson(text, value)) continue;
    ptc::writeJson(value);
    for (const Json::Value& element : value) {
      ptc::WEBPROTOCOL_JSON_TO_INT64(element, "key");
      ptc::WEBPROTOCOL_JSON_TO_DOUBLE(element, "key");
      ptc::WEBPROTOCOL_JSON_TO_STRING(element);
    }
  }
}
