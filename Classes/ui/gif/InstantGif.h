#pragma once

#include "ui/gif/GIFMovie.h"
#include "ui/gif/GifBase.h"

/// Plays a GIF with a single texture: composes each picture when its time comes. For long ones that are shown once.
class InstantGifData : public GifBase {
 public:
  static InstantGifData* create(const std::string& path);
  explicit InstantGifData(std::unique_ptr<GIFMovieData> movie) : movie_(std::move(movie)) {}
  bool init() override;

 protected:
  void updateGif(unsigned milliseconds) override;

 private:
  const std::unique_ptr<GIFMovieData> movie_;
};

/// The same from a C stream, which is closed in any case.
class InstantGif : public InstantGifData {
 public:
  static InstantGif* create(std::FILE* stream);
  using InstantGifData::InstantGifData;
};
