#pragma once

#include <functional>
#include <string>

/// What transfers and web requests need to know of the client. The application fills it before the first
/// transfer; the functions are called from any thread, `relogin` from the main thread.
struct ClientInfo {
  using Text = std::function<std::string()>;
  using Check = std::function<bool()>;

  Text webUrl = [] { return std::string(); };  ///< scheme and host of the web API, without a trailing slash
  Text deviceId = webUrl;                      ///< the id under which the account knows the device
  Text hardwareId = webUrl;                    ///< the id of the device itself
  Text newDeviceId = webUrl;
  Text loginToken = webUrl;
  Text channelName = webUrl;
  Check isEnglishClient = [] { return false; };
  Check isTibrexo = isEnglishClient;
  std::function<void(const std::string& message)> relogin = [](const std::string&) {};  ///< the login has expired

  /// In seconds. A transfer in which nothing moves for longer has failed, whatever its own limit.
  long longestSilence = 30;

  std::string certificates;      ///< file of trusted certificates; empty for the system's own
  std::string partnerProxy;      ///< host:port through which the partner channel sends everything
  std::string imageHost;         ///< in downloads of the partner channel this host name ...
  std::string partnerImageHost;  ///< ... becomes this one

  bool isProxiedPartner() const { return channelName().find("kelmorastudin") != std::string::npos; }

  static ClientInfo& get();
};
