#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "ffmpeg/Library.h"

namespace engine::media {

template <auto free>
struct FreeByAddress {
  template <class T>
  void operator()(T* object) const {
    (ffmpeg().*free)(&object);
  }
};
using FormatPtr = std::unique_ptr<AVFormatContext, FreeByAddress<&FFmpeg::avformat_close_input>>;
using CodecPtr = std::unique_ptr<AVCodecContext, FreeByAddress<&FFmpeg::avcodec_free_context>>;
using FramePtr = std::unique_ptr<AVFrame, FreeByAddress<&FFmpeg::av_frame_free>>;
using PacketPtr = std::unique_ptr<AVPacket, FreeByAddress<&FFmpeg::av_packet_free>>;
using ResamplerPtr = std::unique_ptr<SwrContext, FreeByAddress<&FFmpeg::swr_free>>;

/// What is empty is left to the system.
struct Network {
  std::string certificates;  ///< the file of those that are trusted
  std::string proxy;         ///< "host:port"
};

/// Opens a file or a web address; null, and one log line, when it holds nothing that can be played. `cancelled` is
/// asked again and again while the network makes us wait. Both are needed as long as what is returned.
FormatPtr open(const std::string& address, const std::function<bool()>* cancelled = nullptr,
               const Network* network = nullptr);

/// One stream of an open file, decoded frame by frame. Damaged packets are skipped.
class Decoder {
 public:
  /// The best stream of this kind, or an empty decoder.
  Decoder(AVFormatContext& format, AVMediaType type);

  explicit operator bool() const { return codec_ != nullptr; }
  bool owns(const AVPacket& packet) const { return codec_ && packet.stream_index == stream_->index; }
  /// Hands each frame on with its time in seconds from the file's start. Null takes out what is left at the end.
  void decode(const AVPacket* packet, const std::function<void(const AVFrame&, double seconds)>& receive);
  void flush() { ffmpeg().avcodec_flush_buffers(codec_.get()); }

 private:
  AVStream* stream_ = nullptr;
  double startTime_ = 0;
  CodecPtr codec_;
  FramePtr frame_{ffmpeg().av_frame_alloc()};
  double next_ = 0;  // the time of a frame that tells none
};

/// Turns sound of any kind into the stereo floats that AudioOutput takes.
class Resampler {
 public:
  /// Appends the frame's samples.
  void convert(const AVFrame& frame, std::vector<float>& samples);

 private:
  ResamplerPtr context_;
  int rate_ = 0, format_ = -1, channels_ = 0;
};

}  // namespace engine::media
