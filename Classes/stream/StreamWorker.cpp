/*
 * Runs a session's connection attempts on a thread of its own. run() repeats attempt(), which
 * starts a connection, waits for the result and then serves queued commands until a quit or a
 * reconnect. Other threads steer it by setting next_, stopping the connection and pushing a
 * command. The state is mirrored into Global, and news for the listener goes to the main thread by
 * tell(). start() may be called once, and end() must come before the worker is destroyed, as it
 * joins the thread.
 */
#include "stream/StreamWorker.h"

#include "core/Global.h"
#include "core/threads/WorkThread.h"
#include "lobby/NLS.h"

using namespace DiriziDara;

void StreamWorker::start(const StreamDescription& description) {
  const std::lock_guard lock(mutex_);
  next_ = description;
  watching_ = description.isWatched();
  setStateLocked(Global::GAME_CONNECTING);  // before the lobby's next word, which would offer this server once more
  // A second call would assign to a joinable thread, which terminates the program. The new thread
  // waits in attempt() for the lock held here.
  thread_ = std::thread([this] { run(); });
}

void StreamWorker::restartSoon(const StreamDescription& description) {
  {
    const std::lock_guard lock(mutex_);
    next_ = description;
  }
  // The job owns a share of the worker, which therefore lives until the job has run.
  WorkThread::post([self = shared_from_this()] {
    self->stopConnection(Global::getObserveState() == Global::GAME_ENDED, reconnect);
  });
}

void StreamWorker::quitSoon(bool stopFlag) {
  WorkThread::post([self = shared_from_this(), stopFlag] { self->stopConnection(stopFlag, quit); });
}

void StreamWorker::stopConnection(bool flag, Command next) {
  // Under the lock: a job with a copy of the connection could keep it, and its calls of the notify, beyond end().
  const std::lock_guard lock(mutex_);
  // Nothing follows a quit: a reconnect that comes later is dropped.
  if (quitting_) return;
  quitting_ = next == quit;
  stepsAway_ = quitting_ && !flag;
  // Whoever ends the attempt to take a game over leaves it where it runs.
  const bool leavesGame = next_.isTakenOver && !wasOnline_;
  if (connection_) connection_->Stop(flag && !leavesGame);
  // After the stop, which ends a start under way; the command then says what comes next.
  queue_.push(next);
}

void StreamWorker::end() {
  // First, so that news already posted to the main thread finds no listener.
  listener_ = nullptr;
  stopConnection(true, quit);
  queue_.stop();
  if (thread_.joinable()) thread_.join();
  Connection last;  // its end waits for a message under way, which may need the lock
  const std::lock_guard lock(mutex_);
  // Locals are destroyed in reverse order, so the lock is released before the connection goes.
  // attempt() does the same with `previous`.
  last.swap(connection_);
}

StreamWorker::Connection StreamWorker::connection() const {
  const std::lock_guard lock(mutex_);
  return connection_;
}

void StreamWorker::setOnline() {
  const std::lock_guard lock(mutex_);
  wasOnline_ = true;
  // Only from connecting: a late message can't turn an ended game back into a played one.
  if (state_ == Global::GAME_CONNECTING) setStateLocked(Global::GAME_PLAYING);
}

void StreamWorker::takeSeat() {
  const std::lock_guard lock(mutex_);
  if (!watching_ || state_ != Global::GAME_PLAYING) return;
  // watching_ decides which of Global's two states is written. The observe state must be cleared
  // before the switch, or it would stay at playing.
  setStateLocked(Global::GAME_NONE);
  watching_ = false;
  setStateLocked(Global::GAME_PLAYING);
}

void StreamWorker::setState(int state) {
  const std::lock_guard lock(mutex_);
  setStateLocked(state);
}

void StreamWorker::setStateLocked(int state) {
  state_ = state;
  watching_ ? Global::setObserveState(state) : Global::setGameState(state);
}

void StreamWorker::tell(std::function<void(Listener&)> call) {
  // A weak pointer, so waiting news doesn't keep the worker alive. listener_ is read on the main
  // thread, where end() clears it.
  postToMainThread([worker = weak_from_this(), call = std::move(call)] {
    if (const auto self = worker.lock(); self && self->listener_) call(*self->listener_);
  });
}

