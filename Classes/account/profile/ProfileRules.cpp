/*
 * Holds the calculations and texts of the profile pages, apart from any widget. The functions keep
 * no state of their own; shownContactText reads the shared lists of UserContacts.
 */
#include "account/profile/ProfileRules.h"

#include <algorithm>

#include "core/Capped.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserContacts.h"

LevelProgress levelProgress(int points, int levelStart, int nextLevelStart) {
  const int gained = cappedDifference(points, levelStart), needed = cappedDifference(nextLevelStart, levelStart);
  // Also keeps the division below from a zero. With 150 points between 100 and 300 the result is
  // 50 of 200, or 25 percent; with 350 points the percentage stops at 100 while the figures read
  // 250/200.
  if (needed < 1) return {gained, gained, 100};
  return {gained, needed, std::clamp(100.f * static_cast<float>(gained) / static_cast<float>(needed), 0.f, 100.f)};
}

int daysOfMonth(int year, int month) {
  static constexpr int days[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  // The month counts from 1 to 12 and is not checked. February 2024 gives 28 + 1 = 29.
  return days[month - 1] + (month == 2 && year % 4 == 0);
}

std::string titleDeadlineText(int64_t deadline, int64_t now) {
  if (deadline <= 0) return tr("userinfo_usertitle_forver_lab");
  const bool thisYear = LongTime2Year(deadline) == LongTime2Year(now);
  // The year is left out when the deadline falls in the current one.
  return sf(tr("userinfo_usertitle_deadtime_lab"), thisYear ? LongTime2MD(deadline) : LongTime2YMD(deadline));
}

std::string shownContactText() {
  std::string text = tr("userprofile_contact_empty");
  for (const ptc::ContactEntity& contact : UserContacts::_ContactList)
    if (contact.get_params() == UserContacts::_ShowContactTypeName && !contact.get_value().empty() &&
        contact.get_value() != "0")
      text = sf("%s:%s", contact.get_title(), contact.get_value());
  return text;
}
