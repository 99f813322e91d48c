#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "event/KeyCodes.h"

namespace engine {

/// A game controller: a pad of the host's, or one that the client made up (on the screen, on a phone).
///
/// Sticks go from -32768 to 32767, right and up positive; triggers from 0 to 255 and count as pressed past 100.
class Controller : public Ref {
 public:
  struct KeyStatus {
    bool pressed = false;
    float value = 0;
    bool analog = false;
  };

  /// A controller that is no device: for events made by hand.
  Controller(std::string name, int deviceId) : name_(std::move(name)), deviceId_(deviceId) {}
  bool init() { return true; }

  const std::string& getDeviceName() const { return name_; }
  int getDeviceId() const { return deviceId_; }
  /// Identifies the physical device; the latest one that an event brought.
  const std::string& getFingerprint() const { return fingerprint_; }

  const KeyStatus& getKeyStatus(int key) const;
  const KeyStatus& getPreviousKeyStatus(int key) const;
  void setKeyStatus(int key, bool pressed, float value, bool analog);

  /// Rumble, 0 to 65535 for each side; 0 and 0 stop it.
  void shock(int left, int right);

  // --- All controllers that are connected. Main thread only.

  /// The host looks for pads only while discovery is on; those already connected stay.
  static void startDiscovery() { discovering_ = true; }
  static void stopDiscovery() { discovering_ = false; }
  static bool isDiscovering() { return discovering_; }
  static const std::vector<RefPtr<Controller>>& getAll();

  // Input of a device by name, id and fingerprint. An unknown device is connected first. Real pads take the same
  // path. Values stay as given.
  static void triggerConnectEvent(const std::string& name, int deviceId, const std::string& fingerprint);
  static void triggerDisconnectEvent(const std::string& name, int deviceId, const std::string& fingerprint);
  static void triggerButtonEvent(const std::string& name, int deviceId, int key, bool pressed,
                                 const std::string& fingerprint, float value = 1, bool analog = false);
  static void triggerAxisEvent(const std::string& name, int deviceId, int key, float value,
                               const std::string& fingerprint, bool analog = true);

  /// Sees the raw code of every button and axis event before anybody else, with the value that it brings (0 or 1
  /// for a button) while the controller still holds the old one. Gives the code to report; may raise other
  /// events first.
  using KeyHook = std::function<int(Controller&, int key, float value, bool isAxis)>;
  static void setKeyHook(KeyHook hook);

  /// How the host makes a device rumble.
  using Rumble = std::function<void(int left, int right)>;
  void setRumble(Rumble rumble) { rumble_ = std::move(rumble); }

 private:
  static constexpr int keyCount = CONTROLLER_KEY_END - JOYSTICK_LEFT_X + 1;
  using Statuses = std::array<KeyStatus, keyCount>;

  static bool hasKey(int key) { return key >= JOYSTICK_LEFT_X && key <= CONTROLLER_KEY_END; }
  static const KeyStatus& statusOf(const Statuses& statuses, int key);
  static RefPtr<Controller> find(const std::string& name, int deviceId);
  static RefPtr<Controller> findOrConnect(const std::string& name, int deviceId, const std::string& fingerprint);
  /// What the hook makes of a raw key.
  int reportedKey(int key, float value, bool isAxis);

  static inline bool discovering_ = false;
  std::string name_;
  int deviceId_;
  std::string fingerprint_;
  Statuses status_, previous_;
  Rumble rumble_;
};

}  // namespace engine
