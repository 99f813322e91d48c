/*
 * Joins one Connection to the two channels that play sound and picture. Start() gives both
 * channels to a new GameLink, the setters act on the channels directly, and the rest travels as a
 * GameRequest through the connection.
 */
#include "streaming/GameServer.h"

#include "streaming/MediaChannel.h"
#include "streaming/Service.h"

namespace DiriziDara {

GsConnect::GsConnect()
    : audio_(std::make_shared<AudioChannel>()), video_(std::make_shared<VideoChannel>()), connection_(true) {}

GsConnect::~GsConnect() {
  // The connection ends first, so that no link is still delivering when the channels close.
  connection_.end();
  audio_->close();
  video_->close();
}

GsConnect::Result GsConnect::Start(const Description& description, I_GsNotify* notify, int timeoutMs) {
  auto link = std::make_shared<GameLink>(notify, audio_, video_);
  auto [code, text] = connection_.start(link, timeoutMs, [&](Service& service) { service.start(link, description); });
  return {code, std::move(text)};
}

void GsConnect::Stop(bool flag) {
  // The cast holds because Start() puts nothing but a GameLink into this connection.
  connection_.stop(
      [&](Service& service, Link& link) { service.request(static_cast<GameLink&>(link), game::Stop{flag}); });
  audio_->enable(false);
  video_->enable(false);
}

void GsConnect::ResetDevices(std::shared_ptr<I_AudioDecoder> decoder) {
  audio_->setDecoder(std::move(decoder));
}
void GsConnect::ResetDevices(std::shared_ptr<I_AudioPlayer> player) {
  audio_->setOutput(std::move(player));
}
void GsConnect::ResetDevices(std::shared_ptr<I_VideoDecoder> decoder) {
  video_->setDecoder(std::move(decoder));
}
void GsConnect::ResetDevices(std::shared_ptr<I_VideoRender> render) {
  video_->setOutput(std::move(render));
}

void GsConnect::SwitchAVC(bool audio, bool video, bool control) {
  // The channels switch even without a link; only the message to the server is then lost.
  audio_->enable(audio);
  video_->enable(video);
  request(game::SwitchAVC{audio, video, control});
}

void GsConnect::request(const GameRequest& request) {
  connection_.request([&](Service& service, Link& link) {
    service.request(static_cast<GameLink&>(link), request);
    // The result isn't passed on, so a caller can't tell whether a link was up.
    return 0;
  });
}

}  // namespace DiriziDara
