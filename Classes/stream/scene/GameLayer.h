#pragma once

#include "stream/GameAutoBitrate.h"
#include "stream/StreamWorker.h"
#include "stream/VideoOutput.h"
#include "stream/scene/InputRelay.h"

/// Runs one session against a game server and shows its picture. It serves the requests of core/events/Stream.h, and
/// brings the server's messages to the main thread, where screens hear them with on<I_GsNotify::...>().
class GameLayer : public Layer, public DiriziDara::I_GsNotify, private StreamWorker::Listener {
 public:
  using Description = StreamDescription;

  /// The description must live until end(); changes of it count from the next attempt on.
  static GameLayer* create(Description* description) { return make<GameLayer>(description); }
  explicit GameLayer(Description* description);
  ~GameLayer() override;
  bool init() override;
  void onEnter() override;
  void onExit() override;

  InputRelay& input() { return input_; }
  /// No attempt is under way, and none will follow.
  bool hasEnded() const { return worker_->hasEnded(); }
  /// Ends the session now.
  void end();

  /// On a thread of the library.
  void OnPostMessage(MSG_DATA_TYPE type, void* record) override;

 private:
  void onAttempt() override;
  void onStartFailure(const StartFailure& failure) override;
  void onVideoCommand(StreamWorker::Command command, const StreamWorker::Connection& connection) override;

  void listenToRequests();
  void setSound();
  /// The function gets the connection, if there is one and the condition holds.
  template <class T, class F>
  void serve(const EventOf<T>& request, bool (*condition)(), const char* analytics, F function);
  /// Not once the session has ended.
  void onMainThread(std::function<void()> function);

  void createVideo(DiriziDara::GsConnect& connection);
  void recreateVideo(DiriziDara::GsConnect& connection);
  void changePictureSize(const DiriziDara::GsPictureSize& size);
  void fallBackToH264(DiriziDara::GsConnect& connection);
  /// As if the server had said so.
  void kick(DiriziDara::KickedReason::Code code);

  Description& description_;
  const I_Audio audio_;
  const std::shared_ptr<StreamWorker> worker_;
  const std::shared_ptr<bool> live_ = std::make_shared<bool>(true);
  InputRelay input_;
  VideoOutput video_;
  GameAutoBitrate autoBitrate_;
  std::atomic<int> videoFormat_ = 0;
  int currentBitrate_;
  double videoSince_ = 0;
  int brokenStarts_ = 0;  // pictures in a row that were damaged soon
  // Until the server has changed it; when the link is lost before, the next attempt does.
  std::optional<DiriziDara::game::Resolution> askedSize_;
  bool started_ = false;
  bool audible_ = true;  // unless it was switched off
  Lifetime requests_;    // heard below another screen too: the session goes on there
};
