/*
 * Keeps the time of a movie and composes its picture on demand.
 */
#include "ui/picture/gif/Movie.h"

const Movie::Info& Movie::info() {
  if (!info_) {
    Info info;
    // A failure is kept too, as an empty Info, so the source has to be read before this is first
    // asked.
    info_ = onGetInfo(info) ? info : Info();
  }
  return *info_;
}

bool Movie::setTime(unsigned milliseconds) {
  // With a duration of 300, time 300 stays at the end and 301 becomes 1.
  if (milliseconds > duration()) milliseconds = duration() > 0 ? milliseconds % duration() : 0;
  if (milliseconds == time_) return false;
  time_ = milliseconds;
  const bool changed = onSetTime(milliseconds);
  // Stays set over several changes of time until bitmap() has made the picture.
  dirty_ = dirty_ || changed;
  return changed;
}

const Bitmap* Movie::bitmap() {
  if (time_ == unset) setTime(0);
  if (dirty_ && !onGetBitmap(picture_)) return nullptr;
  dirty_ = false;
  return &picture_;
}
