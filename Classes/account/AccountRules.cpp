/*
 * Checks accounts and passwords before they are sent. The checks run in a fixed order and the
 * first that fails gives the text's key, so the user hears of one fault at a time; `refuse` shows
 * it. checkAccount removes spaces itself, while the password checks expect that to be done.
 */
#include "account/AccountRules.h"

#include <algorithm>

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"

namespace {

// Both ends are allowed: 6 and 18 pass, 5 and 19 don't. They count bytes, not characters.
constexpr size_t shortestPassword = 6, longestPassword = 18;

bool hasWhiteSpace(const std::string& text) {
  return text.find_first_of(" \t\n\r") != std::string::npos;
}

bool isPlainAscii(const std::string& text) {
  // With a signed char the byte 0xE4 would be -28 and pass as ASCII, hence `unsigned char`.
  return !hasWhiteSpace(text) && std::ranges::all_of(text, [](unsigned char c) { return c < 0x80; });
}

}  // namespace

std::string withoutSpaces(std::string text) {
  std::erase(text, ' ');
  return text;
}

bool hasOnlyDigits(const std::string& text) {
  return text.find_first_not_of("0123456789") == std::string::npos;
}

// "86" and "5550100" become "86-5550100".
std::string withAreaCode(const std::string& areaCode, const std::string& number) {
  return areaCode.empty() ? number : areaCode + "-" + number;
}

CheckedAccount checkAccount(const std::string& typed, const std::optional<AreaChoice>& area, bool emailAllowed) {
  const std::string text = withoutSpaces(typed);
  if (text.empty()) return {.fault = "register_account_empty_tips"};
  const bool isEmail = verifyMail(text);
  if (isEmail && !emailAllowed) return {.fault = "register_input_phone_tips1"};
  // Without a picker an e-mail address or a valid phone number will do. With a phone area any
  // digits fit, whatever their count; with the e-mail entry only an address does.
  const bool fits = !area ? isEmail || verifyPhone(text) : area->isPhone ? hasOnlyDigits(text) : isEmail;
  if (!fits) return {.fault = "register_inputaccount_format_error_tips"};
  return {.account = withAreaCode(area ? area->code : "", text), .kind = isEmail ? Contact::email : Contact::phone};
}

const char* registrationFault(const std::string& code, const std::string& password) {
  if (code.size() != codeLength) return "register_inputcode_hint";
  if (password.size() < shortestPassword) return "register_setpwd_tips";
  if (password.size() > longestPassword) return "password_too_long_tips";
  return getPasswordLawFul(password) ? nullptr : "set_pwdparams_tips4";
}

const char* passwordChangeFault(const std::string& oldPassword, const std::string& newPassword) {
  // The old password has no upper limit here, so one that is longer than 18 can still be replaced.
  if (oldPassword.size() < shortestPassword)
    return "changepassword_changepasswordchangepasswordlayout_oldpasswordlessthan6tip";
  if (!isPlainAscii(oldPassword)) return "changepassword_error_oldpasswordtypewrong";
  if (newPassword.size() < shortestPassword)
    return "changepassword_changepasswordchangepasswordlayout_newpasswordlessthan6tip";
  if (newPassword.size() > longestPassword) return "password_too_long_tips";
  return isPlainAscii(newPassword) ? nullptr
                                   : "changepassword_changepasswordchangepasswordlayout_error_newpasswordtypewrong";
}

const char* passwordResetFault(const std::string& password, const char* whiteSpaceFault) {
  // Length goes first: 19 bytes with a tab among them are reported as too long.
  if (password.size() > longestPassword) return "password_too_long_tips";
  if (hasWhiteSpace(password)) return whiteSpaceFault;
  return getPasswordLawFul(password) ? nullptr : "set_pwdparams_tips4";
}

// True means stop, as in `if (refuse(fault)) return;`.
bool refuse(const char* fault) {
  if (fault) PopToast(tr(fault));
  return fault != nullptr;
}
