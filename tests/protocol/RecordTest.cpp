/*
 * Sends records through JSON and back. A table built from AllRecords.inc holds one instance of
 * pass() for each listed type; the first test feeds each the example of that name, then the output
 * of a fresh record, and compares texts. The other tests use a few replies and parameters to fix
 * the rules of reading and writing: which values convert, which make from_json() fail, and what a
 * record holds afterwards.
 */
#include <gmock/gmock.h>
#include <json/json.h>

#include <fstream>

#include "protocol/AllProtocols.h"
#include "protocol/Json.h"

using namespace testing;

namespace {
/// Reads the text, if there is one, and writes a copy of what was read.
template <class R>
std::string pass(const std::string& text, ptc::Unset unset) {
  R record;
  // Empty text skips the reading, so the result shows a record's start values.
  if (!text.empty() && !record.from_json(text)) return "unreadable";
  return R(record).to_json(unset);
}
}  // namespace

TEST(Record, EveryRecordKeepsItsValues) {
  // All instances of pass() have the same signature, so any one of them gives the table's pointer
  // type.
  const std::pair<const char*, decltype(&pass<ptc::userinfo>)> records[] = {
#define RECORD(R) {#R, &pass<ptc::R>},
#include "protocol/AllRecords.inc"
  };
  std::ifstream file(NORVA_PROTOCOL_EXAMPLES);
  Json::Value examples;
  file >> examples;
  // Without this an include that yields too few records would let the loop pass unnoticed.
  EXPECT_GT(std::size(records), 400u);
  for (const auto& [name, pass] : records) {
    // The example names every key with a value of its own, so a wrong key, order or type shows.
    const std::string example = ptc::writeJson(examples[name]);
    EXPECT_EQ(pass(example, ptc::Unset::Write), example) << name;
    // The example sets every key, so leaving out unset ones must change nothing.
    EXPECT_EQ(pass(example, ptc::Unset::LeaveOut), example) << name;

    const std::string fresh = pass("", ptc::Unset::Write);
    EXPECT_EQ(pass(fresh, ptc::Unset::Write), fresh) << name;
    EXPECT_EQ(pass("", ptc::Unset::LeaveOut), "{}\n") << name;
  }
}

TEST(Record, ReadsAsTheServiceWrites) {
  using Reply = ptc::get_device_info::response;
  // Numbers wrap to 32 bits: 4294967297 is 2^32 + 1 and reads as 1. A member that fails makes the
  // result false, but "ret" and "msg" keep what was read.
  const struct {
    const char* text;
    bool isRead;
    int ret;
    const char* msg;
  } cases[] = {
      {"{}", true, -1, ""},
      {R"({"ret":"0","msg":12})", true, 0, "12"},
      {R"({"ret":true,"msg":{"b":1, "a":null}})", true, 1, R"({"a":null,"b":1})"},
      {R"({"ret":4294967297,"msg":null})", true, 1, ""},
      {R"({"ret":4294967295})", true, -1, ""},
      {R"({"ret":1.5})", false, -1, ""},
      {R"({"ret":0,"msg":"a","user_info":[]})", false, 0, "a"},
      {R"({"ret":0,"user_info":{"nls":5}})", false, 0, ""},
      {R"({"ret":0,"user_info":{"h264_whitelist":{}}})", true, 0, ""},
      {R"({"ret":0,"user_info":{"h264_whitelist":"x"}})", false, 0, ""},
      {"[]", false, -1, ""},
      {"null", false, -1, ""},
      {R"({"ret":0)", false, -1, ""},
      {"<html>", false, -1, ""},
      {"", false, -1, ""},
  };
  for (const auto& [text, isRead, ret, msg] : cases) {
    Reply reply;
    // A start value that no case expects: reading must replace it even where it fails or finds no
    // "ret".
    reply.set_ret(77);
    EXPECT_EQ(reply.from_json(text), isRead) << text;
    EXPECT_EQ(reply.get_ret(), ret) << text;
    EXPECT_EQ(reply.get_msg(), msg) << text;
  }
}

TEST(Record, ListsTakeWhatTheyCan) {
  ptc::get_device_info::response::user_info user;
  // Elements become text, null included, while an empty list counts as not set.
  EXPECT_TRUE(user.from_json(R"({"h264_whitelist":["a",null,3],"h265_whitelist":[]})"));
  EXPECT_THAT(user.get_h264_whitelist(), ElementsAre("a", "null", "3"));
  EXPECT_TRUE(user.has_h264_whitelist());
  EXPECT_FALSE(user.has_h265_whitelist());

  ptc::room_scene_action_param room;
  EXPECT_FALSE(room.from_json(R"({"region_id":[1,null]})"));
  EXPECT_THAT(std::as_const(room).get_region_id(), ElementsAre(1));

  // As a member this list fails as a whole; from_json_array() drops the number and the record with
  // a bad "ret" and keeps the other two.
  const std::string mixed = R"([{"ret":0},1,{"ret":2},{"ret":[]}])";
  EXPECT_FALSE(ptc::get_gamelist::response().from_json(R"({"games":)" + mixed + "}"));
  const auto records = ptc::get_gamelist::response::from_json_array(mixed);
  ASSERT_EQ(records.size(), 2u);
  EXPECT_EQ(records[1].get_ret(), 2);
  EXPECT_TRUE(ptc::get_gamelist::response::from_json_array("{}").empty());
}

TEST(Record, WritesSortedKeysAndStartValues) {
  ptc::GetUserInfo::response reply;
  EXPECT_EQ(reply.to_json(), "{\"msg\":\"\",\"ret\":-1}\n");
  // Growing the list through its getter is enough to mark it as set; "msg" and "ret" were never
  // set and are left out below.
  reply.get_users_info().emplace_back().set_id(5);
  EXPECT_EQ(reply.to_json(ptc::Unset::LeaveOut), "{\"users_info\":[{\"id\":5}]}\n");
  EXPECT_TRUE(reply.has_users_info());
  EXPECT_EQ(ptc::CouponEntity().get_rate(), 0.0);
}
