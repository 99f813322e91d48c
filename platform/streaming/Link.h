#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <string>

#include "streaming/Connection.h"
#include "streaming/Records.h"
#include "streaming/SerialThread.h"

namespace DiriziDara {

/// One started connection as the service holds it. From any thread; does nothing once the client has let go.
class Link {
 public:
  virtual ~Link() = default;

  /// Answers the client's start; kStarted opens the link for messages, every other code ends it.
  void answer(int code, std::string text = {});
  /// The client has ended it, or it was lost.
  bool over() const;

 protected:
  /// Delivers in order, once the client's start has succeeded; the first may come just before that returns.
  void deliver(std::function<void()> message);
  /// The same for the last message: the link is lost with it.
  void deliverLast(std::function<void()> message);

 private:
  friend class Connection;
  enum class State { kStarting, kUp, kLost, kClosed };

  StartAnswer wait(std::chrono::milliseconds timeout);
  bool up() const;
  void close();

  mutable std::mutex mutex_;
  std::condition_variable answered_;
  State state_ = State::kStarting;
  StartAnswer answer_;
  SerialThread thread_;
};

/// A link that carries the messages of one notify interface. Message 0 always tells that the link is lost.
template <class Notify, class Records>
class MessageLink : public Link {
 public:
  using Type = typename Notify::MSG_DATA_TYPE;

  explicit MessageLink(Notify* notify) : notify_(notify) {}

  /// send<I_NlsNotify::kRoomList>(rooms)
  template <Type type>
  void send(RecordOf<Records, type> record = {}) {
    static_assert(type != 0, "lose() tells of a lost link");
    deliver(message<type>(std::move(record)));
  }
  /// Breaks the link; what was sent before still arrives.
  void lose(RecordOf<Records, 0> reason) { deliverLast(message<Type{}>(std::move(reason))); }

 private:
  template <Type type, class Record>
  std::function<void()> message(Record record) {
    return [notify = notify_, record = std::move(record)]() mutable {
      constexpr bool empty = std::is_same_v<Record, NoRecord>;
      notify->OnPostMessage(type, empty ? nullptr : &record);
    };
  }

  Notify* const notify_;
};

}  // namespace DiriziDara
