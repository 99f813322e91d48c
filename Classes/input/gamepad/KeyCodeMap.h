#pragma once

#include <map>

#include "core/Base.h"

/// While above 0, the left stick also presses the d-pad's buttons. A running game lowers it, which doesn't touch the
/// dialogs above.
inline int s_joystickMapDpadFlagRef = 1;

/// Repairs a gamepad that reports wrong keys: for each key that the client knows, the key that the pad sends for it.
class KeyCodeMap {
 public:
  using Keys = std::map<int, int>;

  explicit KeyCodeMap(const std::string& fingerprint);

  /// What the client sees when the pad sends this key; 0 for a key without a place.
  int reportedKey(int sent) const;

  /// Edits count once they are saved; these two drop them. Without a file that is the default.
  void setKeyCodeMapFromFile();
  void setDefault() { setControllerKeyMap(defaultKeys()); }
  /// False when the file can't be written; the edits stay then, and don't count.
  [[nodiscard]] bool save();

  /// The user pressed `pressed` for the key `target`. Gives 0 when that was so already, the other key when the two
  /// changed places, and -1 when no key had it.
  int setControllerKeyMap(int target, int pressed);
  void setControllerKeyMap(const Keys& keys) { activeMap_ = workingMap_ = keys; }
  const Keys& getWorkingMap() const { return workingMap_; }

 private:
  static Keys defaultKeys();

  const std::string path_;
  Keys activeMap_, workingMap_;
};

/// The maps of all gamepads, by what the physical device says of itself.
class KeyCodeMapManager {
 public:
  static KeyCodeMapManager* getInstance();
  KeyCodeMap& loadKeyCodeMap(const std::string& fingerprint);

  /// For the engine's hook: the key that an event of this controller is to carry.
  int translate(Controller& controller, int key, float value, bool isAxis);

  /// Events carry the keys that the pads send, while the user is asked to press one.
  bool captureRaw = false;

 private:
  bool isDpad() const;
  void pressDpad(Controller& controller, int back, int forward, float from, float to);

  std::map<std::string, KeyCodeMap> maps_;
  bool pressingDpad_ = false;
};
