#include "lobby/NLS.h"

#include <algorithm>
#include <random>

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/events/Account.h"
#include "core/events/Core.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/WorkThread.h"
#include "core/user/DeviceRequest.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "lobby/RunningGames.h"
#include "lobby/Server.h"
#include "net/http/ClientInfo.h"
#include "protocol/Send.h"
#include "ui/Spending.h"

NLS* NLS::getInstance() {
  static auto* instance = new NLS;
  if (instance->closed_ && isMainThread()) instance->open();
  return instance;
}

void NLS::Destroy() {
  getInstance()->close();
}

NLS::NLS() {
  open();
}

void NLS::open() {
  {
    std::lock_guard lock(mutex_);
    thread_ = std::make_unique<DiriziDara::SerialThread>();
    thread_->start();
  }
  closed_ = false;
  on(listening_, EventCuscomName, [this](const NLSEventData& message) { DefaultNotifyProcess(message); });
  on(listening_, events::LOGIN_ENDED, [this] {
    forgetAccount();
    loginHasEnded_ = true;
  });
  on(listening_, events::UserProfile_EventCuscomName, [this](std::string_view key) {
    if (key == UserProfile::AccountLoginToken) loginHasEnded_ = false;
  });
  on(listening_, events::GLOBAL_APPLICATION_ENTER_BACKGROUND, [this] {
    if (!awaitedRegions(lastQueue_).empty()) UserProfile::SetWaitingAccount(MyUser::getAccountID());
  });
  on(listening_, events::GLOBAL_APPLICATION_ENTER_FOREGROUND, [] { UserProfile::SetWaitingAccount(0); });
}

void NLS::forgetAccount() {
  runningGamesFuncs_.clear();
  lastJoin_ = acceptedJoin_ = {};
  lastServer_ = {};
  Pending::_ShowConnectGS.reset();
  forgottenServer_ = connectedServer_ = -1;
  joinIsLost_ = false;
  lastQueue_ = {};
  awaited_ = {};
  Server::Destroy();
}

void NLS::close() {
  listening_.end();
  {
    std::lock_guard lock(mutex_);
    closed_ = true;
    annexFuncs_.clear();
  }
  Stop();
  while (starting_) {  // it may not have reached the library yet, where a stop ends it
    norva::sleep(1);
    Stop();
  }
  thread_->end();
  std::unique_ptr<NlsConnect> connection;  // ends outside the lock: that waits for a message on its way
  {
    std::lock_guard lock(mutex_);
    connection.swap(connection_);
  }
  forgetAccount();
}

// --- The link

static DiriziDara::NlsConnect::Description describeClient() {
  DiriziDara::NlsConnect::Description client;
  client.address = Global::getNLSAddress();
  client.port = Global::getNLSPort();
  if (ClientInfo::get().isProxiedPartner()) {
    client.address2 = Global::getBuildSetting("PartnerLobby");
    client.port2 = 10010;
  }
  client.accountId = MyUser::getAccountID();
  client.nickname = MyUser::getNickname();
  client.deviceId = UserProfile::getDeviceID();
  client.newDeviceId = Global::getNewDeviceID();
  client.loginToken = UserProfile::getLoginToken();
  client.versionCode = Global::getVersionCode();
  client.clientKind = IsTibrexo() || IsEnglishClient() ? 2 : 0;
  return client;
}

