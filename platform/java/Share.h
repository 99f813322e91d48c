#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine {

/// Sharing to other apps through the Java side's kit. Main thread only, but for complete().
class Share {
 public:
  /// Platform, status (200: shared), text.
  using Completion = std::function<void(int platform, int status, const std::string& text)>;

  static Share& getInstance();

  /// The client's account at a platform. No host asks for it so far.
  struct Account {
    std::string id, key;
    std::string signOnURL;  ///< where a platform with single sign-on returns to
  };
  void setKeys(int platform, const std::string& id, const std::string& key);
  void setSignOnURL(int platform, const std::string& url) { accounts_[platform].signOnURL = url; }
  void setPlatforms(std::vector<int> platforms) { platforms_ = std::move(platforms); }

  /// Platforms 0 to 4. A new share replaces a completion that still waits.
  void directShare(int platform, const std::string& text, const std::string& title, const std::string& link,
                   const std::string& picture, Completion done);
  /// From the Java side, or from a test. The completion runs on the main thread.
  void complete(int platform, int status, const std::string& text);

  /// How the host shares; without one every share fails.
  struct Request {
    int platform;
    std::string text, title, link, picture;
  };
  void setHost(std::function<void(const Request&)> host) { host_ = std::move(host); }

 private:
  std::map<int, Account> accounts_;
  std::vector<int> platforms_;
  int waitingPlatform_ = 0;
  Completion waiting_;
  std::function<void(const Request&)> host_;
};

}  // namespace engine
