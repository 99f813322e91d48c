#pragma once

#include <atomic>

#include "core/Base.h"
#include "core/threads/Guarded.h"

// What this edition of the client offers, by the channel that it is distributed through ...
/// Also "tibrexo_tv" and the like. The plain "tibrexo" has a web service of its own and fewer screens: what is meant
/// for it alone compares the whole name.
bool IsTibrexo();
bool IsDorix();
bool IsEnglishClient();
bool NotShowWx();
bool hasWeChatLogin();
bool UseChannelPay();
bool HideTaoBaoCode();
bool ToRechargeNotChargePoint();
/// Has the screens that tell of memberships and sell them.
bool hasMembershipScreens();

/// ... and by what the service and the device say. The Java side writes some of it on its own threads.
struct Utils {
  inline static std::atomic<bool> ISPHONE = false;
  inline static bool NotSupportChat = true;
  inline static bool NotSupportShare = true;
  inline static std::string BuyRateStr;  ///< stands beside the prices of games
  inline static bool CanReportNorvaAnalytics = true;
  inline static std::string AdCheckPoint;  ///< of the last interstitial advertisement
  inline static std::atomic<bool> VideoAdLoading = false;
  inline static std::atomic<bool> VideoAdLoadFinish = false;
  inline static std::atomic<bool> VideoAdLoadFaile = false;
  inline static std::atomic<bool> _Mutex = false;   ///< profiles of chat partners are being looked up
  inline static std::atomic<bool> _Mutex2 = false;  ///< their relations to the user are
  inline static Guarded<std::string> AndroidDeviceIdPartOf;
};

bool NotSuportChat();
bool NotSuportShare();
