/*
 * Reads and writes whole lists as files in the folder of the current account, which is asked for
 * anew in each call.
 */
#include "catalog/games/StoredLists.h"

#include "core/user/MyUser.h"

namespace {
std::string folder() {
  return files::writablePath() + "GameLists/";
}
std::string account() {
  return std::to_string(MyUser::getAccountID());
}
}  // namespace

std::string storedLists::read(const std::string& name) {
  return files::read(folder() + account() + "/" + name).value_or("");
}

void storedLists::write(const std::string& name, const std::string& body) {
  // Storing a list for one account removes the folders of the others, so one account's lists
  // remain.
  for (const std::string& other : files::list(folder()))
    if (other != account()) files::remove(folder() + other);
  files::createFolder(folder() + account());
  files::write(folder() + account() + "/" + name, body);
  KeyValueStore::getInstance().remove(account() + "_" + name);  // where earlier versions kept it
}
