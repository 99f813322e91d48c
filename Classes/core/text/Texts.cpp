/*
 * Measures, shortens, splits and checks texts, and names two folders. Texts are shortened by
 * width, by UTF-16 units or by bytes, and none of these ways cuts a character's code in two. The
 * checks for addresses share readIPv4, which relies on splitString leaving out empty parts.
 */
#include "core/text/Texts.h"

#include <algorithm>
#include <boost/algorithm/string/replace.hpp>
#include <boost/algorithm/string/trim.hpp>
#include <boost/regex.hpp>
#include <cstdlib>

#include "core/text/NorvaLanguage.h"

bool isBlank(const std::string& text) {
  // The ideographic space takes three bytes in UTF-8, and trimming looks at single bytes, so it is
  // replaced first.
  const std::string wideBlank = "\u3000";
  return boost::trim_copy(boost::replace_all_copy(text, wideBlank, " ")).empty();
}

float GetTextDisplayLength(const std::string& text, float fontSize) {
  return measureText(text, fontSize);
}

std::string GetSubUTF8String(const std::string& text, float fontSize, float maximumWidth) {
  std::u32string characters = utf8ToUtf32(text);
  size_t fitting = 0, tooLong = characters.size() + 1;
  // Binary search: the first "fitting" characters fit, the first "tooLong" don't, and it ends when
  // the two are neighbours. Five characters start with 0 and 6, so 3 are measured first; if they
  // fit, 4 are next. This needs a width that grows with the text.
  while (fitting + 1 < tooLong) {
    const size_t middle = (fitting + tooLong) / 2;
    const bool fits = measureText(utf32ToUtf8(characters.substr(0, middle)), fontSize) <= maximumWidth;
    (fits ? fitting : tooLong) = middle;
  }
  return utf32ToUtf8(characters.substr(0, fitting));
}

std::string firstUnits(const std::string& text, size_t units) {
  std::u16string whole = utf8ToUtf16(text);
  if (whole.size() <= units) return text;
  whole.resize(units);
  // These values are the first half of a surrogate pair. An emoji of two units that is cut after
  // one therefore disappears whole.
  const bool half = !whole.empty() && whole.back() >= 0xD800 && whole.back() < 0xDC00;
  if (half) whole.pop_back();
  return utf16ToUtf8(whole);
}

// Bytes of the form 10xxxxxx continue a character in UTF-8, so the cut moves back until it lies
// before a first byte. A three-byte character cut at 2 leaves nothing.
std::string firstBytes(const std::string& text, size_t bytes) {
  while (bytes > 0 && bytes < text.size() && (text[bytes] & 0xC0) == 0x80) --bytes;
  return text.substr(0, bytes);
}

std::string CutStringWithEnd(const std::string& text, int units) {
  const std::string beginning = firstUnits(text, static_cast<size_t>(std::max(units, 0)));
  // The dots come on top of the limit: "abcdef" with 4 units becomes "abcd...".
  return beginning == text ? text : beginning + "...";
}

int splitString(const std::string& text, const std::string& delimiters, std::vector<std::string>& parts) {
  for (size_t end = 0, begin; (begin = text.find_first_not_of(delimiters, end)) != std::string::npos;) {
    // Behind the last part no delimiter is found, and the minimum turns that into the end of the
    // text.
    end = std::min(text.find_first_of(delimiters, begin), text.size());
    parts.push_back(text.substr(begin, end - begin));
  }
  return static_cast<int>(parts.size());
}

bool getPasswordLawFul(const std::string& password) {
  // Bytes outside ASCII fail whether char is signed or not, being either negative or above 127.
  return !password.empty() && std::all_of(password.begin(), password.end(), [](char c) { return c > 32 && c < 127; });
}

bool verifyMail(const std::string& address) {
  static const boost::regex form(R"((\w+)(\.|_)?(\w*)@(\w+)(\.(\w+))+)");
  constexpr size_t shortest = 5, longest = 254;  // what is longer takes the search too long, and then throws
  return address.size() >= shortest && address.size() <= longest && boost::regex_match(address, form);
}

bool verifyPhone(const std::string& number) {
  static const boost::regex form(R"(^1(3\d|4(5|6|7)|5([0-9])|66|7(0|1|3|5|6|7|8)|8([0-9])|9(8|9))\d{8}$)");
  return number.size() == 11 && boost::regex_match(number, form);
}

namespace {
/// Four numbers of at most 255; false for anything else.
bool readIPv4(const std::string& address, int (&numbers)[4]) {
  std::vector<std::string> parts;
  if (splitString(address, ".", parts) != 4) return false;
  for (int i = 0; i < 4; ++i) {
    // strtol would also accept a sign or leading blanks. The first character exists, because no
    // part is empty.
    if (!std::isdigit(static_cast<unsigned char>(parts[i][0]))) return false;
    const long number = std::strtol(parts[i].c_str(), nullptr, 10);
    // A number too large for long is caught as well, as strtol then returns the largest long.
    if (number > 255) return false;
    numbers[i] = static_cast<int>(number);
  }
  return true;
}
}  // namespace

bool isIPv4(const std::string& address) {
  int numbers[4];
  return readIPv4(address, numbers);
}

std::string IPv4ToIPv6(const std::string& address) {
  int n[4];
  return readIPv4(address, n) ? sf("0:0:0:0:0:ffff:%02x%02x:%02x%02x", n[0], n[1], n[2], n[3]) : address;
}

int NorvaRandom(int low, int high) {
  return randomInt(low, high);
}

std::string GetTempDirtory() {
  return files::writablePath() + "Temp/";
}
std::string GetVoiceDirtory() {
  return files::writablePath() + "Voice/";
}
