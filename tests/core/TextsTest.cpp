/*
 * Checks the free functions for texts: encodings and digests, cutting and splitting, the checks of
 * typed input, and dates. Most cases sit on both sides of a limit. The date functions depend on
 * the time zone of the process, which the test sets itself.
 */
#include "core/text/Texts.h"

#include <gmock/gmock.h>
#include <stdlib.h>

#include "core/text/Dates.h"
#include "core/text/Encoding.h"

using testing::ElementsAre;

TEST(EncodingTest, QueriesAndForms) {
  // A space becomes %20 here and a plus sign in UrlEncode2, so both must escape a real plus.
  // UrlDecode reads either form, and the loop below proves it for all 256 byte values.
  EXPECT_EQ(UrlEncode("a b+c诺"), "a%20b%2Bc%E8%AF%BA");
  EXPECT_EQ(UrlEncode2("a b+c"), "a+b%2Bc");
  std::string all;
  for (int byte = 0; byte < 256; ++byte) all += static_cast<char>(byte);
  EXPECT_EQ(UrlDecode(UrlEncode(all)), all);
  EXPECT_EQ(UrlDecode(UrlEncode2(all)), all);
  // The percent sign without digits decodes to a zero byte, so the expected text needs its length
  // of 4; without it, it would end before that byte.
  EXPECT_EQ(UrlDecode("%4a%4A+%"), std::string("JJ \0", 4));
}

TEST(EncodingTest, DigestsAndHexadecimals) {
  EXPECT_EQ(MD5(""), "d41d8cd98f00b204e9800998ecf8427e");
  uint8_t digest[16];
  EXPECT_EQ(MD5("abc", digest), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(PrintMemory(digest, 3, ":"), "90:01:50");
  EXPECT_EQ(HexToRGB("FF8000"), (Color{255, 128, 0, 255}));
  // Digits that can't be read count as 0, so only red remains.
  EXPECT_EQ(HexToRGB("FFzz"), (Color{255, 0, 0, 255}));
  EXPECT_EQ(HexToRGB(""), Color::white);
}

TEST(TextsTest, CutsAndSplits) {
  EXPECT_EQ(CutStringWithEnd("诺瓦诺瓦诺瓦", 4), "诺瓦诺瓦...");
  EXPECT_EQ(CutStringWithEnd("诺瓦诺瓦", 4), "诺瓦诺瓦");
  const std::string text = "诺a瓦b";
  // Measured instead of written as a number, so the test holds for any width of the letters. One
  // unit less drops the whole last character.
  const float width = GetTextDisplayLength("诺a", 30);
  EXPECT_EQ(GetSubUTF8String(text, 30, width), "诺a");
  EXPECT_EQ(GetSubUTF8String(text, 30, width - 1), "诺");
  EXPECT_EQ(GetSubUTF8String(text, 30, 1), "");
  EXPECT_EQ(GetSubUTF8String(text, 30, 1000), text);
  std::vector<std::string> parts{"old"};
  // Appends to what is there and skips empty pieces. The 3 is the size of the whole vector with
  // "old", not the number of new pieces.
  EXPECT_EQ(splitString(",a,,b,", ",", parts), 3);
  EXPECT_THAT(parts, ElementsAre("old", "a", "b"));
}

TEST(TextsTest, ChecksWhatUsersType) {
  EXPECT_TRUE(getPasswordLawFul("a!~9"));
  for (const char* wrong : {"", "a b", "诺", "a\x7f"}) EXPECT_FALSE(getPasswordLawFul(wrong)) << wrong;
  EXPECT_TRUE(verifyMail("first.last@norva.example.cn"));
  for (const char* wrong : {"a@b", "first last@norva.cn", "@norva.cn", "a@norva.cn "}) EXPECT_FALSE(verifyMail(wrong));
  EXPECT_FALSE(verifyMail(std::string(20000, 'a') + "@norva.cn"));
  EXPECT_TRUE(verifyPhone("13812345678"));
  for (const char* wrong : {"12812345678", "1381234567", "138123456789"}) EXPECT_FALSE(verifyPhone(wrong));
  EXPECT_TRUE(isIPv4("192.168.1.2"));
  for (const char* wrong : {"192.168.1", "1.2.3.256", "1.2.3.x", "::1"}) EXPECT_FALSE(isIPv4(wrong)) << wrong;
  // The four numbers become hexadecimal pairs: 192 is c0, 168 is a8, then 01 and 02. Anything that
  // isn't IPv4 comes back unchanged.
  EXPECT_EQ(IPv4ToIPv6("192.168.1.2"), "0:0:0:0:0:ffff:c0a8:0102");
  EXPECT_EQ(IPv4ToIPv6("::1"), "::1");
}

TEST(DatesTest, DatesAndDurations) {
  const int64_t time = 1570752300;
  setenv("TZ", "UTC", 1);
  EXPECT_EQ(LongTime2YMDHM(time), "2019-10-11 00:05");
  // The same moment is eight hours later on the clock there, so the zone must be looked up anew
  // after the change.
  setenv("TZ", "Asia/Shanghai", 1);
  EXPECT_EQ(LongTime2YMDHM(time), "2019-10-11 08:05");
  EXPECT_EQ(LongTime2MDHM(time), "10-11 08:05");
  EXPECT_EQ(LongTime2Year(time), "2019");
  for (const auto& text : {LongTime2YMD, LongTime2YMDStr, LongTime2HM, LongTime2MD, LongTime2YMDHM, LongTime2MDHM})
    EXPECT_EQ(text(0), "--") << "a date that the service leaves out";
  // Minutes run on past 59, as there are no hours: 3725 seconds are 62 minutes and 5 seconds.
  // Negative durations show as zero.
  for (const auto& [seconds, text] : {std::pair(-5, "00:00"), {7, "00:07"}, {125, "02:05"}, {3725, "62:05"}})
    EXPECT_EQ(SecondToMMSS(seconds), text);
  // The unit changes exactly at 60 and 3600 seconds. The expected texts are the keys themselves,
  // which tr() gives when it has no text.
  for (const auto& [seconds, key] : {std::pair(59, "second_lab"), {60, "minute_lab"}, {3600, "hour_lab"}})
    EXPECT_EQ(LongTime2hourStr(seconds), key);
}

// The sign of 25 December goes on into January, so it must be found on both sides of the new year.
// A month of 13 or a year such as 1850 gives the text for an unset sign.
TEST(DatesTest, ZodiacSigns) {
  const std::pair<const char*, const char*> cases[] = {
      {"1990-09-24", "common_constellation_tiancheng"},
      {"1990-01-05", "common_constellation_mojie"},
      {"1990-01-22", "common_constellation_shuiping"},
      {"1990-12-21", "common_constellation_sheshou"},
      {"1990-12-25", "common_constellation_mojie"},
      {"1850-05-05", "userinfo_notassign"},
      {"1990-13-01", "userinfo_notassign"},
      {"", ""},
  };
  for (const auto& [birthday, sign] : cases) EXPECT_EQ(getConstellationName(birthday), sign) << birthday;
}
