#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
}

#include <cstdint>
#include <memory>

namespace DiriziDara {

template <auto release>
struct AvDeleter {
  template <class T>
  void operator()(T* object) const {
    release(&object);
  }
};
using AvContextPtr = std::unique_ptr<AVCodecContext, AvDeleter<avcodec_free_context>>;
using AvPacketPtr = std::unique_ptr<AVPacket, AvDeleter<av_packet_free>>;
using AvFramePtr = std::unique_ptr<AVFrame, AvDeleter<av_frame_free>>;

/// An open decoder of libavcodec.
class AvDecoder {
 public:
  explicit AvDecoder(AVCodecID id);

  /// 0, or why it can't decode.
  int openError() const { return openError_; }
  /// Decodes one encoded frame. 0: good, and `decoded` is the newest frame due, or null.
  int decode(const uint8_t* data, int size, AVFrame*& decoded);

 private:
  AvContextPtr context_;
  AvPacketPtr packet_;
  AvFramePtr frame_, received_;
  int openError_ = 0;
};

}  // namespace DiriziDara
