/*
 * Reads a size from the index, then that many bytes from the video, and decodes them, at most one
 * frame every 16 ms. The thread starts in the constructor and reports through atomics, so another
 * thread can read the counts while it runs; outcome changes once, at the end.
 */
#include "settings/diagnostics/DecodeTest.h"

#include <glog/logging.h>

#include <chrono>
#include <fstream>
#include <vector>

using namespace std::chrono_literals;

// The thread copies both paths, and starts last because thread_ is the last member declared.
DecodeTest::DecodeTest(const std::string& index, const std::string& video,
                       std::shared_ptr<DiriziDara::I_VideoDecoder> decoder,
                       std::shared_ptr<DiriziDara::I_VideoRender> renderer)
    : decoder_(std::move(decoder)),
      renderer_(std::move(renderer)),
      thread_([=, this] { outcome = ReadIdxFile(index, video); }) {}

// stop_ is looked at between frames, so join() waits for the frame in hand.
DecodeTest::~DecodeTest() {
  stop_ = true;
  thread_.join();
}

DecodeTest::Outcome DecodeTest::ReadIdxFile(const std::string& index, const std::string& video) {
  std::ifstream sizes(index, std::ios::binary), frames(video, std::ios::binary);
  if (!sizes) {
    LOG(ERROR) << "Error opening file";
    return noIndex;
  }
  std::vector<uint8_t> buffer(2 << 20);
  while (!stop_ && sizes.peek() != EOF) {
    int32_t size = 0;
    // A frame of more than 2 MiB, the buffer's size, counts as damage, as does an index cut off
    // within a size.
    if (!sizes.read(reinterpret_cast<char*>(&size), sizeof size) || size < 0 || size > std::ssize(buffer))
      return damaged;
    if (!frames.read(reinterpret_cast<char*>(buffer.data()), size) || !decoder_) return damaged;

    const auto start = std::chrono::steady_clock::now();
    const DiriziDara::Video_DATA_IN frame{buffer.data(), size};
    DiriziDara::Video_DATA_OUT picture;
    const bool good = decoder_->Decode(&frame, &picture) == 0;
    LOG_IF(WARNING, !good) << "DEOCDE FAILE.................";
    ++(good ? decoded : lost);
    ++read;
    const int elapsed = (std::chrono::steady_clock::now() - start) / 1ms;
    slowestMilliseconds = std::max<int>(slowestMilliseconds, elapsed);
    VLOG(1) << "TIME=" << 16 - elapsed << "  BUFFER SIZE==" << size;
    if (good && picture.data && renderer_) renderer_->RenderVideo(&picture);
    std::this_thread::sleep_until(start + 16ms);
  }
  return complete;
}
