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
};

/// The user's layouts of the on-screen controller. The service keeps them, and gets the whole list after each change;
/// which one is in use is a setting of the device.
class CustomVirtualGameControllerManagement {
 public:
  static CustomVirtualGameControllerManagement* getInstance();

  std::vector<CustomConfig>& getConfig() { return layouts_; }
  std::string getCurrentConfigName() const;
  /// -1 when there is none. Of namesakes the first counts.
  int getConfigIndexByName(const std::string& name) const;
  bool isNameInConfig(const std::string& name) const { return getConfigIndexByName(name) >= 0; }
  /// Else the first of the list, else the default layout: a game can be played without the service's list.
  std::string getConfigByName(const std::string& name) const;
  /// Null when the list doesn't have it.
  CustomConfig* getCurrentCustomConfig();
  /// With all namesakes.
  bool deleteConfigByName(const std::string& name);
  /// Replaces the layout in use, and uploads.
  void saveCurrent(const std::string& text);
  void clear();
  /// Its name is "NULL" until the service has sent it.
  const CustomConfig* getDefaultConfig() const { return &default_; }

  void updateFromWeb();
  void updateDefaultConfig();
  /// The list is the account's own. Until then nothing is uploaded, which would wipe what the service has.
  bool isDownloaded() const;
  void postToWeb();
  Json::Value mergeDifferentJson() const;

 private:
  CustomVirtualGameControllerManagement() = default;
  void take(std::vector<CustomConfig> downloaded);

  std::vector<CustomConfig> layouts_;
  CustomConfig default_{"NULL", ""};
  std::optional<int> account_;  // whose list was downloaded
  bool changedMeanwhile_ = false;
};

inline CustomVirtualGameControllerManagement& storedLayouts() {
  return *CustomVirtualGameControllerManagement::getInstance();
}

/// Nothing when it is damaged.
std::optional<ControllerLayout> currentLayout();
/// Of the layout in use, in percent.
float controllerOpacity();
/// Tells the user that a layout is saved, or that it lasts only as long as the client runs.
void announceSavedLayout();
