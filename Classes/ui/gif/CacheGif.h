#pragma once

#include "ui/gif/GIFMovie.h"
#include "ui/gif/GifBase.h"

/// All pictures of a GIF, ready to be shown.
class GifPictures {
 public:
  struct GifSprieFrame {
    int delay;  ///< in milliseconds
    RefPtr<Image> image;
    RefPtr<SpriteFrame> spriteFrame = nullptr;  ///< made with the first player
  };

  /// Null for what is no whole GIF. Any thread.
  static std::shared_ptr<GifPictures> decode(const std::string& path);
  static std::shared_ptr<GifPictures> decode(GIFMovieData& movie);

  std::vector<GifSprieFrame> frames;
  int duration = 0;
};

/// Plays a GIF from pictures that are composed once. The players of a file share them; they end with the last one.
class CacheGifData : public GifBase {
 public:
  static CacheGifData* create(const std::string& path);
  /// Without reading the file: another player must be there. Else null.
  static CacheGifData* createShared(const std::string& path);
  /// With what was decoded aside. Null without pictures.
  static CacheGifData* create(const std::string& path, std::shared_ptr<GifPictures> pictures);

  explicit CacheGifData(std::shared_ptr<GifPictures> pictures) : pictures_(std::move(pictures)) {}
  bool init() override;
  void onEnter() override;

 protected:
  void updateGif(unsigned milliseconds) override;

 private:
  const std::shared_ptr<GifPictures> pictures_;
  int elapsed_ = 0;
};

/// The same from a C stream, which is closed in any case.
class CacheGif : public CacheGifData {
 public:
  static CacheGif* create(std::FILE* stream);
  using CacheGifData::CacheGifData;
};
