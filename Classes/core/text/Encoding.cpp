/*
 * Converts between bytes and their hexadecimal digits for URLs, colours and digests. UrlDecode
 * reads digits with FromHex, while Char2Hex, PrintMemory and MD5 build on ToHex, which writes
 * capitals. Nothing here keeps state.
 */
#include "core/text/Encoding.h"

#include <openssl/evp.h>

#include <boost/algorithm/string/replace.hpp>
#include <charconv>

#include "net/http/Address.h"

std::string UrlEncode(const std::string& text) {
  return percentEncoded(text);
}
std::string UrlEncode2(const std::string& text) {
  // A real plus sign is already "%2B" at this point, so each "+" in the result stands for a blank.
  return boost::replace_all_copy(percentEncoded(text), "%20", "+");
}

std::string UrlDecode(const std::string& text) {
  // Digits beyond the end count as 0, so a text cut off after "%4" ends in 16 * 4 + 0 = 64, which
  // is "@".
  const auto digit = [&](size_t at) { return at < text.size() ? FromHex(text[at]) : 0; };
  std::string decoded;
  decoded.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '%') {
      decoded += static_cast<char>(16 * digit(i + 1) + digit(i + 2));
      i += 2;
    } else {
      decoded += text[i] == '+' ? ' ' : text[i];
    }
  }
  return decoded;
}

std::string Char2Hex(unsigned char byte) {
  return {ToHex(byte >> 4), ToHex(byte & 15)};
}
char ToHex(unsigned char digit) {
  return "0123456789ABCDEF"[digit & 15];
}

unsigned char FromHex(char digit) {
  if (digit >= '0' && digit <= '9') return digit - '0';
  if (digit >= 'a' && digit <= 'z') return digit - 'a' + 10;
  if (digit >= 'A' && digit <= 'Z') return digit - 'A' + 10;
  return 0;
}

std::string PrintMemory(const void* bytes, size_t length, const std::string& separator) {
  const auto* byte = static_cast<const unsigned char*>(bytes);
  std::string text;
  for (size_t i = 0; i < length; ++i) text += (i ? separator : "") + Char2Hex(byte[i]);
  return text;
}

Color HexToRGB(const std::string& text) {
  if (text.empty()) return Color::white;
  // Two digits make one component: "FF8000" gives 255, 128 and 0. Where digits are missing or
  // unreadable the component stays 0.
  const auto component = [&](size_t at) {
    uint8_t value = 0;
    if (at < text.size()) std::from_chars(text.data() + at, text.data() + std::min(at + 2, text.size()), value, 16);
    return value;
  };
  return {component(0), component(2), component(4), 255};
}

std::string MD5(const void* data, size_t length, uint8_t* digest) {
  uint8_t bytes[16];
  // On failure the text is empty and the caller's digest stays untouched, so callers that use the
  // digest must look at the text.
  if (!EVP_Digest(data, length, bytes, nullptr, EVP_md5(), nullptr)) {
    LOG(ERROR) << "this system refuses MD5";
    return {};
  }
  if (digest) std::copy(bytes, bytes + 16, digest);
  std::string text = PrintMemory(bytes, 16, "");
  for (char& c : text) c = static_cast<char>(std::tolower(c));
  return text;
}

std::string MD5(const std::string& text, uint8_t* digest) {
  return MD5(text.data(), text.size(), digest);
}
