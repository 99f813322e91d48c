#pragma once

#include "ui/picture/gif/GIFMovie.h"
#include "ui/picture/gif/GifBase.h"

/// Plays a GIF with a single texture: composes each picture when its time comes. For long ones that are shown once.
class InstantGifData : public GifBase {
 public:
  static InstantGifData* create(const std::string& path) { return playerOf<InstantGifData>(path); }
  ~InstantGifData() override;
  using GifBase::init;
  virtual bool init(const std::string& path);

  /// One name for all frames, and another for each player.
  std::string getGifFrameName(int) const final { return name_ + "_instant_" + std::to_string(number_); }

 protected:
  /// False when it has no picture.
  bool play(std::unique_ptr<GIFMovieData> movie);
  void updateGif(unsigned milliseconds) override;

 private:
  static inline unsigned lastNumber_ = 0;
  const unsigned number_ = ++lastNumber_;
  std::unique_ptr<GIFMovieData> movie_;
};

/// The same through a C stream, which is closed in any case.
class InstantGif : public InstantGifData {
 public:
  static InstantGif* create(const std::string& path) { return playerOf<InstantGif>(path); }
  static InstantGif* create(std::FILE* stream, const std::string& name) { return playerOf<InstantGif>(stream, name); }
  using GifBase::init;
  bool init(const std::string& path) override { return takeName(path) && init(std::fopen(name_.c_str(), "rb"), name_); }
  virtual bool init(std::FILE* stream, const std::string& name);
};
