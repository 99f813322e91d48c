#pragma once

#include <atomic>
#include <map>
#include <mutex>
#include <variant>

#include "core/Base.h"

struct sqlite3;

/// The local database: what other players' records said last, and which marks of the home page the user has seen.
/// Any thread. Without a database everything reads as empty.
class DBUtil {
 public:
  static constexpr int DB_VERSION = 1;
  static constexpr int mostPlayers = 5000;  ///< at the start; those that were kept longest ago go

  /// The first call opens the database.
  static DBUtil* getInstance();
  /// Makes the tables, too; those of an older version are dropped first. A damaged file is put aside. For a start after
  /// closeDB().
  void openDB();
  void closeDB();

  /// Forgets the players' records: they hold the remarks of the user who saw them. Returns at once, too.
  void forgetPlayers();
  /// Keeps a player's record without its login token. Returns at once, and it can be read at once.
  void InsertUserInfo(int accountId, const std::string& json);
  /// The same with a text that the worker makes, or who reads the record before that.
  void InsertUserInfo(int accountId, std::function<std::string()> json);
  /// Empty when nothing is kept.
  std::string GetUserInfoJson(int accountId);

  bool HasHomepageNewFlagSign(const std::string& sign);
  void InsertHomepageNewFlagSign(const std::string& sign);

 private:
  using Text = std::shared_ptr<const std::function<std::string()>>;
  using Values = std::vector<std::variant<int, std::string>>;
  struct Record {
    int id = 0;
    std::string text;
    bool found = false;
  };

  DBUtil() = default;
  int openFile(const std::string& path);
  int run(const std::string& statement, const Values& values, Record* record);
  void updateSchema();
  void forgetOldPlayers();
  /// Updates the row's text, or inserts the row. False when the disk refuses.
  bool store(const std::string& table, const std::string& column, int id, const std::string& text);

  /// On the worker: as many as one commit takes.
  void writePlayers();
  void removeForgotten();

  /// Whether it made the table.
  bool createTable(const std::string& statement, const std::string& table);
  void deleteTable(const std::string& statement, const std::string& table);
  bool tableIsExist(const std::string& table);
  void insertData(const std::string& statement, const Values& values);
  /// SQLite's result code.
  int updateData(const std::string& statement, const Values& values);
  /// The last row that the statement gives.
  Record getDataInfo(const std::string& statement, const Values& values);

  std::recursive_mutex mutex_;
  sqlite3* database_ = nullptr;
  std::atomic<bool> areForgotten_ = false;  // the players' records that the worker has yet to delete
  std::mutex unwrittenMutex_;
  std::map<int, Text> unwritten_;  // players' records that the worker has yet to store, or couldn't
  std::vector<int> untried_;       // whose the worker has yet to store, in the order in which they came
};
