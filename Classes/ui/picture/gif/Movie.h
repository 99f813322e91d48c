#pragma once

#include "ui/picture/gif/Bitmap.h"

/// A picture that changes with time. Knows nothing of clocks: whoever shows it says how late it is.
class Movie {
 public:
  virtual ~Movie() = default;

  unsigned duration() { return info().duration; }  ///< in milliseconds
  int width() { return info().width; }
  int height() { return info().height; }
  bool isOpaque() { return info().opaque; }

  /// Begins again after the end. Whether another picture is due.
  bool setTime(unsigned milliseconds);
  unsigned getTime() const { return time_; }
  bool appendTime(unsigned milliseconds) { return setTime(time_ + milliseconds); }

  /// The picture of this time; null when it can't be made.
  const Bitmap* bitmap();

 protected:
  struct Info {
    unsigned duration = 0;
    int width = 0;
    int height = 0;
    bool opaque = false;
  };
  virtual bool onGetInfo(Info& info) = 0;
  /// Whether another picture is due.
  virtual bool onSetTime(unsigned milliseconds) = 0;
  virtual bool onGetBitmap(Bitmap& bitmap) = 0;

  Bitmap picture_;
  bool dirty_ = true;  // the picture is not the time's

 private:
  const Info& info();

  static constexpr unsigned unset = ~0u;
  std::optional<Info> info_;
  unsigned time_ = unset;
};
