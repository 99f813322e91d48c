/*
 * Drives the client's database through its singleton and then looks into the same SQLite file
 * through a second connection, so that both the answers and the rows on the disk are checked. User
 * records are written by a worker, so tests wait for it before they look. restart() closes and
 * opens the database, which is where trimming, forgetting and the version check show their effect.
 * The tests use one path, and TearDown removes the file there.
 */
#include "core/DBUtil.h"

#include <sqlite3.h>
#include <sys/stat.h>

#include <future>

#include "ClientTest.h"
#include "core/threads/WorkThread.h"
#include "support/Worker.h"

class DBUtilTest : public ClientTest {
 protected:
  void SetUp() override {
    WorkThread::getInstance();
    restart();
  }
  void TearDown() override {
    // The worker ends first, since a write still queued would otherwise meet a closed database.
    WorkThread::Destroy();
    database->closeDB();
    files::remove(path);
  }
  void restart() {
    database->closeDB();
    database->openDB();
  }
  /// Runs a statement beside the client; gives the last row's first column.
  std::string sql(const std::string& statement) {
    sqlite3* file;
    sqlite3_open(path.c_str(), &file);
    std::string result;
    // SQLite calls this once per row, so each row overwrites the one before; returning 0 lets it
    // go on. An SQL NULL arrives as a null pointer, which std::string can't take, so statements
    // whose aggregate may find no row wrap it in ifnull.
    const auto keep = [](void* text, int, char** columns, char**) {
      *static_cast<std::string*>(text) = columns[0];
      return 0;
    };
    EXPECT_EQ(sqlite3_exec(file, statement.c_str(), keep, &result, nullptr), SQLITE_OK) << statement;
    sqlite3_close(file);
    return result;
  }

  const std::string path = files::writablePath() + "NorvaClientDb.db";
  DBUtil* database = DBUtil::getInstance();
};

// Of four inserts one row stays: the second record of player 7 replaces the first, and the ids 0
// and -5 are not stored. The quotes, percent and plus signs must come back unchanged.
TEST_F(DBUtilTest, KeepsTheLastRecordOfEachPlayer) {
  const std::string json = R"({"name":"O'Neil \"诺\" 100% +1"})";
  database->InsertUserInfo(7, "{}");
  database->InsertUserInfo(7, json);
  database->InsertUserInfo(0, json);
  database->InsertUserInfo(-5, json);
  waitForWorker();
  restart();
  EXPECT_EQ(database->GetUserInfoJson(7), json);
  EXPECT_EQ(database->GetUserInfoJson(8), "");
  EXPECT_EQ(sql("select count(*) from UserInfo"), "1");
}

TEST_F(DBUtilTest, ForgetsThePlayersOfLongAgoAndIsTheOwnersOnly) {
  // Fills in the ids 10 to mostPlayers + 8, which are mostPlayers - 1 rows. The new players 8 and
  // 7 make one too many, and 10 is renewed, so the restart drops 11 as the oldest.
  sql("with recursive n(i) as (select 10 union all select i+1 from n where i<" +
      std::to_string(DBUtil::mostPlayers + 8) + ") insert into UserInfo select i,'{}' from n");
  // Rows inserted past the client have no age yet, so they get one here.
  sql("insert into UserInfoAge (id) select id from UserInfo");
  for (const int player : {8, 7, 10}) database->InsertUserInfo(player, "{}");  // the last one anew
  waitForWorker();
  restart();
  EXPECT_EQ(sql("select group_concat(id) from UserInfo where id<13"), "7,8,10,12");
  EXPECT_EQ(sql("select count(*) from UserInfo"), std::to_string(DBUtil::mostPlayers));
  struct stat status {};
  ASSERT_EQ(::stat(path.c_str(), &status), 0);
  EXPECT_EQ(status.st_mode & 0777, 0600u);
}

TEST_F(DBUtilTest, ARecordThatTheDiskRefusesCanBeReadUntilTheEnd) {
  // The trigger makes each insert into UserInfo fail, so the record read below can't come from the
  // table.
  sql("create trigger disk before insert on UserInfo begin select raise(fail, 'is full'); end");
  database->InsertUserInfo(7, "{}");
  waitForWorker();
  EXPECT_EQ(database->GetUserInfoJson(7), "{}");
}

