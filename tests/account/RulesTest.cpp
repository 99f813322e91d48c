/*
 * Runs tables of input through the account, password and level rules and compares the answers. The
 * rules are called directly, without a client or service, so a failure points at the rule itself.
 * A rule answers with the key of a message, or with null when nothing is wrong.
 */
#include <gmock/gmock.h>

#include "account/AccountRules.h"
#include "account/profile/ProfileRules.h"

namespace {

// Null would be undefined behaviour in a std::string, so "no fault" becomes the empty string.
std::string keyOf(const char* fault) {
  return fault ? fault : "";
}

TEST(RulesTest, AnAccountMustFitWhatThePickerSays) {
  const std::string wrong = "register_inputaccount_format_error_tips";
  const AreaChoice abroad{true, "+44"}, address{};
  const struct {
    std::string typed;
    std::optional<AreaChoice> area;
    bool emailAllowed;
    std::string result;
  } cases[] = {
      {"138 0000 0003", {}, false, "13800000003"},
      {"23800000003", {}, true, wrong},
      {"  ", {}, true, "register_account_empty_tips"},
      {"a@b.cn", {}, true, "a@b.cn"},
      {"a@b.cn", {}, false, "register_input_phone_tips1"},
      {"7700 900", abroad, true, "+44-7700900"},
      {"+7700900", abroad, true, wrong},
      {"a@b.cn", abroad, true, wrong},
      {"13800000003", address, true, wrong},
      {"a@b.cn", address, true, "a@b.cn"},
  };
  for (const auto& [typed, area, emailAllowed, result] : cases) {
    const CheckedAccount checked = checkAccount(typed, area, emailAllowed);
    // Joining fault and account checks both at once: "7700 900" with +44 must give no fault and
    // "+44-7700900", while a refused entry must leave the account empty.
    EXPECT_EQ(keyOf(checked.fault) + checked.account, result) << typed;
  }
}

TEST(RulesTest, EachWayToAPasswordHasItsLimits) {
  const struct {
    std::string password, registering, changing, resetting;
  } cases[] = {
      {"", "setpwd_tips", "newpasswordlessthan6tip", "tips4"},
      {"a", "setpwd_tips", "newpasswordlessthan6tip", ""},
      {"abcde", "setpwd_tips", "newpasswordlessthan6tip", ""},
      {"a&c%ef", "", "", ""},
      {std::string(18, 'x'), "", "", ""},
      {std::string(19, 'x'), "too_long_tips", "too_long_tips", "too_long_tips"},
      {"密码密码", "tips4", "newpasswordtypewrong", "tips4"},
      {"abc\tdef", "tips4", "newpasswordtypewrong", "white space"},
  };
  const auto is = [](const char* fault, const std::string& end) {
    // Each string ends with "", so an empty expectation has to ask for null instead.
    return end.empty() ? !fault : keyOf(fault).ends_with(end);
  };
  for (const auto& [password, registering, changing, resetting] : cases) {
    // The other argument is valid in these three calls, so a fault can come from the new password
    // alone.
    EXPECT_PRED2(is, registrationFault("abcd", password), registering) << password;
    EXPECT_PRED2(is, passwordChangeFault(std::string(30, 'o'), password), changing) << password;
    EXPECT_PRED2(is, passwordResetFault(password, "white space"), resetting) << password;
  }
  EXPECT_PRED2(is, registrationFault("12345", "abcdef"), "register_inputcode_hint");
  EXPECT_PRED2(is, passwordChangeFault("short", "abcdef"), "oldpasswordlessthan6tip");
}

TEST(RulesTest, EqualThresholdsAreAFullBar) {
  // 100 of the 400 points between 1200 and 1600 make 25 percent.
  EXPECT_EQ(levelProgress(1300, 1200, 1600).percent, 25);
  EXPECT_EQ(levelProgress(1300, 1200, 1600).figures(), "100/400");
  // With equal thresholds the span is zero and can't be divided by. 1250 is 50 past 1200, which
  // then serves as both figures.
  EXPECT_EQ(levelProgress(1200, 1200, 1200).percent, 100);
  EXPECT_EQ(levelProgress(1250, 1200, 1200).figures(), "50/50");
}

}  // namespace
