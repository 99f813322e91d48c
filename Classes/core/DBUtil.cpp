/*
 * Keeps players' records, homepage signs and a schema version in one SQLite file. A player's
 * record first waits in memory, from where jobs on the work thread write it in batches; a read
 * looks there before it asks the file. mutex_ covers the database and is taken again by nested
 * calls, so it must be recursive. unwrittenMutex_ covers the waiting records. Whoever needs both
 * takes mutex_ first or locks them together, as the opposite order could deadlock. Without an open
 * database, statements fail and reads find nothing.
 */
#include "core/DBUtil.h"

#include <json/json.h>
#include <sqlite3.h>
#include <sys/stat.h>

#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/WorkThread.h"
#include "protocol/Json.h"

namespace {

constexpr char changeFailed[] = "插入记录失败，错误码:%d ，错误原因:%s\n";
constexpr char tableFailed[] = "创建表失败，错误码:%d ，错误原因:%s\n";

// Goes through nested objects and arrays too, and empties the value but keeps the member.
void removeTokens(Json::Value& value) {
  if (value.isObject() && value.isMember("login_token")) value["login_token"] = "";
  if (value.isObject() || value.isArray())
    for (Json::Value& member : value) removeTokens(member);
}

std::string withoutTokens(const std::string& json) {
  Json::Value record;
  // The plain search spares most work: a text without that word needs no parsing.
  if (json.find("login_token") == std::string::npos || !ptc::parseJson(json, record)) return json;
  removeTokens(record);
  return ptc::writeJson(record);
}

}  // namespace

DBUtil* DBUtil::getInstance() {
  // Never destroyed: background jobs may still ask while the process ends.
  static DBUtil* instance = [] {
    auto* database = new DBUtil;
    database->openDB();
    return database;
  }();
  return instance;
}

void DBUtil::openDB() {
  std::lock_guard lock(mutex_);
  if (database_) return;
  const std::string path = files::writablePath() + "NorvaClientDb.db";
  LOG(INFO) << "DB PATH===" << path;
  int result = openFile(path);
  if (result == SQLITE_NOTADB || result == SQLITE_CORRUPT) {
    LOG(ERROR) << "The database is damaged and starts anew; the old one is kept as " << path << ".damaged";
    // The file has to be closed before it is renamed; the next openFile() then finds none at this
    // path and creates it.
    closeDB();
    files::rename(path, path + ".damaged");
    result = openFile(path);
  }
  LOG(INFO) << "OPEN DB==" << result;
  if (result != SQLITE_OK) {
    LOG(INFO) << sf("打开数据库失败，错误码:%d ，错误原因:%s\n", result, sqlite3_errmsg(database_));
    // Even a failed open can leave a handle to release. With database_ null, run() refuses each
    // later statement.
    closeDB();
    return;
  }
  run("begin", {}, nullptr);  // a crash leaves the old tables
  updateSchema();
  forgetOldPlayers();
  run("commit", {}, nullptr);
}

// Keeps the mostPlayers players saved last. Each save gives a player a new highest age, so the
// order by age is that of the last saves. createTable() is true only when the table is new, and so
// the ids are copied over just once.
void DBUtil::forgetOldPlayers() {
  // Only the small table is read: each start waits for it.
  if (createTable("create table UserInfoAge (age integer primary key autoincrement, id integer unique);",
                  "UserInfoAge"))
    run("insert into UserInfoAge (id) select id from UserInfo", {}, nullptr);  // of an earlier version
  // UserInfo comes first: both deletions take the surplus ids from UserInfoAge, which the second
  // one removes. "limit -1" means no limit and is there because SQLite allows an offset only after
  // a limit.
  for (const std::string table : {"UserInfo", "UserInfoAge"})
    run("delete from " + table + " where id in (select id from UserInfoAge order by age desc limit -1 offset ?)",
        {mostPlayers}, nullptr);
}

// sqlite3_open() doesn't read the file yet, so damage shows only at the first query, which is why
// one is run here.
int DBUtil::openFile(const std::string& path) {
  const int result = sqlite3_open(path.c_str(), &database_);
  chmod(path.c_str(), 0600);                                                                 // it tells of people
  return result == SQLITE_OK ? run("select name from sqlite_master", {}, nullptr) : result;  // the first to read it
}

void DBUtil::closeDB() {
  std::scoped_lock lock(mutex_, unwrittenMutex_);
  removeForgotten();
  unwritten_.clear();
  untried_.clear();
  sqlite3_close(database_);
  database_ = nullptr;
}

