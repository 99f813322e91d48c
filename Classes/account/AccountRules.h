#pragma once

// What the client accepts of accounts and passwords. A fault is the key of the text that tells the user; null for none.

#include <optional>
#include <string>

/// What an account can be bound to, by the service's numbers.
enum class Contact { phone = 1, email = 2 };

std::string withoutSpaces(std::string text);
/// True for an empty text.
bool hasOnlyDigits(const std::string& text);
/// A phone number as the service keeps it: behind its area's code, if one was chosen.
std::string withAreaCode(const std::string& areaCode, const std::string& number);

/// What the picker beside an account field says.
struct AreaChoice {
  bool isPhone = false;
  std::string code;
};

struct CheckedAccount {
  const char* fault = nullptr;
  std::string account = {};
  Contact kind = Contact::phone;
};

/// Of an account that is to get a code. Without a picker a number must be a mainland one.
CheckedAccount checkAccount(const std::string& typed, const std::optional<AreaChoice>& area, bool emailAllowed = true);

// Of passwords without their spaces.
const char* registrationFault(const std::string& code, const std::string& password);
const char* passwordChangeFault(const std::string& oldPassword, const std::string& newPassword);
/// A reset takes a password of any shortness.
const char* passwordResetFault(const std::string& password, const char* whiteSpaceFault);

/// The length of the codes that the service sends.
inline constexpr size_t codeLength = 4;

/// Shows the fault as a toast, if there is one, and says so.
bool refuse(const char* fault);
