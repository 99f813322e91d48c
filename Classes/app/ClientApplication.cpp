/*
 * Runs the client from its first log line to its teardown. applicationDidFinishLaunching()
 * prepares folders, services, the window and the first screen in that order, and the destructor
 * takes the services down. A local HTTP server has its own thread, which shares server_ and
 * serverStopped_ with the main one under serverMutex_. Going to the background posts a delayed job
 * to the worker, which ends the process unless a return to the foreground has reset inBackground_.
 */
#include "app/ClientApplication.h"

#include <cstdlib>

#include "Android/Device.h"
#include "Android/Im.h"
#include "app/Subsystems.h"
#include "core/Analytics.h"
#include "core/DBUtil.h"
#include "core/Global.h"
#include "core/Logging.h"
#include "core/RemoteConfig.h"
#include "core/entries/Account.h"
#include "core/events/Core.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/threads/WorkThread.h"
#include "core/update/Updater.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "host/View.h"
#include "input/gamepad/JoystickManager.h"
#include "lobby/NLS.h"
#include "lobby/Server.h"
#include "net/HttpServerUtils.h"
#include "net/NetHttpCache.h"
#include "net/NetImageCache.h"
#include "net/NetVideoCache.h"
#include "net/http/HttpThread.h"
#include "storage/OldFiles.h"
#include "streaming/Library.h"
#include "tasks/ReddotManager.h"
#include "ui/dialog/AlwaysDialogQueue.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HideMenuCheck.h"
#include "voice/GCloudVoice.h"

static void startVoice() {
  const bool tibrexo = Global::getChannelName() == "tibrexo";
  gcloud_voice::VoiceEngine& voice = GetVoiceEngine();
  // One test picks both the id and the key, for they must stay a pair.
  voice.SetAppInfo(Global::getBuildSetting(tibrexo ? "TibrexoVoiceAppID" : "VoiceAppID"),
                   Global::getBuildSetting(tibrexo ? "TibrexoVoiceAppKey" : "VoiceAppKey"),
                   Global::getDeviceID() + "---" + Global::getNewDeviceID());
  voice.Init();
}

ClientApplication::ClientApplication() {
  DiriziDara::Init();
  Logging::getInstance()->Init("NorvaClient");
  Logging::getInstance()->Start();
  LOG(INFO) << DiriziDara::DiriziDaraVersion();
}

// --- Start

bool ClientApplication::applicationDidFinishLaunching() {
  Director& director = Director::getInstance();
  for (const char* folder : {"res", "../res", "../../Resource/res"}) files::addSearchPath(folder);
  files::addResolutionFolder("1080");
  // While the window opens, which takes longer than all the rest.
  Image::loadAhead("image/texturepacker.png");
  NorvaLanguage::getInstance()->setLanguage("zh-CN");
  files::createFolder(GetTempDirtory());
  files::createFolder(GetVoiceDirtory());
  files::removeOldest(GetVoiceDirtory(), 1000);

  startServices();
  director.setFrameInterval(1.0 / 30);
  Global::init();  // may know a better interval
  gHideMenuCheck.loadCodes();
  SetScreenAutoOrientation(UserProfile::isScreenAutoOrientation());
  countStart();
  UserProfile::setHackTestSpeed(0);

  if (!View::getInstance()) View::setInstance(View::open(tr("app_name"), 1280, 720));
  // No server thread has been started yet, so the destructor finds nothing to join after this.
  if (!View::getInstance()) return false;
  director.setDisplayStats(true);
  // Until here the log is open in any case and so covers the start of the services. Log and
  // statistics stay on only with the debug setting.
  if (!UserProfile::getDebugLogPrint()) {
    Logging::getInstance()->Close();
    director.setDisplayStats(false);
  }
  director.setClearColor({0, 0, 0, 0});

  serverThread_ = std::thread([this] { StartService(); });
  SpriteFrameCache::getInstance().addSheet("image/texturepacker.plist");
  CanReportNorvaAnalytics();
  if (UserProfile::getVRMode() == UserProfile::VR_ON) UserProfile::setVRMode(UserProfile::VR_OFF);
  startVoice();

  // The first screen is created before the database is opened, so its creation can't count on it.
  director.runWithScene(screens::createWelcomeScreen());
  DBUtil::getInstance()->openDB();
  return true;
}

void ClientApplication::startServices() {
  // The results are dropped: these calls are here to create the singletons now, in this order.
  NetImageCache::getInstance();
  NetHttpCache::getInstance();
  UserProfile::getInstance()->Start();
  Server::getInstance();
  HttpThread::getInstance();
  WorkThread::getInstance();
  NLS::getInstance();
  registerSubsystems();
  Controller::startDiscovery();
  FocusManager::getInstance()->StartWorking();
  JoystickManager::getInstance()->Start();
  ReddotManager::getInstance()->Start();
  RemoteConfig::getInstance()->Start();
  RegistNetworkStateListener();
  MyUser::init();
}

