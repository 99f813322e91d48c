#include "streaming/ffmpeg/Codec.h"

#include <cstring>

namespace DiriziDara {

AvDecoder::AvDecoder(AVCodecID id)
    : packet_(ffmpeg().av_packet_alloc()), frame_(ffmpeg().av_frame_alloc()), received_(ffmpeg().av_frame_alloc()) {
  ffmpeg().av_log_set_level(AV_LOG_FATAL);  // each damaged frame is reported by its code
  const AVCodec* codec = ffmpeg().avcodec_find_decoder(id);
  if (!codec) {
    openError_ = AVERROR_DECODER_NOT_FOUND;
    return;
  }
  context_.reset(ffmpeg().avcodec_alloc_context3(codec));
  // Threads that decode several frames at once would hold each picture back by as many frames.
  context_->thread_type = FF_THREAD_SLICE;
  context_->thread_count = 4;
  openError_ = ffmpeg().avcodec_open2(context_.get(), codec, nullptr);
}

int AvDecoder::decode(const uint8_t* data, int size, AVFrame*& decoded) {
  decoded = nullptr;
  if (openError_ != 0) return openError_;
  if (!data || size <= 0) return AVERROR_INVALIDDATA;       // to libavcodec that would mean the end of the stream
  int error = ffmpeg().av_new_packet(packet_.get(), size);  // a copy, as it reads beyond the end
  if (error != 0) return error;
  std::memcpy(packet_->data, data, size);

  error = ffmpeg().avcodec_send_packet(context_.get(), packet_.get());
  ffmpeg().av_packet_unref(packet_.get());
  while (error == 0) {
    error = ffmpeg().avcodec_receive_frame(context_.get(), received_.get());
    if (error != 0) break;
    if (received_->decode_error_flags != 0) error = AVERROR_INVALIDDATA;
    std::swap(frame_, received_);
    decoded = frame_.get();
  }
  return error == AVERROR(EAGAIN) ? 0 : error;
}

}  // namespace DiriziDara
