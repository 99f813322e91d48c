#pragma once

#include <cstdint>

#include "core/Base.h"

// Texts for URLs and digests.

/// For the values of a query: everything but letters, digits and "-._~" becomes "%XX".
std::string UrlEncode(const std::string& text);
/// The same with "+" for a blank, as forms are sent.
std::string UrlEncode2(const std::string& text);
/// Reads what both write.
std::string UrlDecode(const std::string& text);

std::string Char2Hex(unsigned char byte);
char ToHex(unsigned char digit);
/// Letters beyond F go on counting; anything else is 0.
unsigned char FromHex(char digit);
/// All bytes in hexadecimal.
std::string PrintMemory(const void* bytes, size_t length, const std::string& separator);
/// "FF8000", without "#". White when empty.
Color HexToRGB(const std::string& text);

/// The digest in 32 lower-case digits, and its 16 bytes too when there is room for them.
std::string MD5(const void* data, size_t length, uint8_t* digest = nullptr);
std::string MD5(const std::string& text, uint8_t* digest = nullptr);
