#pragma once

#include <string>
#include <string_view>

namespace engine {

// Bytes that are no valid text become U+FFFD.
std::u16string utf8ToUtf16(std::string_view text);
std::string utf16ToUtf8(std::u16string_view text);
std::u32string utf8ToUtf32(std::string_view text);
std::string utf32ToUtf8(std::u32string_view text);

/// Number of characters, not bytes.
size_t utf8Length(std::string_view text);

}  // namespace engine
