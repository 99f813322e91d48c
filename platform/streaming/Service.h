#pragma once

#include <memory>

#include "streaming/GameServer.h"
#include "streaming/Link.h"
#include "streaming/Lobby.h"

namespace DiriziDara {

using LobbyLink = MessageLink<I_NlsNotify, NlsRecords>;

/// In milliseconds.
struct FrameTimes {
  int decoding = 0;
  int delay = 0;  ///< from its arrival until it was decoded
};

/// A game's messages, and its stream.
class GameLink : public MessageLink<I_GsNotify, GsRecords> {
 public:
  GameLink(I_GsNotify* notify, std::shared_ptr<AudioChannel> audio, std::shared_ptr<VideoChannel> video);

  /// One encoded frame. False: it was dropped, and so is every further one up to the next key frame.
  bool sendVideo(std::vector<uint8_t> frame, bool keyFrame);
  void sendAudio(std::vector<uint8_t> frame);
  /// What became of the last picture on the client's side.
  FrameTimes videoTimes() const;

 private:
  const std::shared_ptr<AudioChannel> audio_;
  const std::shared_ptr<VideoChannel> video_;
};

/// What stands behind the connections: lobby and game servers.
///
/// It is called on the client's threads and returns at once, never calling the client from there; answers and
/// messages go through the link, at any time and from any thread.
class Service {
 public:
  virtual ~Service() = default;

  virtual void start(std::shared_ptr<LobbyLink> link, const NlsConnect::Description& description) = 0;
  /// 0: taken.
  virtual int request(LobbyLink& link, const LobbyRequest& request) = 0;

  // A service without game servers lets them be unreachable.
  virtual void start(std::shared_ptr<GameLink> link, const GsConnect::Description& description);
  virtual void request(GameLink& link, const GameRequest& request);
};

/// The service that connections reach from now on; without one everything is unreachable.
void SetService(std::shared_ptr<Service> service);
std::shared_ptr<Service> GetService();

}  // namespace DiriziDara