TEST_F(DBUtilTest, AKillBetweenTwoCommitsLosesNoOlderRecordAndLeavesNoToken) {
  constexpr int players = 250, last = 220;
  for (int player = 1; player <= players; ++player) database->InsertUserInfo(player, "old");
  waitForWorker();
  std::string left;  // on the disk by a kill
  for (int player = 1; player <= players; ++player)
    database->InsertUserInfo(player, [&, player] {
      // Runs on the worker when the record of player 220 is due, and copies the file as a kill at
      // that moment would leave it.
      if (player == last) left = files::read(path).value_or("");
      return std::string(R"({"login_token":"secret"})");
    });
  waitForWorker();
  EXPECT_EQ(left.find("secret"), std::string::npos);

  database->closeDB();
  files::write(path, left);
  database->openDB();
  int renewed = 0;
  for (int player = 1; player <= players; ++player) {
    const std::string record = database->GetUserInfoJson(player);
    EXPECT_FALSE(record.empty()) << player;
    renewed += record != "old";
  }
  // The worker commits in groups: at least 100 of the 219 records before the copy must be in it,
  // but 220 itself can't be, as its text did not exist yet.
  EXPECT_GE(renewed, 100);
  EXPECT_LT(renewed, last);
}

TEST_F(DBUtilTest, WhatAnotherUserSawIsForgottenAtOnceAndForGood) {
  for (const bool endsAtOnce : {false, true}) {
    database->InsertUserInfo(7, "{}");
    waitForWorker();
    database->forgetPlayers();
    EXPECT_EQ(database->GetUserInfoJson(7), "");
    // The first round writes another record before the restart. The second restarts at once, so
    // the forgetting must last without a later write, and it also takes player 8, left from the
    // first round.
    if (!endsAtOnce) {
      database->InsertUserInfo(8, "{}");
      waitForWorker();
    }
    restart();
    EXPECT_EQ(sql("select ifnull(group_concat(id), '') from UserInfo"), endsAtOnce ? "" : "8");
  }
}

TEST_F(DBUtilTest, OnlyWhatCameBeforeIsForgotten) {
  std::promise<void> isWriting, goOn;
  database->InsertUserInfo(7, [&] {
    isWriting.set_value();
    goOn.get_future().wait();
    return std::string("{}");
  });
  database->InsertUserInfo(8, "{}");
  // Now the worker is held inside the record of 7 while 8 waits behind it. Both were handed over
  // before forgetPlayers() and must vanish, though neither is written yet; 9 comes after it and
  // stays.
  isWriting.get_future().wait();
  database->forgetPlayers();
  database->InsertUserInfo(9, "{}");
  goOn.set_value();
  waitForWorker();
  EXPECT_EQ(sql("select ifnull(group_concat(id), '') from UserInfo"), "9");
}

TEST_F(DBUtilTest, StoresNoLoginToken) {
  database->InsertUserInfo(7, R"({"id":7,"device_info":{"login_token":"secret","byname":"TV"}})");
  waitForWorker();
  const std::string kept = database->GetUserInfoJson(7);
  EXPECT_EQ(kept.find("secret"), std::string::npos);
  EXPECT_NE(kept.find("TV"), std::string::npos);
}

TEST_F(DBUtilTest, RemembersMarks) {
  // The quote would end an SQL literal if the sign were pasted into a statement.
  const std::string sign = "new'); drop table UserInfo;--";
  EXPECT_FALSE(database->HasHomepageNewFlagSign(sign));
  database->InsertHomepageNewFlagSign(sign);
  database->InsertHomepageNewFlagSign(sign);
  database->InsertHomepageNewFlagSign("");
  EXPECT_TRUE(database->HasHomepageNewFlagSign(sign));
  EXPECT_EQ(sql("select count(*) from HomepageNewFlagSign"), "1");
}

TEST_F(DBUtilTest, AnOlderVersionsTablesAreMadeAnew) {
  EXPECT_EQ(sql("select DbVerSion from VersionTable where id=1"), "1");
  database->InsertHomepageNewFlagSign("seen");
  restart();
  EXPECT_TRUE(database->HasHomepageNewFlagSign("seen"));
  // A version other than the expected one makes the next opening build the tables anew, whereas
  // the restart before, with a matching version, kept the mark.
  sql("update VersionTable set DbVerSion='0'");
  restart();
  EXPECT_FALSE(database->HasHomepageNewFlagSign("seen"));
  EXPECT_EQ(sql("select DbVerSion from VersionTable where id=1"), "1");
}

TEST_F(DBUtilTest, StartsAnewWithADamagedFile) {
  database->closeDB();
  files::write(path, std::string(5000, '?'));
  database->openDB();
  database->InsertHomepageNewFlagSign("seen");
  EXPECT_TRUE(database->HasHomepageNewFlagSign("seen"));
  // The unreadable file was moved aside under this name. Removing it proves that it was there, and
  // cleans up what TearDown doesn't know of.
  EXPECT_TRUE(files::remove(path + ".damaged"));
}

TEST_F(DBUtilTest, ReadsAsEmptyWithoutADatabase) {
  database->InsertHomepageNewFlagSign("seen");
  database->closeDB();
  database->InsertUserInfo(7, "{}");
  waitForWorker();
  EXPECT_EQ(database->GetUserInfoJson(7), "");
  EXPECT_FALSE(database->HasHomepageNewFlagSign("seen"));
}
