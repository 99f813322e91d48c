#pragma once

#include "ui/picture/gif/GIFMovie.h"
#include "ui/picture/gif/GifBase.h"

/// A frame of a GIF with pixels of its own.
struct GifPicture {
  RefPtr<Image> image;
  int delay;  ///< in milliseconds
};
/// All frames of a file; none for what is no whole GIF. Takes long; any thread.
std::vector<GifPicture> decodeGif(const std::string& path);

/// Plays a GIF from pictures that are composed once. The players of a file share them; they leave the caches with the
/// last one.
class CacheGifData : public GifBase {
 public:
  static CacheGifData* create(const std::string& path) { return playerOf<CacheGifData>(path); }
  /// With what was decoded aside. No pictures are needed while another player of the file is there.
  static CacheGifData* create(const std::string& path, const std::vector<GifPicture>& pictures) {
    return playerOf<CacheGifData>(path, pictures);
  }
  using GifBase::init;
  virtual bool init(const std::string& path);
  bool init(const std::string& path, const std::vector<GifPicture>& pictures);
  void onEnter() override;
  void onExit() override;

  /// From the cache, or made and put there.
  virtual SpriteFrame* getGifSpriteFrame(const Bitmap* bitmap, int index);
  std::string getGifFrameName(int index) const override { return name_ + "_" + std::to_string(index); }

 protected:
  /// Takes the frames of the other players of this name. False when there are none.
  bool share();
  void addFrames(GIFMovieData& movie);
  /// False without frames.
  bool showFirst();
  void updateGif(unsigned milliseconds) override;

 private:
  struct GifSprieFrame {
    int delay;  // in milliseconds
    std::string name;
    RefPtr<SpriteFrame> spriteFrame;
  };
  struct Film {
    ~Film();
    std::vector<GifSprieFrame> frames;
    int64_t duration = 0;
  };
  void addGifSpriteFrame(const GifFrame& frame);

  std::shared_ptr<Film> film_;
  int64_t elapsed_ = 0;
};

/// The same through a C stream, which is closed in any case. Streams of one name are taken for the same GIF.
class CacheGif : public CacheGifData {
 public:
  static CacheGif* create(const std::string& path) { return playerOf<CacheGif>(path); }
  static CacheGif* create(std::FILE* stream, const std::string& name) { return playerOf<CacheGif>(stream, name); }
  using GifBase::init;
  bool init(const std::string& path) override { return takeName(path) && init(std::fopen(name_.c_str(), "rb"), name_); }
  virtual bool init(std::FILE* stream, const std::string& name);
};
