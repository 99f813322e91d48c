/*
 * Starts the services in its constructor and ends them in its destructor, so that they last as
 * long as one object.
 */
#pragma once

#include "core/DBUtil.h"
#include "core/Global.h"
#include "core/Logging.h"
#include "core/RemoteConfig.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/WorkThread.h"
#include "core/user/UserProfile.h"
#include "net/NetHttpCache.h"
#include "net/NetImageCache.h"
#include "net/http/HttpThread.h"

/// All services below the screens, in the order in which the client starts them.
struct Services {
  Services() {
    Logging::getInstance()->Init("NorvaClient");
    NorvaLanguage::getInstance()->setLanguage("zh-CN");
    NetImageCache::getInstance();
    NetHttpCache::getInstance();
    UserProfile::getInstance()->Start();
    HttpThread::getInstance();
    WorkThread::getInstance();
    RemoteConfig::getInstance()->Start();
    Global::init();
    DBUtil::getInstance()->openDB();
  }
  // Not quite the start in reverse: the database closes first, then WorkThread and HttpThread end
  // before the profile and the caches that were started ahead of them. Logging goes last, as it
  // came first.
  ~Services() {
    DBUtil::getInstance()->closeDB();
    WorkThread::Destroy();
    HttpThread::Destroy();
    UserProfile::Destroy();
    NetHttpCache::Destroy();
    NetImageCache::Destroy();
    NorvaLanguage::Destroy();
    RemoteConfig::Destroy();
    Logging::Destroy();
  }
};
