#pragma once

#include "core/Base.h"

// What screens do with texts that users typed or read.

/// A name that nobody would see.
bool isBlank(const std::string& text);
/// The width of one line in the client's font.
float GetTextDisplayLength(const std::string& text, float fontSize);
/// As many of its first characters as fit into the width.
std::string GetSubUTF8String(const std::string& text, float fontSize, float maximumWidth);
/// Its first UTF-16 units, without half a character at the end.
std::string firstUnits(const std::string& text, size_t units);
/// The same in bytes.
std::string firstBytes(const std::string& text, size_t bytes);
/// Beyond so many UTF-16 units it is cut there and ends in "...".
std::string CutStringWithEnd(const std::string& text, int units);
/// Appends the parts between the delimiter characters; there are no empty ones. Gives the list's new size.
int splitString(const std::string& text, const std::string& delimiters, std::vector<std::string>& parts);

/// Visible ASCII characters only, and at least one.
bool getPasswordLawFul(const std::string& password);
bool verifyMail(const std::string& address);
/// A mobile number of eleven digits.
bool verifyPhone(const std::string& number);

bool isIPv4(const std::string& address);
/// An IPv4 address in the form of IPv6, any other text as it is.
std::string IPv4ToIPv6(const std::string& address);

/// Both ends included. Main thread.
int NorvaRandom(int low, int high);

/// The folders for what needn't last, and for voice messages.
std::string GetTempDirtory();
std::string GetVoiceDirtory();
