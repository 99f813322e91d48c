#pragma once

#include <cstdio>

#include "ui/picture/gif/Movie.h"

struct GifFileType;

/// One composed picture of a GIF. The decoder draws the next one over it.
struct GifFrame {
  const Bitmap* bitmap = nullptr;
  int delay = -1;  ///< in milliseconds
  int index = -1;
};

/// A GIF from a file, composed as browsers show it: each picture drawn over what the earlier ones left. The file is
/// read at once. Any thread, one at a time.
class GIFMovieData : public Movie {
 public:
  /// What a file may take, in pixels. More, or a side that no texture can have, is refused before memory is taken:
  /// files come from anybody.
  static constexpr int64_t maxPixels = 64 << 20;
  /// Of all pictures of a file together and of the two that they are composed on. 0 for what is no whole GIF.
  static int64_t pixelsIn(const std::string& bytes);

  /// False for what is no whole GIF.
  virtual bool init(const std::string& path);

  int frameCount() const;
  /// Without a picture when there is no such frame.
  GifFrame getGifFrameByIndex(int index);
  /// The nearest frame that there is. Main thread.
  Texture* GetTexture(int index);
  static Texture* StaticGetTexture(const std::string& path, int index);

 protected:
  bool read(const std::string& bytes);

  bool onGetInfo(Info& info) override;
  bool onSetTime(unsigned milliseconds) override;
  bool onGetBitmap(Bitmap& bitmap) override;

 private:
  struct Closer {
    void operator()(GifFileType* gif) const;
  };
  /// What the file says of a frame beside its pixels.
  struct Control {
    int delay;
    int disposal = 0;
    int transparent = -1;  // index of a colour
  };
  Control controlOf(int index) const;
  void compose(Bitmap& bitmap, int index, bool isShown);
  void clear(Bitmap& bitmap, int index) const;
  void draw(Bitmap& bitmap, int index, int transparent) const;

  std::unique_ptr<GifFileType, Closer> gif_;
  int current_ = -1;
  int composed_ = -1;  // what the picture shows
  Bitmap backup_;      // from before a frame that leaves no trace
  Rgba background_{};
};

/// From a C stream, which is closed in any case.
class GIFMovie : public GIFMovieData {
 public:
  bool init(const std::string& path) override { return init(std::fopen(path.c_str(), "rb")); }
  bool init(std::FILE* stream);
};
