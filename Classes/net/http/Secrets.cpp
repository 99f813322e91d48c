/*
 * Masks secret values in a text before it is logged. maskSecrets() walks over the words of the
 * text, and the character before a word decides which form is tried: a URL parameter, a
 * percent-encoded parameter or a JSON member. Each form yields the range of the value, which is
 * replaced by three asterisks, while the text between such ranges is copied unchanged.
 */
#include "net/http/Secrets.h"

#include <algorithm>
#include <array>
#include <boost/algorithm/string/predicate.hpp>

namespace {
using namespace std::string_view_literals;

constexpr size_t logEntryLength = 30000;  // glog cuts there anyway

constexpr std::array urlParameters = {"logintoken"sv, "password"sv, "first_password"sv, "old_pass"sv, "verify_code"sv,
                                      "answer"sv,     "card"sv,     "card_sec"sv,       "unionid"sv,  "state_code"sv,
                                      "state"sv,      "code"sv,     "sign"sv,           "card_num"sv, "moneycode"sv};
constexpr std::array jsonMembers = {"login_token"sv,
                                    "logintoken"sv,
                                    "LoginToken"sv,
                                    "user_sig"sv,
                                    "appkey"sv,
                                    "appserret"sv,
                                    "appsecret"sv,
                                    "app_key"sv,
                                    "password"sv,
                                    "card_pass"sv,
                                    "roompwd"sv,
                                    "unionid"sv,
                                    "wechat_unionid"sv,
                                    "signed_request_url"sv,
                                    "sign"sv,
                                    "prepayid"sv,
                                    "tokenId"sv,
                                    "rpk"sv,
                                    "pem"sv,
                                    "card_id"sv,
                                    "moneycode"sv};

// The quote and the backslash are among them so that a URL inside a JSON string ends where that
// string does.
constexpr auto valueEnds = "&#\"\\ \t\r\n"sv;

// Whole names are compared, and case counts: that is why "logintoken" and "LoginToken" both stand
// in the JSON list.
bool isOneOf(const auto& names, std::string_view name) {
  return std::ranges::find(names, name) != names.end();
}

bool isNameCharacter(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

size_t backslashesBefore(std::string_view text, size_t position) {
  size_t count = 0;
  while (count < position && text[position - count - 1] == '\\') ++count;
  return count;
}

// Half open. The default is empty and means that there is nothing to mask; an end of npos means
// the rest of the text.
struct Range {
  size_t begin = 0, end = 0;
};

/// The value of the JSON member whose name lies at `name`. JSON text may itself stand in a JSON string: then
/// its quotes follow 1, 3, 7 ... backslashes, and so does the quote that ends the value.
Range jsonValue(std::string_view text, Range name) {
  // The character before the name is its opening quote, which the caller has checked, so the
  // subtraction can't wrap.
  const size_t escapes = backslashesBefore(text, name.begin - 1);
  const std::string quote = std::string(escapes, '\\') + '"';
  if (text.substr(name.end, quote.size()) != quote) return {};
  const auto skipBlanks = [&](size_t at) { return std::min(text.find_first_not_of(" \t\r\n", at), text.size()); };
  const size_t colon = skipBlanks(name.end + quote.size());
  if (text.substr(colon, 1) != ":") return {};

  Range value;
  value.begin = skipBlanks(colon + 1);
  if (text.substr(value.begin, quote.size()) == quote) {
    value.begin += quote.size();
    value.end = text.find('"', value.begin);
    // Without nesting, a quote after 0 or 2 backslashes ends the value and one after 1 is part of
    // it. In a nested string, 1 or 5 end it and 3 don't.
    while (value.end != text.npos &&
           (backslashesBefore(text.substr(value.begin), value.end - value.begin) + 1) % (2 * quote.size()) !=
               quote.size())
      value.end = text.find('"', value.end + 1);
    // The closing quote's own backslashes stay outside the mask. If the text was cut before that
    // quote, the end remains npos and all the rest is masked.
    if (value.end != text.npos) value.end -= escapes;
  } else {
    // A number, an object or an array ends at the first comma or closing bracket outside its own
    // brackets: of "[1,2],3" it takes "[1,2]".
    int depth = 0;
    for (value.end = value.begin; value.end < text.size(); ++value.end) {
      const char c = text[value.end];
      if (depth == 0 && (c == ',' || c == '}' || c == ']')) break;
      depth += (c == '{' || c == '[') - (c == '}' || c == ']');
    }
  }
  return value;
}

/// The value of a parameter in an address that is itself a parameter's value: "%26logintoken%3Dabc", where `word` is
/// "26logintoken". With each further nesting the "%" becomes "%25".
Range encodedValue(std::string_view text, Range word) {
  std::string_view name = text.substr(word.begin, word.end - word.begin);
  std::string percent = "%";
  // For "%2526logintoken%253Dabc" the name becomes "26logintoken" and percent "%25", so the
  // separators looked for are "%2526" and "%253D".
  for (; name.starts_with("25"); name.remove_prefix(2)) percent += "25";
  const auto isAt = [&](size_t at, const std::string& code) {
    return boost::iequals(text.substr(at, code.size()), code);
  };
  const size_t separator = word.begin - 1;
  if (!isAt(separator, percent + "26") && !isAt(separator, percent + "3F")) return {};
  if (!isOneOf(urlParameters, name.substr(2)) || !isAt(word.end, percent + "3D")) return {};

  const size_t begin = word.end + percent.size() + 2;
  // Only an ampersand of the same nesting ends the value; one encoded more deeply belongs to it.
  return {begin, std::min(text.find_first_of(valueEnds, begin), text.find(percent + "26", begin))};
}
}  // namespace

std::string maskSecrets(std::string_view text) {
  text = text.substr(0, logEntryLength);
  std::string masked;
  size_t copied = 0;
  for (size_t at = 0; at < text.size(); ++at) {
    if (!isNameCharacter(text[at])) continue;
    Range name{at, at};
    while (name.end < text.size() && isNameCharacter(text[name.end])) ++name.end;
    at = name.end;
    const auto word = text.substr(name.begin, name.end - name.begin);
    // The start of the text counts as a separator: "password=abc&x=1" becomes "password=***&x=1".
    const char before = name.begin > 0 ? text[name.begin - 1] : '&';

    Range value;
    if ((before == '&' || before == '?') && text.substr(name.end, 1) == "=" && isOneOf(urlParameters, word))
      value = {name.end + 1, text.find_first_of(valueEnds, name.end + 1)};
    else if (before == '%')
      value = encodedValue(text, name);
    else if (before == '"' && isOneOf(jsonMembers, word))
      value = jsonValue(text, name);
    value.end = std::min(value.end, text.size());
    // Nothing was recognised, or the value is empty. The scan goes on behind the word.
    if (value.begin >= value.end) continue;

    masked.append(text, copied, value.begin - copied).append("***");
    copied = value.end;
    // The loop's increment then leads to the character that ended the value, which the next word
    // needs as its predecessor.
    at = value.end - 1;
  }
  return masked.append(text.substr(copied));
}
