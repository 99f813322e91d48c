/*
 * Turns encoded video into RGBA pictures and AAC into interleaved 16-bit sound. Each decoder has a
 * Codec, which adds to AvDecoder a conversion and the buffer for its result. What Decode hands out
 * points into that buffer, so it holds only until the next Decode or the decoder's end.
 */
#include "streaming/ffmpeg/FFMpegDecoders.h"

#include <vector>

#include "streaming/ffmpeg/Codec.h"

namespace DiriziDara {

class FFMpegVideoDecoder::Codec : public AvDecoder {
 public:
  using AvDecoder::AvDecoder;
  ~Codec() { ffmpeg().sws_freeContext(scaler_); }

  Video_DATA_OUT toPicture(const AVFrame& frame) {
    // The quick way converts eight pixels at a time and leaves a rest at the right edge untouched.
    const int flags = frame.width % 8 == 0 ? SWS_POINT : SWS_POINT | SWS_ACCURATE_RND;
    // Keeps the context while size and format stay the same and builds another when they change,
    // so the stream may change its resolution midway.
    scaler_ =
        ffmpeg().sws_getCachedContext(scaler_, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                                      frame.width, frame.height, AV_PIX_FMT_RGBA, flags, nullptr, nullptr, nullptr);
    if (!scaler_) return {};
    const int lineSize = frame.width * 4;
    // The padding gives vector code room to write past the last row. The product is taken in
    // size_t, as it could overflow an int.
    pixels_.resize(static_cast<size_t>(lineSize) * frame.height + AV_INPUT_BUFFER_PADDING_SIZE);
    uint8_t* const target[] = {pixels_.data()};
    ffmpeg().sws_scale(scaler_, frame.data, frame.linesize, 0, frame.height, target, &lineSize);
    return {pixels_.data(), lineSize, frame.height};
  }

 private:
  SwsContext* scaler_ = nullptr;
  std::vector<uint8_t> pixels_;
};

// Every format but HEVC is decoded as H.264.
FFMpegVideoDecoder::FFMpegVideoDecoder(StreamEncFormat format, int& code)
    : codec_(std::make_unique<Codec>(format == kStreamHevc ? AV_CODEC_ID_HEVC : AV_CODEC_ID_H264)) {
  code = codec_->openError();
}

// Defaulted here because unique_ptr needs the complete Codec to delete it.
FFMpegVideoDecoder::~FFMpegVideoDecoder() = default;

int FFMpegVideoDecoder::Decode(const Video_DATA_IN* in, Video_DATA_OUT* out) {
  *out = {};
  AVFrame* frame = nullptr;
  const int code = codec_->decode(in->data, in->size, frame);
  // Code 0 without a frame is no error: none is due yet, and `out` stays empty.
  if (code == 0 && frame) *out = codec_->toPicture(*frame);
  report(code);
  return code;
}

void FFMpegVideoDecoder::SetErrorCallback(ErrorCallback callback) {
  std::lock_guard lock(callbackMutex_);
  callback_ = std::move(callback);
}

void FFMpegVideoDecoder::report(int code) {
  // One report for a run of bad frames: to the client each counts against the device.
  if ((code == 0) == (reported_ == 0)) return;
  // The codes 0, -5, -7, 0 lead to two calls, with -5 and with the 0 that ends the run.
  reported_ = code;
  // Held during the call, so once SetErrorCallback returns on another thread, the old callback no
  // longer runs. The mutex is recursive because the callback may itself call SetErrorCallback.
  std::lock_guard lock(callbackMutex_);
  if (auto callback = callback_) callback(code);  // a copy: it may clear itself
}

class FFMpegAACDecoder::Codec : public AvDecoder {
 public:
  Codec() : AvDecoder(AV_CODEC_ID_AAC) {}
  ~Codec() { ffmpeg().swr_free(&resampler_); }

  Audio_DATA_OUT toSound(AVFrame& frame) {
    const int channels = frame.ch_layout.nb_channels;
    // The new values are stored before the setup, so a failed one isn't tried again for each
    // frame. Until they change, the resampler stays null and the sound empty.
    if (channels != channels_ || frame.sample_rate != sampleRate_) {
      ffmpeg().swr_free(&resampler_);
      channels_ = channels;
      sampleRate_ = frame.sample_rate;
      if (ffmpeg().swr_alloc_set_opts2(&resampler_, &frame.ch_layout, AV_SAMPLE_FMT_S16, sampleRate_, &frame.ch_layout,
                                       static_cast<AVSampleFormat>(frame.format), sampleRate_, 0, nullptr) < 0 ||
          ffmpeg().swr_init(resampler_) < 0)
        ffmpeg().swr_free(&resampler_);
    }
    if (!resampler_) return {};
    samples_.resize(static_cast<size_t>(frame.nb_samples) * channels);
    auto* target = reinterpret_cast<uint8_t*>(samples_.data());
    // The rate is the same on both sides, so only the sample format changes and the count fits the
    // buffer.
    const int count = ffmpeg().swr_convert(resampler_, &target, frame.nb_samples,
                                           const_cast<const uint8_t**>(frame.extended_data), frame.nb_samples);
    if (count <= 0) return {};
    // The size is in bytes: 1024 samples in stereo make 1024 * 2 * 2 = 4096.
    return {target, count * channels * static_cast<int>(sizeof(int16_t)), sampleRate_, channels};
  }

 private:
  SwrContext* resampler_ = nullptr;
  int channels_ = 0, sampleRate_ = 0;
  std::vector<int16_t> samples_;
};

FFMpegAACDecoder::FFMpegAACDecoder(int /*outputType*/, int& code) : codec_(std::make_unique<Codec>()) {
  code = codec_->openError();
}

FFMpegAACDecoder::~FFMpegAACDecoder() = default;

int FFMpegAACDecoder::Decode(const Audio_DATA_IN* in, Audio_DATA_OUT* out) {
  *out = {};
  AVFrame* frame = nullptr;
  const int code = codec_->decode(in->data, in->size, frame);
  if (code == 0 && frame) *out = codec_->toSound(*frame);
  return code;
}

}  // namespace DiriziDara
