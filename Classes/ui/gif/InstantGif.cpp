/*
 * Plays a GIF by asking the movie for its current picture and writing that into the one texture
 * made in init. The movie keeps the time: updateGif passes it on and uploads only when appendTime
 * reports true.
 */
#include "ui/gif/InstantGif.h"

InstantGifData* InstantGifData::create(const std::string& path) {
  auto movie = std::make_unique<GIFMovieData>();
  return movie->init(path) ? make<InstantGifData>(std::move(movie)) : nullptr;
}

InstantGif* InstantGif::create(std::FILE* stream) {
  auto movie = std::make_unique<GIFMovie>();
  return movie->init(stream) ? make<InstantGif>(std::move(movie)) : nullptr;
}

bool InstantGifData::init() {
  const Bitmap* first = movie_->bitmap();
  // The first picture is needed here already, because its texture is the one that later pictures
  // overwrite.
  if (!first || !GifBase::init()) return false;
  setSpriteFrame(SpriteFrame::create(Texture::create(first->toImage())));
  if (movie_->frameCount() > 1) scheduleUpdate();
  return true;
}

void InstantGifData::updateGif(unsigned milliseconds) {
  if (!movie_->appendTime(milliseconds)) return;
  if (const Bitmap* picture = movie_->bitmap()) getSpriteFrame()->getTexture()->update(picture->toImage());
}
