#pragma once

#include <cstdint>

#include "ffmpeg/Media.h"

namespace DiriziDara {

/// An open decoder of libavcodec.
class AvDecoder {
 public:
  explicit AvDecoder(AVCodecID id);

  /// 0, or why it can't decode.
  int openError() const { return openError_; }
  /// Decodes one encoded frame. 0: good, and `decoded` is the newest frame due, or null.
  int decode(const uint8_t* data, int size, AVFrame*& decoded);

 private:
  engine::media::CodecPtr context_;
  engine::media::PacketPtr packet_;
  engine::media::FramePtr frame_, received_;
  int openError_ = 0;
};

}  // namespace DiriziDara
