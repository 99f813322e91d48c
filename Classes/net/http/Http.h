#pragma once

#include <atomic>
#include <functional>
#include <string>

#include "base/Ref.h"

/// One transfer, run by HttpThread. Start it with async(); the worker holds it until it has ended, so the
/// caller needs its pointer only to stop it.
class Http : public engine::Ref {
 public:
  int async();
  /// From any thread. The transfer ends without its completion callback, also when it is just about to run.
  void stop();

  void setCanceled(bool canceled) { canceled_ = canceled; }
  bool getCanceled() const { return canceled_; }
  /// Whether anything has left the device by the end of the transfer. If not, the server knows nothing of it.
  bool wasSent() const { return sent_; }
  void setSent(bool sent) { sent_ = sent; }

  /// Configures the easy handle, on the worker thread.
  virtual void OnInitCURL(void* curl);
  /// On the worker thread, unless it was stopped. Gives the code for OnComplete.
  virtual int OnEnded(int code) { return code; }
  /// On the main thread.
  virtual void OnComplete(int code) = 0;
  /// On the worker thread, after a stop.
  virtual void OnCanceled() = 0;

 protected:
  explicit Http(std::string url) : url_(std::move(url)) {}

  std::string url_;

 private:
  std::atomic<bool> canceled_{false}, sent_{false};
};

/// A transfer whose reply is a text.
class HttpText : public Http {
 public:
  /// The reply's text, also after an error: what had arrived. Code 0, or libcurl's own.
  using CompleteFunc = std::function<void(int code, const std::string& body)>;
  /// Gives the code for the completion callback.
  using Reader = std::function<int(int code, const std::string& body)>;

  /// It may reach the server twice: when a kept connection ends without an answer, libcurl asks again unnoticed. All
  /// others get a connection of their own.
  void setRepeatable(bool repeatable) { repeatable_ = repeatable; }
  void setCompleteFunc(CompleteFunc complete) { complete_ = std::move(complete); }
  /// Hears of the end first, on the worker thread: a long reply takes longer to read than a frame may last.
  void setReader(Reader reader) { reader_ = std::move(reader); }

  void OnInitCURL(void* curl) override;
  int OnEnded(int code) override { return reader_ ? reader_(code, body_) : code; }
  void OnComplete(int code) override;
  void OnCanceled() override {}

 protected:
  /// No time-out when 0.
  HttpText(std::string url, CompleteFunc complete, int timeoutMilliseconds = 0)
      : Http(std::move(url)), complete_(std::move(complete)), timeout_(timeoutMilliseconds) {}

  /// For what has contents, and the login in them: where the service has moved they go along, but they leave no
  /// protected line for an open one.
  void keepContents(void* curl) const;

 private:
  CompleteFunc complete_;
  Reader reader_;
  long timeout_;
  bool repeatable_ = false;
  std::string body_;
};
