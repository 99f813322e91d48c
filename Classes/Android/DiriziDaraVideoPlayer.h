#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "core/Base.h"
#include "streaming/Media.h"

/// Shows the pictures of a software decoder, always the latest.
class DiriziDaraVideoPlayer : public Sprite, public DiriziDara::I_VideoRender {
 public:
  static DiriziDaraVideoPlayer* create(int width, int height) { return make<DiriziDaraVideoPlayer>(width, height); }
  /// A new one for the library, which may draw the last picture after the node has left its layer.
  static std::shared_ptr<DiriziDara::I_VideoRender> createRender(int width, int height);
  DiriziDaraVideoPlayer(int width, int height);
  bool init() override;

  void onEnter() override;
  void update(float seconds) override;

  void SuspendRenderVideo() override {}
  void ResumeRenderVideo() override {}
  void RenderVideo(DiriziDara::Video_DATA_OUT* picture) override;

 private:
  const int width_, height_;
  RefPtr<Texture> texture_;

  std::mutex mutex_;  // of the two below: the decoder's thread writes them
  std::vector<uint8_t> pixels_;
  bool isNew_ = false;
};
