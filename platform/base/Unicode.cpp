/*
 * Converts text between UTF-8, UTF-16 and UTF-32 by way of single code points. next() decodes and
 * checks UTF-8, append() encodes it, and whatever is invalid turns into the replacement character,
 * so no conversion fails.
 */
#include "base/Unicode.h"

namespace engine {

namespace {

constexpr char32_t replacement = 0xFFFD;

bool isSurrogate(char32_t c) {
  return c >= 0xD800 && c < 0xE000;
}

/// Reads one character and moves `text` behind it; a broken sequence costs one byte.
char32_t next(std::string_view& text) {
  const auto lead = static_cast<unsigned char>(text[0]);
  // The leading one bits tell the length. 0 stands for a byte that can't begin a character, such
  // as a continuation byte.
  const size_t length = lead < 0x80 ? 1 : lead >> 5 == 6 ? 2 : lead >> 4 == 14 ? 3 : lead >> 3 == 30 ? 4 : 0;
  if (length == 0 || length > text.size()) {
    text.remove_prefix(1);
    return replacement;
  }
  // Keeps the payload bits of the lead: for E2 82 AC the mask is 0x0F, leaving 2, and the two
  // following bytes make it 0x20AC.
  char32_t c = length == 1 ? lead : lead & (0xFF >> (length + 1));
  for (size_t i = 1; i < length; ++i) {
    const auto byte = static_cast<unsigned char>(text[i]);
    if (byte >> 6 != 2) {
      // Only the lead is dropped, so the byte that broke the sequence is read afresh: C3 41 gives
      // a replacement and then "A".
      text.remove_prefix(1);
      return replacement;
    }
    c = c << 6 | (byte & 0x3F);
  }
  // By length, the smallest character that needs so many bytes. C0 80 would decode to 0, below
  // 0x80, and is refused as overlong.
  constexpr char32_t smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  text.remove_prefix(length);
  return c < smallest[length] || c > 0x10FFFF || isSurrogate(c) ? replacement : c;
}

// Doesn't check `c`; callers replace surrogates and values past 0x10FFFF first.
void append(std::string& text, char32_t c) {
  if (c < 0x80) {
    text += static_cast<char>(c);
  } else if (c < 0x800) {
    text += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 0x3F))};
  } else if (c < 0x10000) {
    text += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3F)),
             static_cast<char>(0x80 | (c & 0x3F))};
  } else {
    text += {static_cast<char>(0xF0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3F)),
             static_cast<char>(0x80 | (c >> 6 & 0x3F)), static_cast<char>(0x80 | (c & 0x3F))};
  }
}

}  // namespace

std::u32string utf8ToUtf32(std::string_view text) {
  std::u32string result;
  result.reserve(text.size());
  while (!text.empty()) result += next(text);
  return result;
}

std::string utf32ToUtf8(std::u32string_view text) {
  std::string result;
  for (char32_t c : text) append(result, c > 0x10FFFF || isSurrogate(c) ? replacement : c);
  return result;
}

std::u16string utf8ToUtf16(std::string_view text) {
  std::u16string result;
  while (!text.empty()) {
    const char32_t c = next(text);
    if (c < 0x10000) {
      result += static_cast<char16_t>(c);
    } else {
      // U+1F600 less 0x10000 is 0xF600: the upper ten bits give D83D, the lower ten DE00.
      result += static_cast<char16_t>(0xD800 | (c - 0x10000) >> 10);
      result += static_cast<char16_t>(0xDC00 | ((c - 0x10000) & 0x3FF));
    }
  }
  return result;
}

std::string utf16ToUtf8(std::u16string_view text) {
  std::string result;
  for (size_t i = 0; i < text.size(); ++i) {
    char32_t c = text[i];
    // Only a high surrogate directly followed by a low one makes a pair; a lone one is replaced
    // below.
    if (c >= 0xD800 && c < 0xDC00 && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
      c = 0x10000 + ((c & 0x3FF) << 10) + (text[++i] & 0x3FF);
    append(result, isSurrogate(c) ? replacement : c);
  }
  return result;
}

size_t utf8Length(std::string_view text) {
  size_t length = 0;
  for (; !text.empty(); ++length) next(text);
  return length;
}

}  // namespace engine
