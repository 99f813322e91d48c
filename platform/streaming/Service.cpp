/*
 * Passes a game's encoded frames on to the audio and video channels until its link is over, and
 * keeps the one service of the process behind a mutex. By default a game start is answered as
 * unreachable and game requests are dropped, so a service with a lobby alone need not override
 * either.
 */
#include "streaming/Service.h"

#include "streaming/MediaChannel.h"

namespace DiriziDara {

GameLink::GameLink(I_GsNotify* notify, std::shared_ptr<AudioChannel> audio, std::shared_ptr<VideoChannel> video)
    : MessageLink(notify), audio_(std::move(audio)), video_(std::move(video)) {}

bool GameLink::sendVideo(std::vector<uint8_t> frame, bool keyFrame) {
  return !over() && video_->push(std::move(frame), keyFrame);
}

void GameLink::sendAudio(std::vector<uint8_t> frame) {
  if (!over()) audio_->push(std::move(frame), true);
}

FrameTimes GameLink::videoTimes() const {
  return {video_->lastDecoding, video_->lastDelay};
}

void Service::start(std::shared_ptr<GameLink> link, const GsConnect::Description&) {
  link->answer(kUnreachable, "game server unreachable");
}

void Service::request(GameLink&, const GameRequest&) {}

namespace {
std::mutex serviceMutex;
std::shared_ptr<Service> service;
}  // namespace

void SetService(std::shared_ptr<Service> newService) {
  std::lock_guard lock(serviceMutex);
  // The swap leaves the former service in the parameter, which outlives the guard, so a last
  // reference dies after the mutex is released.
  service.swap(newService);
}

std::shared_ptr<Service> GetService() {
  std::lock_guard lock(serviceMutex);
  return service;
}

}  // namespace DiriziDara
