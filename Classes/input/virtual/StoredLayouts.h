#pragma once

#include "core/Events.h"
#include "input/virtual/ControllerLayout.h"

namespace Json {
class Value;
}

namespace events {
/// The service's list of layouts has come.
inline constexpr EventOf<> VGC_MANAGEMENT_UPDATE_LIST{"VGC_MANAGEMENT_UPDATE_LIST"};
}  // namespace events

struct CustomConfig {
  std::string name;
  std::string text;  ///< a ControllerLayout

  bool operator==(const CustomConfig&) const = default;
};

/// The user's layouts of the on-screen controller. The service keeps them, and gets the whole list after each change;
/// which one is in use is a setting of the device. What the service doesn't have yet waits on the device, by account.
class CustomVirtualGameControllerManagement {
 public:
  static CustomVirtualGameControllerManagement* getInstance();

  /// The present user's. Until the service's own list has come, it holds what waits on the device.
  std::vector<CustomConfig>& getConfig();
  std::string getCurrentConfigName() const;
  /// -1 when there is none. Of namesakes the first counts.
  int getConfigIndexByName(const std::string& name);
  bool isNameInConfig(const std::string& name) { return getConfigIndexByName(name) >= 0; }
  /// Else the first of the list, else the default layout: a game can be played without the service's list.
  std::string getConfigByName(const std::string& name);
  /// Null when the list doesn't have it.
  CustomConfig* getCurrentCustomConfig();
  /// Adds to a name that is taken. Also while the service's list hasn't come: the new layout would later replace a
  /// namesake there.
  std::string nameOfNew(std::string name);
  /// With all namesakes.
  bool deleteConfigByName(const std::string& name);
  /// Replaces the layout in use, or adds a new one beside it if it is damaged, and uploads.
  void saveCurrent(const std::string& text);
  enum class Kept { byTheService, onTheDevice, untilTheEnd };
  /// Tells where the layouts are kept once the upload that is under way, if any, has ended.
  void whenKept(std::function<void(Kept)> tell);
  void clear();
  /// Its name is "NULL" until the service has sent it.
  const CustomConfig* getDefaultConfig() const { return &default_; }

  void updateFromWeb();
  void updateDefaultConfig();
  /// The list is the account's own. Nothing is uploaded before it has come.
  bool isDownloaded() const;
  /// Uploads what was changed here, with what other devices have changed since the last list came.
  void postToWeb();
  Json::Value mergeDifferentJson();

 private:
  CustomVirtualGameControllerManagement() = default;
  void take(std::vector<CustomConfig> downloaded);
  void merge(std::vector<CustomConfig> downloaded);
  std::string freeName(std::string name);
  bool waitsForUpload();
  void upload();
  void uploaded(const std::vector<CustomConfig>& list, bool accepted);
  void tellWhereKept();
  std::vector<CustomConfig> unsynced();
  void keepUnsynced();

  std::vector<CustomConfig> layouts_;
  std::vector<CustomConfig> synced_;  // what the service has
  bool isKept_ = true;                // the device or the service has them all
  std::function<void(Kept)> tell_;
  CustomConfig default_{"NULL", ""};
  std::optional<int> account_;  // whose list it is
  bool isDownloaded_ = false;
  bool changedMeanwhile_ = false;
};

inline CustomVirtualGameControllerManagement& storedLayouts() {
  return *CustomVirtualGameControllerManagement::getInstance();
}

/// The default one in place of one that is damaged, which stays stored.
std::optional<ControllerLayout> layoutNamed(const std::string& name);
std::optional<ControllerLayout> currentLayout();
/// Of the layout in use, in percent.
float controllerOpacity();
/// Tells the user where the saved layout is kept.
void announceSavedLayout();
