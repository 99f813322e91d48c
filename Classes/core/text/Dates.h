#pragma once

#include <cstdint>

#include "core/Base.h"

// Dates in the device's time zone, from seconds since 1970.

std::string LongTime2YMD(int64_t time);     ///< 2019-10-11
std::string LongTime2YMDStr(int64_t time);  ///< in the words of the language
std::string LongTime2HM(int64_t time);      ///< 08:05
std::string LongTime2MD(int64_t time);      ///< in the words of the language
std::string LongTime2YMDHM(int64_t time);   ///< 2019-10-11 08:05
std::string LongTime2Year(int64_t time);
std::string LongTime2MDHM(int64_t time);  ///< 10-11 08:05

/// A duration in its largest whole unit, in words.
std::string LongTime2hourStr(int64_t seconds);
/// "0 hours 2 minutes", in the words of the language.
std::string hoursAndMinutesText(int seconds);
/// The same without hours where there are none.
std::string playTimeText(int seconds);
/// 62:05, with at least two digits each.
std::string SecondToMMSS(int seconds);

/// The zodiac sign of a birthday like 1990-09-24; empty without one.
std::string getConstellationName(const std::string& birthday);