// A stored version below DB_VERSION drops both data tables, and the calls at the end create them
// empty. With a current version those calls find the tables and do nothing.
void DBUtil::updateSchema() {
  const std::string version = std::to_string(DB_VERSION);
  if (createTable("create table VersionTable (id integer primary key,DbVerSion varchar);", "VersionTable")) {
    insertData("insert into VersionTable (id,DbVerSion) values (?,?)", {1, version});
  } else {
    const Record stored = getDataInfo("select id,DbVerSion from VersionTable where id=?", {1});
    if (stored.found && std::atoi(stored.text.c_str()) < DB_VERSION) {
      deleteTable("drop table UserInfo", "UserInfo");
      deleteTable("drop table HomepageNewFlagSign", "HomepageNewFlagSign");
    }
    // Also writes the version when its row is missing, as store() inserts what it can't find.
    if (!stored.found || std::atoi(stored.text.c_str()) < DB_VERSION) store("VersionTable", "DbVerSion", 1, version);
  }
  createTable("create table UserInfo (id integer primary key,userinfoJson varchar);", "UserInfo");
  createTable("create table HomepageNewFlagSign (id integer primary key autoincrement, sign varchar);",
              "HomepageNewFlagSign");
}

// Memory is emptied at once, but the tables on the work thread, so the caller doesn't wait for the
// disk. Until then areForgotten_ makes GetUserInfoJson() hide the old rows.
void DBUtil::forgetPlayers() {
  {
    std::lock_guard lock(unwrittenMutex_);
    unwritten_.clear();
    untried_.clear();
    areForgotten_ = true;
  }
  WorkThread::post([this] {
    std::lock_guard lock(mutex_);
    removeForgotten();
  });
}

// The caller holds mutex_. The flag falls after the deletion, so readers never see the old rows in
// between, and a second call does nothing.
void DBUtil::removeForgotten() {
  if (!areForgotten_) return;
  for (const std::string table : {"UserInfo", "UserInfoAge"}) updateData("delete from " + table, {});
  areForgotten_ = false;
}

void DBUtil::InsertUserInfo(int accountId, const std::string& json) {
  InsertUserInfo(accountId, [json] { return json; });
}

// `json` may be called more than once, on the work thread or by a reader, so it must not depend on
// a thread or on data that changes.
void DBUtil::InsertUserInfo(int accountId, std::function<std::string()> json) {
  if (accountId < 1) return;
  const auto record = [json = std::move(json)] { return withoutTokens(json()); };
  {
    std::lock_guard lock(unwrittenMutex_);
    // Replaces an older record still waiting for this account. The new pointer also serves as its
    // identity, by which writePlayers() notices the change.
    unwritten_[accountId] = std::make_shared<const std::function<std::string()>>(record);
    untried_.push_back(accountId);
  }
  WorkThread::post([this] { writePlayers(); });
}

// Writes one batch per job. If 250 players are waiting, three jobs take 100, 100 and 50, and the
// jobs left over find nothing. The texts are made before mutex_ is taken, so readers of the
// database don't wait for that.
void DBUtil::writePlayers() {
  constexpr size_t most = 100;  // each commit waits for the disk, and whoever reads waits for the commit
  struct Player {
    int account;
    Text record;
    std::string text;
    bool isStored;
  };
  std::vector<Player> players;
  {
    std::lock_guard lock(unwrittenMutex_);
    const auto end = untried_.begin() + std::min(untried_.size(), most);
    for (auto account = untried_.begin(); account != end; ++account)
      if (const auto kept = unwritten_.find(*account); kept != unwritten_.end())
        players.push_back({kept->first, kept->second, "", false});
    untried_.erase(untried_.begin(), end);
  }
  if (players.empty()) return;
  for (Player& player : players) player.text = UrlEncode2((*player.record)());

  // The caller holds unwrittenMutex_. Comparing pointers tells a renewed record from the one taken
  // here.
  const auto isUnwritten = [this](const Player& player) {
    const auto kept = unwritten_.find(player.account);
    return kept != unwritten_.end() && kept->second == player.record;
  };
  std::lock_guard writing(mutex_);
  // Before the new rows, or the pending deletion would take them along.
  removeForgotten();
  {
    std::lock_guard lock(unwrittenMutex_);
    std::erase_if(players, std::not_fn(isUnwritten));  // forgotten or renewed meanwhile
  }
  // One transaction for the batch, so the disk is waited for once and not per player.
  run("begin", {}, nullptr);
  for (Player& player : players) {
    player.isStored = store("UserInfo", "userinfoJson", player.account, player.text);
    run("insert or replace into UserInfoAge (id) values (?)", {player.account}, nullptr);
  }
  const bool isCommitted = run("commit", {}, nullptr) == SQLITE_OK;
  std::lock_guard lock(unwrittenMutex_);
  // A record leaves memory only when its row and the commit have succeeded, or when there is no
  // database to write it to. One that stays is still found by readers, and the next save of that
  // player tries again. One renewed meanwhile stays for its own job.
  for (const Player& player : players)  // without room on the disk it stays here
    if (isUnwritten(player) && (!database_ || (isCommitted && player.isStored))) unwritten_.erase(player.account);
}