void ClientApplication::countStart() {
  const std::string today = LongTime2YMD(getCurrentTime());
  // Counts the starts of one day: the third start on a date stores 3, and the first on any other
  // date stores 1 again.
  if (today == UserProfile::GetClientStartTime()) {
    UserProfile::SetClientStartCount(UserProfile::GetClientStartCount() + 1);
  } else {
    UserProfile::SetClientStartTime(today);
    UserProfile::SetClientStartCount(1);
  }
}

// --- Background

void ClientApplication::applicationDidEnterBackground() {
  emit(events::GLOBAL_APPLICATION_ENTER_BACKGROUND);
  // Another app may get the releases, and what is let go here is meant for nothing that shows.
  EventDispatcher::getInstance().endPresses(Director::getInstance().getRunningScene());
  Director::getInstance().stopLoop();
  for (const auto& pad : Controller::getAll()) pad->shock(0, 0);  // whoever means to stop it waits for a frame
  GetVoiceEngine().Pause();
  std::lock_guard lock(backgroundMutex_);
  if (!inBackground_) inBackground_ = std::make_shared<GTimer>();
  // Every stay in the background posts a job of its own, and restarting the timer disarms the
  // older ones. Away at 0 s, back at 100 s and away again at 200 s: the first job runs at 900 s,
  // finds 700 s elapsed and does nothing.
  inBackground_->restart();
  WorkThread::post([this] { endIfForgotten(); }, 900'000);
}

void ClientApplication::endIfForgotten() {
  bool forgotten;
  {
    std::lock_guard lock(backgroundMutex_);
    // One second less than the job's delay of 900, so that a job which runs slightly early by this
    // timer still counts. No timer means that the user is back.
    forgotten = inBackground_ && inBackground_->elapsed() >= 899;
  }
  if (!forgotten) return;
  // _Exit() runs no destructors and no exit handlers, so what the store still holds has to be
  // written first.
  KeyValueStore::getInstance().flush();
  std::_Exit(-2);  // without destructors: they are the main thread's, which sleeps
}

void ClientApplication::applicationWillEnterForeground() {
  HttpThread::getInstance()->forgetConnections();  // or the first page after a standby would wait for its time-out
  Director::getInstance().startLoop();
  GetVoiceEngine().Resume();
  emit(events::GLOBAL_APPLICATION_ENTER_FOREGROUND);
  std::lock_guard lock(backgroundMutex_);
  // A job that is still waiting finds no timer and leaves the process running.
  inBackground_.reset();
}

// --- The local server

void ClientApplication::StartService() {
  std::shared_ptr<HttpServerUtils> server;
  {
    std::lock_guard lock(serverMutex_);
    // StopService() may get the lock before this thread does. Without the flag a server would then
    // be created that nobody unregisters, and the join could wait for it without end.
    if (serverStopped_) return;
    if (!server_) server_ = std::make_shared<HttpServerUtils>();
    server = server_;
  }
  // Called without the lock, which StopService() needs to unregister the server meanwhile. The
  // local pointer keeps the object alive after server_ is reset.
  server->httpserverRegister();
}

void ClientApplication::StopService() {
  {
    std::lock_guard lock(serverMutex_);
    serverStopped_ = true;
    if (server_) server_->httpserverUnRegister();
    server_.reset();
  }
  // Joined outside the lock, because StartService() takes it and would otherwise block for good.
  // The test covers a start that ended before the thread was created.
  if (serverThread_.joinable()) serverThread_.join();
}

// --- End

ClientApplication::~ClientApplication() {
  DBUtil::getInstance()->closeDB();
  // Waits for the server thread, so it no longer runs when the services below are destroyed.
  StopService();
  SpriteFrameCache::getInstance().clear();
  UnregistNetworkStateListener();
  ReddotManager::Destroy();
  JoystickManager::Destory();
  AlwaysDialogQueue::Destroy();
  FocusManager::getInstance()->Stop();
  FocusManager::Destroy();
  Controller::stopDiscovery();
  NLS::Destroy();
  WorkThread::Destroy();
  clientRequests().end();
  loginRequests().end();
  Updater::getInstance()->reset();  // the process may outlive the application, and the next one checks anew
  NetVideoCache::Destroy();
  HttpThread::Destroy();
  Server::Destroy();
  UserProfile::Destroy();
  NetHttpCache::Destroy();
  NetImageCache::Destroy();
  NorvaLanguage::Destroy();
  RemoteConfig::Destroy();
  files::remove(GetTempDirtory());
  Logging::Destroy();
  ImLogout();
  DiriziDara::Fini();
}