void StreamWorker::run() {
  while (attempt()) {
  }
  ended_ = true;
}

bool StreamWorker::attempt() {
  const auto connection = std::make_shared<GsConnect>();
  StreamDescription description;
  {
    Connection previous;
    const std::lock_guard lock(mutex_);
    // A quit that came behind a reconnect finds the new attempt stopped, as if it had come during its start.
    queue_.clear();
    if (quitting_) {
      connection->Stop(true);
      queue_.push(quit);
    }
    previous = std::exchange(connection_, connection);
    description = next_;
    watching_ = description.isWatched();
  }
  setState(Global::GAME_CONNECTING);
  tell([](Listener& listener) { listener.onAttempt(); });

  // Blocks this thread, while commands gather in the queue. A timeout of 20 seconds is passed as
  // 20000.
  const GsConnect::Result result = connection->Start(description, &notify_, description.connectTimeout * 1000);
  LOG(INFO) << "GameLayer tResult.s_Code=====" << result.s_Code << ", tResult.s_Desc=" << result.s_Desc;
  const bool started = result.s_Code == kStarted;
  if (started) {
    if (!description.isWatched())
      NLS::getInstance()->TellResult(description.regionId, description.gsId, DiriziDara::kConnected, 0);
    connection->ResetDevices(audio_.first);
    connection->ResetDevices(audio_.second);
    connection->SetUDPPacketTimeout(description.udpPacketTimeout);
  }
  // Only a reconnect is repeated after a timeout or an unreachable server; a first start fails at
  // once.
  const bool triesOn = description.isReconnect() && (result.s_Code == kTimedOut || result.s_Code == kUnreachable);
  if (triesOn) tryAgainSoon(connection);
  // Whoever has stopped a start wants an end, or another start.
  const bool isOpen = started || triesOn || result.s_Code == kStopped;
  // For a failed reconnect this waits for the command that tryAgainSoon() pushes a second later,
  // or for a quit.
  const bool again = isOpen && serveCommands(connection);
  if (started)
    setState(Global::GAME_ENDED);
  else if (!again && !(isOpen && (description.isReconnect() || stepsAway_)))  // one that was called off hasn't failed
    fail(description, result);
  setState(Global::GAME_NONE);
  return again;
}

void StreamWorker::fail(const StreamDescription& description, const GsConnect::Result& result) {
  tellOfFailure(description, result.s_Code);
  tell(
      [failure = StartFailure{result.s_Code, result.s_Desc}](Listener& listener) { listener.onStartFailure(failure); });
}

void StreamWorker::tellOfFailure(const StreamDescription& description, int code) {
  if (description.isWatched() || description.isTakenOver) return;
  NLS::getInstance()->TellResult(description.regionId, description.gsId, DiriziDara::kFailed, code);
}

void StreamWorker::tryAgainSoon(const Connection& failed) {
  constexpr int pause = 1000;  // milliseconds
  const auto tryAgain = [self = shared_from_this(), failed = std::weak_ptr(failed)] {
    const std::lock_guard lock(self->mutex_);
    // A newer attempt has put its own connection here; the late command must not cut that one
    // short.
    if (self->connection_ == failed.lock()) self->queue_.push(reconnect);
  };
  WorkThread::post(tryAgain, pause);
}

bool StreamWorker::serveCommands(const Connection& connection) {
  for (Command command{}; queue_.pop(command);) {
    if (command == quit) return false;
    if (command == reconnect) {
      const std::lock_guard lock(mutex_);
      // A quit may still be waiting behind this reconnect in the queue, but quitting_ knows of it
      // already.
      return !quitting_;
    }
    // The bare `this` holds, as tell() keeps the worker alive during the call. The attempt is
    // compared there because it may be over by then.
    tell([this, command, attempt = std::weak_ptr(connection)](Listener& listener) {
      if (const Connection current = this->connection(); current == attempt.lock())
        listener.onVideoCommand(command, current);
    });
  }
  return false;
}
