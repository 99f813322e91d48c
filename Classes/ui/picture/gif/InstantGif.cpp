/*
 * Plays a GIF by composing the due picture and writing it into the one texture that play() made.
 * The movie has to be read before play() gets it, since that asks for the first picture at once.
 */
#include "ui/picture/gif/InstantGif.h"

InstantGifData::~InstantGifData() {
  // The name holds the player's own number, so no other player's texture is removed.
  TextureCache::getInstance().remove(getGifFrameName(0));
}

bool InstantGifData::init(const std::string& path) {
  auto movie = std::make_unique<GIFMovieData>();
  return takeName(path) && movie->init(path) && play(std::move(movie));
}

bool InstantGif::init(std::FILE* stream, const std::string& name) {
  name_ = name;
  auto movie = std::make_unique<GIFMovie>();
  return movie->init(stream) && play(std::move(movie));
}

bool InstantGifData::play(std::unique_ptr<GIFMovieData> movie) {
  movie_ = std::move(movie);
  Texture* texture = createTexture(movie_->bitmap(), 0, false);
  if (!texture) return false;
  setSpriteFrame(SpriteFrame::create(texture));
  if (movie_->frameCount() > 1) scheduleUpdate();
  return true;
}

void InstantGifData::updateGif(unsigned milliseconds) {
  // Nothing is uploaded while the same frame lasts: with a delay of 100 and steps of 16, the
  // seventh step is the first to change the texture.
  if (!movie_->appendTime(milliseconds)) return;
  if (const Bitmap* picture = movie_->bitmap()) getSpriteFrame()->getTexture()->update(picture->toImage());
}
