#pragma once

#include <memory>
#include <string>

#include "graphics/Image.h"

namespace engine {

/// Plays a video file or web address: decodes on a thread of its own, ahead of the time that advance() brings, and
/// sends the sound after that time. Starts paused. Main thread only.
class VideoSource {
 public:
  /// `finished`: all was played; `failed`: it can't be opened, or not read to its end.
  enum class State { opening, ready, finished, failed };

  /// The file of certificates that https servers are checked with from now on; empty for the system's own.
  static void setCertificates(const std::string& file) { certificates_ = file; }
  /// "host:port", through which all that is on the web comes from now on; empty for none.
  static void setProxy(const std::string& server) { proxy_ = server; }

  VideoSource(const std::string& address, int startAt);
  /// Never waits: a thread that the network holds up ends by itself.
  ~VideoSource();

  State state() const;
  int position() const;  ///< all times in milliseconds
  int duration() const;  ///< 0 until known
  void seek(int position);
  void setPaused(bool paused);
  /// Time stands still where neither pictures nor sound are there yet.
  void advance(double seconds);
  /// The picture that is due; null when it is the one that was taken last.
  RefPtr<Image> takePicture();

 private:
  static inline std::string certificates_, proxy_;
  class Playback;
  std::shared_ptr<Playback> playback_;
};

}  // namespace engine
