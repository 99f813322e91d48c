#include "Android/DiriziDaraVideoPlayer.h"

#include <algorithm>

std::shared_ptr<DiriziDara::I_VideoRender> DiriziDaraVideoPlayer::createRender(int width, int height) {
  DiriziDaraVideoPlayer* player = create(width, height);
  // The library may drop it on a thread of its own, but a node ends on the main thread: there goes the last reference.
  return {player, [node = RefPtr<Node>(player)](DiriziDara::I_VideoRender*) mutable {
            postToMainThread([last = std::move(node)] {});
          }};
}

DiriziDaraVideoPlayer::DiriziDaraVideoPlayer(int width, int height) : Sprite(nullptr), width_(width), height_(height) {}

bool DiriziDaraVideoPlayer::init() {
  if (!Sprite::init()) return false;
  texture_ = Texture::create(Image::fromPixels(std::vector<uint8_t>(size_t{4} * width_ * height_), width_, height_));
  setSpriteFrame(SpriteFrame::create(texture_.get()));
  scheduleUpdate();
  return true;
}

void DiriziDaraVideoPlayer::onEnter() {
  Sprite::onEnter();
  scheduleUpdate();
}

void DiriziDaraVideoPlayer::update(float) {
  std::lock_guard lock(mutex_);
  if (!isNew_) return;
  texture_->update(pixels_.data(), width_, height_);
  isNew_ = false;
}

void DiriziDaraVideoPlayer::RenderVideo(DiriziDara::Video_DATA_OUT* picture) {
  std::lock_guard lock(mutex_);
  pixels_.resize(size_t{4} * width_ * height_);  // not before: the main thread has no time for it
  const size_t size = static_cast<size_t>(picture->lineSize) * picture->height;
  std::copy_n(picture->data, std::min(size, pixels_.size()), pixels_.data());
  isNew_ = true;
}
