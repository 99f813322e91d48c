/*
 * Decodes a GIF into one image per frame and plays these by elapsed time. Decoding makes no
 * textures; init does that for the first player of a set of pictures, and later players reuse
 * them. A map of weak pointers by path lets players of one file find each other's pictures without
 * keeping these alive. Players made from a stream stay out of that map.
 */
#include "ui/gif/CacheGif.h"

#include <map>

namespace {
/// What players show now, by the file's path.
std::weak_ptr<GifPictures>& shown(const std::string& path) {
  static auto* shown = new std::map<std::string, std::weak_ptr<GifPictures>>;
  // Swept before the lookup, so the entry returned survives until the next call at least. An
  // unknown path gets an empty entry.
  std::erase_if(*shown, [](const auto& entry) { return entry.second.expired(); });
  return (*shown)[path];
}
}  // namespace

std::shared_ptr<GifPictures> GifPictures::decode(const std::string& path) {
  GIFMovieData movie;
  return movie.init(path) ? decode(movie) : nullptr;
}

std::shared_ptr<GifPictures> GifPictures::decode(GIFMovieData& movie) {
  auto pictures = std::make_shared<GifPictures>();
  for (int i = 0; i < movie.frameCount(); ++i) {
    const GifFrame frame = movie.getGifFrameByIndex(i);
    if (!frame.bitmap) continue;
    pictures->frames.push_back({frame.delay, frame.bitmap->toImage()});
    pictures->duration += frame.delay;
  }
  return pictures->frames.empty() ? nullptr : pictures;
}

CacheGifData* CacheGifData::create(const std::string& path) {
  CacheGifData* player = createShared(path);
  return player ? player : create(path, GifPictures::decode(path));
}

CacheGifData* CacheGifData::createShared(const std::string& path) {
  return make<CacheGifData>(shown(path).lock());
}

CacheGifData* CacheGifData::create(const std::string& path, std::shared_ptr<GifPictures> pictures) {
  std::weak_ptr<GifPictures>& known = shown(path);
  // If another player of the file has come since the decoding, its pictures are used and the given
  // ones dropped. Null pictures end in init, which refuses them.
  if (known.expired()) known = pictures;
  return make<CacheGifData>(known.lock());
}

CacheGif* CacheGif::create(std::FILE* stream) {
  GIFMovie movie;
  return movie.init(stream) ? make<CacheGif>(GifPictures::decode(movie)) : nullptr;
}

bool CacheGifData::init() {
  if (!pictures_ || !GifBase::init()) return false;
  // Taking the image out lets go of its pixels once the texture exists, and makes the next player
  // skip this frame.
  for (auto& frame : pictures_->frames)
    if (frame.image) frame.spriteFrame = SpriteFrame::create(Texture::create(std::exchange(frame.image, nullptr)));
  setSpriteFrame(pictures_->frames.front().spriteFrame.get());
  return true;
}

void CacheGifData::onEnter() {
  GifBase::onEnter();
  if (pictures_->frames.size() > 1) scheduleUpdate();
}

void CacheGifData::updateGif(unsigned milliseconds) {
  elapsed_ += static_cast<int>(milliseconds);
  while (elapsed_ > pictures_->duration) elapsed_ -= pictures_->duration;
  // Finds the first frame whose end isn't before the elapsed time. With delays of 100 and 200, 290
  // + 50 = 340 wraps to 40 and shows the first; exactly 100 still shows it too.
  int end = 0;
  for (const auto& frame : pictures_->frames) {
    end += frame.delay;
    if (end >= elapsed_) return setSpriteFrame(frame.spriteFrame.get());
  }
}
