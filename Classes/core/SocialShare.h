#pragma once

#include "core/Base.h"
#include "java/Share.h"

/// As the kit numbers them.
enum SharePlatform { SHARE_WEIBO, SHARE_WECHAT, SHARE_WECHAT_MOMENTS, SHARE_QQ, SHARE_QZONE };

/// Sharing to other apps, set up with the client's accounts there.
Share* getUmSocialSdk();
