/*
 * Keeps a list in a file below its account's folder, and writes long ones on a worker.
 */
#include "catalog/games/StoredList.h"

#include "base/Workers.h"
#include "core/user/MyUser.h"

static std::string folder() {
  return files::writablePath() + "GameLists/";
}

// The account is fixed here, so a write that runs late still goes to the folder of whoever the
// list belongs to.
StoredList::StoredList(std::string name) : account_(std::to_string(MyUser::getAccountID())), name_(std::move(name)) {}

std::string StoredList::path() const {
  return folder() + account_ + "/" + name_;
}

void StoredList::write(const std::string& body) const {
  if (!isLong(std::ssize(body))) return replace(body);
  // Copies both, as the caller's may be gone.
  runAside([list = *this, body] { list.replace(body); });
}

void StoredList::replace(const std::string& body) const {
  for (const std::string& other : files::list(folder()))
    if (other != account_) files::remove(folder() + other);
  files::createFolder(folder() + account_);
  files::write(path(), body);
  KeyValueStore::getInstance().remove(account_ + "_" + name_);  // where earlier versions kept it
}
