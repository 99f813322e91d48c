/*
 * Writes points in time and durations as texts for the screen. Points in time pass through Date,
 * which splits them in the device's zone, and nearly all through whenKnown, which puts "--" in
 * place of a missing one. Durations need no zone: they are divided directly, with negative ones
 * counted as 0. The zodiac sign comes from a table searched by month and day.
 */
#include "core/text/Dates.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

#include "core/text/NorvaLanguage.h"

namespace {
struct Date {
  explicit Date(int64_t time) {
    const std::time_t seconds = time;
    std::tm parts{};
    tzset();  // the device may have travelled
    localtime_r(&seconds, &parts);
    // The C library counts years from 1900 and months from 0, so October 2019 arrives as 119 and
    // 9.
    year = parts.tm_year + 1900;
    month = parts.tm_mon + 1;
    day = parts.tm_mday;
    hour = parts.tm_hour;
    minute = parts.tm_min;
  }
  int year, month, day, hour, minute;
};

/// The service leaves some times out.
template <class Format>
std::string whenKnown(int64_t time, Format format) {
  return time > 0 ? format(Date(time)) : "--";
}
}  // namespace

std::string LongTime2YMD(int64_t time) {
  return whenKnown(time, [](const Date& date) { return sf("%02d-%02d-%02d", date.year, date.month, date.day); });
}
std::string LongTime2YMDStr(int64_t time) {
  return whenKnown(time, [](const Date& date) { return sf(tr("yyyy_mm_dd_str"), date.year, date.month, date.day); });
}
std::string LongTime2HM(int64_t time) {
  return whenKnown(time, [](const Date& date) { return sf("%02d:%02d", date.hour, date.minute); });
}
std::string LongTime2MD(int64_t time) {
  return whenKnown(time, [](const Date& date) { return sf(tr("gamevideo_cover_md_lab"), date.month, date.day); });
}
std::string LongTime2YMDHM(int64_t time) {
  // The outer whenKnown serves only as a check, so that an unknown time gives one "--" and not one
  // for each half.
  return whenKnown(time, [time](const Date&) { return LongTime2YMD(time) + " " + LongTime2HM(time); });
}
// There is no check for a missing time here: 0 gives the year in which the epoch began in the
// device's zone.
std::string LongTime2Year(int64_t time) {
  return sf("%02d", Date(time).year);
}
std::string LongTime2MDHM(int64_t time) {
  return whenKnown(time,
                   [time](const Date& date) { return sf("%02d-%02d ", date.month, date.day) + LongTime2HM(time); });
}

// Fractions of the unit are cut off: 3599 seconds are 59 minutes, and 7199 are 1 hour.
std::string LongTime2hourStr(int64_t seconds) {
  seconds = std::max<int64_t>(seconds, 0);
  if (seconds >= 3600) return sf(tr("hour_lab"), static_cast<int>(seconds / 3600));
  if (seconds < 60) return sf(tr("second_lab"), static_cast<int>(seconds));
  return sf(tr("minute_lab"), static_cast<int>(seconds / 60));
}

std::string hoursAndMinutesText(int seconds) {
  seconds = std::max(seconds, 0);
  // Both patterns are joined before formatting, so one call fills them in order. For 7325 seconds
  // that is 2 hours, then 7325 % 3600 = 125 and 125 / 60 = 2 minutes.
  return sf(tr("hour_lab") + " " + tr("minute_lab"), seconds / 3600, seconds % 3600 / 60);
}

std::string playTimeText(int seconds) {
  seconds = std::max(seconds, 0);
  return seconds < 3600 ? sf(tr("minute_lab"), seconds / 60) : hoursAndMinutesText(seconds);
}

std::string SecondToMMSS(int seconds) {
  seconds = std::max(seconds, 0);
  return sf("%02d:%02d", seconds / 60, seconds % 60);
}

std::string getConstellationName(const std::string& birthday) {
  // The rows must stay sorted, as the first one whose last day isn't passed wins. 1990-09-24 gives
  // 924, which is beyond 923 and so falls to the row of 1023. The sign that spans New Year needs
  // two rows, one at each end.
  static constexpr struct {
    int lastDay;  // month * 100 + day
    const char* key;
  } signs[] = {
      {121, "common_constellation_mojie"},    {219, "common_constellation_shuiping"},
      {320, "common_constellation_shuangyu"}, {420, "common_constellation_baiyang"},
      {521, "common_constellation_jinniu"},   {621, "common_constellation_shuangzi"},
      {722, "common_constellation_juxie"},    {823, "common_constellation_shizi"},
      {923, "common_constellation_chunv"},    {1023, "common_constellation_tiancheng"},
      {1122, "common_constellation_tianxie"}, {1221, "common_constellation_sheshou"},
      {1231, "common_constellation_mojie"},
  };
  if (birthday.empty()) return {};
  // What sscanf can't read stays 0 and fails the check below: "1990-09" leaves the day at 0.
  int year = 0, month = 0, day = 0;
  std::sscanf(birthday.c_str(), "%d-%d-%d", &year, &month, &day);
  if (year < 1900 || month < 1 || month > 12 || day < 1 || day > 31) return tr("userinfo_notassign");
  for (const auto& sign : signs)
    if (month * 100 + day <= sign.lastDay) return tr(sign.key);
  // Not reached, since 1231 is the largest value that passes the check, and the last row covers
  // it.
  return {};
}
