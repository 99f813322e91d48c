/*
 * Stores what the user has seen as numbers in the key-value store, one key for a region, a game, a
 * game's saves or a single save. For games and saves a key has three states: 0 is new, 1 is seen,
 * and a missing key reads as 2. The mark functions move a key from missing to new, and the see
 * functions from new to seen. The object itself holds no data, so destroying it loses no marks.
 */
#include "tasks/ReddotManager.h"

#include <mutex>

#include "core/text/NorvaLanguage.h"

namespace {

// Must differ from 0 and 1, the two values that write can store.
constexpr int never = 2;  // what a key that was never written reads as

// These texts are the stored format.
std::string regionKey(int region) {
  return sf("ReddotManager::SetRegionStatus_%d", region);
}
std::string gameKey(int game) {
  return sf("ReddotManager::setNewGameStatus_%d", game);
}
std::string serialKey(int game) {
  return sf("ReddotManager::setNewSerialStatus%d", game);
}
std::string serialKey(int game, int chargepoint) {
  return sf("ReddotManager::setNewSerialStatus%d_%d", game, chargepoint);
}

void write(const std::string& key, bool flag) {
  KeyValueStore::getInstance().setInt(key, flag);
}
int read(const std::string& key, int fallback = never) {
  return KeyValueStore::getInstance().getInt(key, fallback);
}

// Guards making and destroying the instance, not the use of the pointer handed out: that one is
// invalid after Destroy.
std::mutex mutex;
std::unique_ptr<ReddotManager> instance;

}  // namespace

ReddotManager* ReddotManager::getInstance() {
  std::lock_guard lock(mutex);
  if (!instance) instance.reset(new ReddotManager);
  return instance.get();
}

void ReddotManager::Destroy() {
  std::lock_guard lock(mutex);
  instance.reset();
}

void ReddotManager::SetRegionStatus(int regionId, bool flag) {
  write(regionKey(regionId), flag);
}
bool ReddotManager::GetRegionStatus(int regionId) const {
  // Regions work the other way round from games: true means not seen yet, and a missing key reads
  // as 1.
  return read(regionKey(regionId), 1) == 1;
}

void ReddotManager::setNewGameStatus(int gameId, bool seen) {
  write(gameKey(gameId), seen);
}
bool ReddotManager::getNewGameStatus(int gameId) const {
  // A missing key reads as 2 and so counts as seen.
  return read(gameKey(gameId)) != 0;
}

void ReddotManager::setNewSerialStatus(int gameId, bool seen) {
  write(serialKey(gameId), seen);
}
bool ReddotManager::getNewSerialStatus(int gameId) const {
  return read(serialKey(gameId)) != 0;
}

void ReddotManager::setNewSerialStatus(int gameId, int chargepointId, bool seen) {
  write(serialKey(gameId, chargepointId), seen);
}
bool ReddotManager::getNewSerialStatus(int gameId, int chargepointId) const {
  return read(serialKey(gameId, chargepointId)) != 0;
}

void ReddotManager::markNewGame(int gameId) {
  if (read(gameKey(gameId)) == never) setNewGameStatus(gameId, false);
}

// The first sight of a save also makes the game's own key new again, even if the user had seen its
// earlier saves. A save that is already known returns early; otherwise each repeated call would
// bring the mark back.
void ReddotManager::markNewSerial(int gameId, int chargepointId) {
  if (read(serialKey(gameId, chargepointId)) != never) return;
  setNewSerialStatus(gameId, chargepointId, false);
  setNewSerialStatus(gameId, false);
}

void ReddotManager::seeGame(int gameId) {
  if (read(gameKey(gameId)) != never) setNewGameStatus(gameId, true);
}

// Changes the key for the game as a whole; those of its single saves stay as they are.
void ReddotManager::seeSerials(int gameId) {
  if (read(serialKey(gameId)) != never) setNewSerialStatus(gameId, true);
}
