#pragma once

#include "Android/JavaCall.h"
#include "core/Base.h"
#include "core/Events.h"

// Other apps and what they give back, and the app's analytics.

// --- Browser, shop, market

inline constexpr java::Method<void(std::string url)> OpenURL(java::util, "OpenURL");
inline constexpr java::Method<void()> OpenNorvaTaobao(java::util, "OpenTaoBao");
inline constexpr java::Method<void()> UpdateForMarket(java::activity, "UpdateForMarket");
inline constexpr java::Method<bool(std::string package)> CheckAppExistWithPackageName(java::activity,
                                                                                      "CheckAppPackageExist");
inline constexpr java::Method<void(std::string package)> StartAppWithPackageName(java::activity, "StartApp");
/// Downloads a file as the system does it.
inline constexpr java::Method<void(std::string url)> NativeDownFunction(java::activity, "NativeDownFunction");

// --- Photo picker and WeChat login. The answer comes as this event, with a text:
// --- the picture's path, or the authorisation code. Nothing comes when the user cancels. Main thread.

void selectCustomHead(const EventOf<std::string>& event);
void selectCustomBackGroud(const EventOf<std::string>& event);
void SelectFeedBackPic(const EventOf<std::string>& event);
void openWechat(const EventOf<std::string>& event);
/// The Java side's answers, from any thread.
void photoSelected(const std::string& path);
void wechatAuthorised(const std::string& code);

// --- Analytics

inline constexpr java::Method<void(std::string scene)> AnalyticsSceneStart(java::activity, "AnalyticsSceneStart");
inline constexpr java::Method<void(std::string scene)> AnalyticsSceneEnd(java::activity, "AnalyticsSceneEnd");
inline constexpr java::Method<void(std::string event)> AnalyticsEvent(java::activity, "AnalyticsEvent");
inline constexpr java::Method<void(int, int, int)> AnalyticsPay(java::activity, "AnalyticsPay");
inline constexpr java::Method<void(std::string item, int)> AnalyticsBuy(java::activity, "AnalyticsBuy");

// --- The service's own apps

/// They take the login token from this one.
inline constexpr java::Method<void()> UpdateOtherClientToken(java::activity, "PutToClientToken");
/// Announces the phone helper's server in the local network.
void JmDNSStart();
inline constexpr java::Method<void()> JmDNSStop(java::util, "JmDNSStop");
