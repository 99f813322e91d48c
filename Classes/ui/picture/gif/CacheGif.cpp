/*
 * Turns the frames of a GIF into sprite frames and plays them by elapsed time. Each init sets the
 * name first, since share() looks up the film by it and the cache keys are built from it. The
 * first player of a name fills the film, later ones take it as it is, and showFirst() ends each
 * init by showing frame 0 or failing. The film's frames leave both caches when its last player
 * lets go of it.
 */
#include "ui/picture/gif/CacheGif.h"

#include <map>

std::vector<GifPicture> decodeGif(const std::string& path) {
  std::vector<GifPicture> pictures;
  GIFMovieData movie;
  if (!movie.init(path)) return pictures;
  // Each picture becomes an Image before the next is asked for, because all frames are composed on
  // the same bitmap.
  for (int i = 0; i < movie.frameCount(); ++i)
    if (const GifFrame frame = movie.getGifFrameByIndex(i); frame.bitmap)
      pictures.push_back({frame.bitmap->toImage(), frame.delay});
  return pictures;
}

bool CacheGifData::init(const std::string& path) {
  if (!takeName(path)) return false;
  // share() comes first, so the file isn't read when another player already holds its frames.
  if (GIFMovieData movie; !share() && movie.init(path)) addFrames(movie);
  return showFirst();
}

bool CacheGifData::init(const std::string& path, const std::vector<GifPicture>& pictures) {
  if (!takeName(path)) return false;
  if (!share()) {
    // The texture goes into the cache under the frame's name first. The frame itself then needs no
    // bitmap, because createTexture() finds that texture.
    for (int i = 0; i < std::ssize(pictures); ++i) {
      TextureCache::getInstance().add(getGifFrameName(i), pictures[i].image);
      addGifSpriteFrame({nullptr, pictures[i].delay, i});
    }
  }
  return showFirst();
}

bool CacheGif::init(std::FILE* stream, const std::string& name) {
  name_ = name;
  GIFMovie movie;
  if (!movie.init(stream)) return false;
  // The stream is read even if the frames turn out to be shared, since reading is also what closes
  // it.
  if (!share()) addFrames(movie);
  return showFirst();
}

// --- Frames

bool CacheGifData::share() {
  static auto* films = new std::map<std::string, std::weak_ptr<Film>>;
  // The map holds weak pointers, so it keeps no film alive. Names whose players are gone are
  // dropped here.
  std::erase_if(*films, [](const auto& entry) { return entry.second.expired(); });
  std::weak_ptr<Film>& known = (*films)[name_];
  film_ = known.lock();
  if (!film_) known = film_ = std::make_shared<Film>();
  return !film_->frames.empty();
}

CacheGifData::Film::~Film() {
  for (const GifSprieFrame& frame : frames) {
    SpriteFrameCache::getInstance().removeFrame(frame.name);
    TextureCache::getInstance().remove(frame.name);
  }
}

void CacheGifData::addFrames(GIFMovieData& movie) {
  for (int i = 0; i < movie.frameCount(); ++i) addGifSpriteFrame(movie.getGifFrameByIndex(i));
}

void CacheGifData::addGifSpriteFrame(const GifFrame& frame) {
  SpriteFrame* spriteFrame = getGifSpriteFrame(frame.bitmap, frame.index);
  if (!spriteFrame) return;
  film_->frames.push_back({frame.delay, getGifFrameName(frame.index), spriteFrame});
  film_->duration += frame.delay;
}

SpriteFrame* CacheGifData::getGifSpriteFrame(const Bitmap* bitmap, int index) {
  SpriteFrameCache& cache = SpriteFrameCache::getInstance();
  const std::string name = getGifFrameName(index);
  if (SpriteFrame* known = cache.find(name)) return known;
  SpriteFrame* frame = SpriteFrame::create(createTexture(bitmap, index, true));
  if (frame) cache.addFrame(name, frame);
  return frame;
}

// --- Playing

bool CacheGifData::showFirst() {
  if (film_->frames.empty()) {
    // Without a film onEnter() schedules no updates, so updateGif() can count on one.
    film_ = nullptr;
    return false;
  }
  setSpriteFrame(film_->frames.front().spriteFrame.get());
  return true;
}

void CacheGifData::onEnter() {
  GifBase::onEnter();
  if (film_ && film_->frames.size() > 1) scheduleUpdate();
}

void CacheGifData::onExit() {
  GifBase::onExit();
  unscheduleUpdate();
}

void CacheGifData::updateGif(unsigned milliseconds) {
  elapsed_ += milliseconds;
  while (elapsed_ > film_->duration) elapsed_ -= film_->duration;
  // A frame lasts up to and including its end. With delays of 100 and 50, an elapsed time of 100
  // still shows the first, 120 the second, and 160 wraps to 10 and shows the first again.
  int64_t end = 0;
  for (const GifSprieFrame& frame : film_->frames) {
    end += frame.delay;
    if (end >= elapsed_) return setSpriteFrame(frame.spriteFrame.get());
  }
}
