#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol6.h"

/// The skins of profile pages: which the user has, which they use, and the pictures of the one that shows. Main thread.
///
/// What keeps the user waiting belongs to its owner, by default the screen on show, and ends with it.
class SkinManagement {
 public:
  static SkinManagement* getInstance();

  /// `done` gets a good reply only.
  void getUserSkin(std::function<void(const ptc::GetUserSkin::response&)> done, Node* owner = nullptr);
  /// Nobody waits for it; `done` runs if the service agrees, else `failed`, unless the login has ended.
  void reportUserSkin(const std::string& skinId, std::function<void()> done = nullptr,
                      std::function<void()> failed = nullptr);
  /// Makes the skin's frames known by their names, in place of the last skin's. When they can't be had, or another skin
  /// was asked for meanwhile, nothing changes and `done` isn't called.
  void loadSpriteFrame(const ptc::skin& skin, std::function<void(const ptc::skin&)> done, Node* owner = nullptr);
  void removeSkinSpriteFrameCache();

 private:
  SkinManagement() = default;
  bool takeSheet(const std::string& plistPath, const std::string& picturePath);

  std::vector<std::string> frameNames_;
  int latestLoad_ = 0;
};