std::string DBUtil::GetUserInfoJson(int accountId) {
  if (accountId < 1) return {};
  Text unwritten;
  {
    std::lock_guard lock(unwrittenMutex_);
    if (const auto kept = unwritten_.find(accountId); kept != unwritten_.end()) unwritten = kept->second;
    // The rows still in the table are due for deletion, so they count as gone.
    if (!unwritten && areForgotten_) return {};
  }
  // Called after the lock is released, as making the text may take a while and would hold up
  // whoever saves.
  if (unwritten) return (*unwritten)();
  // Undoes the encoding with which writePlayers() stores the text; a waiting record has none yet.
  return UrlDecode(getDataInfo("select id,userinfoJson from UserInfo where id=?", {accountId}).text);
}

bool DBUtil::HasHomepageNewFlagSign(const std::string& sign) {
  return getDataInfo("select id,sign from HomepageNewFlagSign where sign=?", {sign}).found;
}

void DBUtil::InsertHomepageNewFlagSign(const std::string& sign) {
  // An empty sign or one already there is left out, so the table doesn't grow with repeats.
  if (sign.empty() || HasHomepageNewFlagSign(sign)) return;
  insertData("insert into HomepageNewFlagSign (sign) values (?)", {sign});
}

// Updates the row with this id or inserts it, also when the update fails. The lock spans both
// steps, so no other thread can add the row in between. Table and column names are joined into the
// statement because placeholders can stand only for values.
bool DBUtil::store(const std::string& table, const std::string& column, int id, const std::string& text) {
  std::lock_guard lock(mutex_);
  if (getDataInfo("select id," + column + " from " + table + " where id=?", {id}).found) {
    if (updateData("update " + table + " set " + column + "=? where id=?", {text, id}) == SQLITE_OK) return true;
    LOG(INFO) << "更新数据失败，尝试插入一条新数据";
  } else {
    LOG(INFO) << "尝试插入一条新数据";
  }
  return updateData("insert into " + table + " (id," + column + ") values (?,?)", {id, text}) == SQLITE_OK;
}

// True only if the table was created now; false if it existed or the statement failed.
bool DBUtil::createTable(const std::string& statement, const std::string& table) {
  std::lock_guard lock(mutex_);
  if (tableIsExist(table)) return false;
  const int result = run(statement, {}, nullptr);
  if (result != SQLITE_OK) LOG(INFO) << sf(tableFailed, result, sqlite3_errmsg(database_));
  return result == SQLITE_OK;
}

void DBUtil::deleteTable(const std::string& statement, const std::string& table) {
  std::lock_guard lock(mutex_);
  if (!tableIsExist(table)) return;
  const int result = run(statement, {}, nullptr);
  if (result != SQLITE_OK) LOG(INFO) << sf(tableFailed, result, sqlite3_errmsg(database_));
}

bool DBUtil::tableIsExist(const std::string& table) {
  Record record;
  // The 1 fills the first column, as run() reads a number there and the text from the second.
  run("select 1,name from sqlite_master where type='table' and name=?", {table}, &record);
  return record.found;
}

void DBUtil::insertData(const std::string& statement, const Values& values) {
  updateData(statement, values);
}

int DBUtil::updateData(const std::string& statement, const Values& values) {
  std::lock_guard lock(mutex_);
  const int result = run(statement, values, nullptr);
  if (result != SQLITE_OK) LOG(INFO) << sf(changeFailed, result, sqlite3_errmsg(database_));
  return result;
}

// The statement must select a number first and a text second. If several rows match, the last one
// stays; if none does or the query fails, `found` keeps its default.
DBUtil::Record DBUtil::getDataInfo(const std::string& statement, const Values& values) {
  Record record;
  run(statement, values, &record);
  return record;
}

// Runs one statement with its values bound in order, and gives SQLITE_OK when it has run to its
// end. Rows are read only if the caller passes a record.
int DBUtil::run(const std::string& statement, const Values& values, Record* record) {
  std::lock_guard lock(mutex_);
  if (!database_) return SQLITE_MISUSE;
  sqlite3_stmt* prepared = nullptr;
  int result = sqlite3_prepare_v2(database_, statement.c_str(), -1, &prepared, nullptr);
  for (size_t i = 0; i < values.size() && result == SQLITE_OK; ++i) {
    // SQLite counts placeholders from 1.
    const int place = static_cast<int>(i) + 1;
    if (const int* number = std::get_if<int>(&values[i]))
      result = sqlite3_bind_int(prepared, place, *number);
    else
      result = sqlite3_bind_text(prepared, place, std::get<std::string>(values[i]).c_str(), -1, SQLITE_STATIC);
  }
  if (result == SQLITE_OK) {
    while ((result = sqlite3_step(prepared)) == SQLITE_ROW) {
      if (!record) continue;
      LOG(INFO) << "n_column:" << sqlite3_column_count(prepared);
      // A null column gives a null pointer, which becomes an empty text.
      const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(prepared, 1));
      *record = {sqlite3_column_int(prepared, 0), text ? text : "", true};
    }
    // SQLITE_DONE is how a step reports success, so callers need to compare with SQLITE_OK only.
    if (result == SQLITE_DONE) result = SQLITE_OK;
  }
  // Also reached after an error, and harmless if preparing failed and left a null statement. The
  // bound texts aren't copied, so `values` has to live until here.
  sqlite3_finalize(prepared);
  return result;
}
