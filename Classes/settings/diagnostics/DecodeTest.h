#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <thread>

#include "streaming/Media.h"

/// Feeds a decoder sixty frames a second from a file, on a thread of its own, and counts what it manages.
class DecodeTest {
 public:
  enum Outcome { running, noIndex, damaged, complete };

  /// The index holds each frame's size in four bytes, the video the frames back to back. The renderer may be null.
  DecodeTest(const std::string& index, const std::string& video, std::shared_ptr<DiriziDara::I_VideoDecoder> decoder,
             std::shared_ptr<DiriziDara::I_VideoRender> renderer);
  ~DecodeTest();

  /// More than about one frame in a hundred was lost.
  static bool isTooWeak(int lost, int expectedFrames) { return lost > expectedFrames / 60 * 0.6; }

  std::atomic<Outcome> outcome = running;
  std::atomic<int> read = 0, lost = 0;
  // Since the reader set them to 0.
  std::atomic<int> decoded = 0, slowestMilliseconds = 0;

 private:
  Outcome ReadIdxFile(const std::string& index, const std::string& video);

  const std::shared_ptr<DiriziDara::I_VideoDecoder> decoder_;
  const std::shared_ptr<DiriziDara::I_VideoRender> renderer_;
  std::atomic<bool> stop_ = false;
  std::thread thread_;
};