int NLS::Start() {
  std::unique_lock lock(mutex_);
  if (closed_) return DiriziDara::kStopped;
  starting_ = true;
  if (!connection_) connection_ = std::make_unique<NlsConnect>();
  NlsConnect& connection = *connection_;
  const int ends = ends_;
  lock.unlock();

  int result = connection.Start(describeClient(), &notify_, 10'000);

  lock.lock();
  connected_ = result == 0;
  if (result == 0 && ends != ends_) {  // ended before this thread could say that it is up
    connected_ = false;
    connection.Stop();
    result = DiriziDara::kStopped;
  }
  if (result == 0) toldOfOutage_ = false;
  starting_ = false;
  return result;
}

void NLS::Stop() {
  std::lock_guard lock(mutex_);
  ++ends_;
  connected_ = false;
  if (connection_) connection_->Stop();
}

void NLS::linkLost() {
  ++ends_;
  connected_ = false;
  forgottenServer_ = -1;  // the lobby may not have heard of it
  restartLater();
}

bool NLS::WhetherRunning() const {
  const bool isUp = connected_;  // now: the restart may be quick
  if (!isUp) RestartNLS();
  return isUp;
}

void NLS::post(std::function<void()> job) {
  NLS* self = getInstance();
  std::lock_guard lock(self->mutex_);
  self->thread_->post(std::move(job));
}

void NLS::restartAfter(int milliseconds) {
  WorkThread::post([] { post([] { getInstance()->restart(); }); }, milliseconds);
}

void NLS::RestartNLS() {
  restartAfter(0);
}

void NLS::restartLater() {
  // Each client at a time of its own: an outage ends for all at once.
  std::random_device random;
  restartAfter(std::uniform_int_distribution(7000, 10'000)(random));
}

/// Calls at a moment of this client's own, since an outage begins and ends for all at once, and again until it gives
/// true.
static void askLater(const char* key, std::function<bool()> ask) {
  Node* root = Director::getInstance().getRunningScene();
  if (root->isScheduled(key)) return;  // since an earlier outage
  const auto attempt = [=](float) {
    if (ask()) root->unschedule(key);
  };
  std::random_device random;
  root->schedule(key, attempt, std::uniform_real_distribution<float>(5, 40)(random));
}

/// The lobby may have moved.
static void readAddress() {
  static constexpr char slot[] = "lobby address";
  if (loginRequests().isTaken(slot)) return;  // pressed again
  const auto take = [](int, const std::string&, const auto* reply) {
    if (reply && reply->get_ret() == 0) takeLobbyAddress(reply->get_user_info());
  };
  ptc::send(loginRequests(), deviceRequest(), take, slot);
}

/// What was told of the user during an outage is lost.
static bool readUser() {
  if (runningScreenKind() == ScreenKind::game) return false;  // an answer that the login has expired would end it
  if (!UserProfile::getLoginToken().empty())
    screens::readOwnRecord([before = knownBalance()](bool) { spending::noticeOthers(before); });
  return true;
}

void NLS::restart() {
  constexpr double pause = 3;  // seconds
  if (closed_ || connected_ || starting_ || sinceRestart_.elapsed() <= pause) return;
  int result = -1;
  if (MyUser::getAccountID() > 0 && !UserProfile::getLoginToken().empty() && !Global::getNLSAddress().empty()) {
    Stop();
    auto connection = std::make_unique<NlsConnect>();
    {
      std::lock_guard lock(mutex_);
      connection.swap(connection_);
    }
    connection.reset();
    result = Start();
    if (closed_) return;
    if (result == 0) RequestRunningGame();  // what was told during the outage is lost
    postToMainThread([this, result, restart = ++restarts_] {
      if (restart != restarts_) return;  // in the background many come together: the last one says it all
      const bool tells = result == 0 || !toldOfOutage_;  // the tries go on in silence
      toldOfOutage_ = result != 0;
      if (tells) PopToast(sf(tr(result == 0 ? "nls_restart_success" : "nls_restart_error"), result));
      const auto findLobby = [this] {
        if (!connected_) readAddress();
        return true;  // once: all clients would go on asking together
      };
      if (result != 0 && tells) askLater("lobby address", findLobby);
      if (result != 0) return;
      askLater("record after an outage", readUser);
      if (Server::getInstance()->GetRegionArray().empty()) Server::getInstance()->load();  // no lobby since the login
    });
  }
  sinceRestart_.restart();
  if (result != 0) restartLater();
}

int NLS::SendJoin(const Join& join) {
  lastJoin_ = join;
  lastQueue_.arenaQueues.clear();  // of an earlier search, whose end the lobby needn't have told
  return request<Join>(&NlsConnect::JoinQueue, join);
}

void NLS::LookForLostJoin() {
  joinIsLost_ = true;
  RequestRunningGame();
}

void NLS::TellOfOutage() {
  toldOfOutage_ = true;
  PopToast(tr("nls_unconnect_tips"));
  readAddress();
}

bool sentToLobby(int result) {
  if (result != 0) NLS::getInstance()->TellOfOutage();
  return result == 0;
}

// --- Answers

bool NLS::isOpenOffer(const DiriziDara::NlsRunningGames& games) const {
  return isPlaying(games) && isHeld(games.runningGame) && games.runningGame.gsId != forgottenServer_;
}

int NLS::AddAnnexFunc(AnnexFunc function) {
  std::lock_guard lock(mutex_);
  annexFuncs_.emplace(nextAnnexId_, std::move(function));
  return nextAnnexId_++;
}

void NLS::RemoveAnnexFunc(int id) {
  std::lock_guard lock(mutex_);
  annexFuncs_.erase(id);
}

int NLS::WhetherAtQueue(RunningGamesFunc answer) {
  constexpr int patience = 10'000;  // milliseconds
  const int question = ++lastQuestion_;
  runningGamesFuncs_.emplace_back(question, std::move(answer));
  const int error = RequestRunningGame();
  if (error != 0) answerRunningGames({});
  WorkThread::post([=, this] { postToMainThread([=, this] { answerRunningGames({}, question); }); }, patience);
  return error;
}

void NLS::answerRunningGames(const DiriziDara::NlsRunningGames& games, int question) {
  // Taken out first: a function may ask anew. The eldest stand first.
  const auto later =
      std::ranges::find_if(runningGamesFuncs_, [=](const auto& asked) { return asked.first > question; });
  const std::vector answered(runningGamesFuncs_.begin(), later);
  runningGamesFuncs_.erase(runningGamesFuncs_.begin(), later);
  for (const auto& [id, function] : answered) function(games);
}

DiriziDara::NlsConnectGSInfo NLS::GetLastConnectGSInfo() const {
  DiriziDara::NlsConnectGSInfo server = lastServer_;
  const int passed = static_cast<int>(sinceServer_.elapsed());
  for (int* wait : {&server.svipWaitSeconds, &server.vipWaitSeconds, &server.waitSeconds})
    if (*wait > 0) *wait = std::max(0, *wait - passed);
  return server;
}
