/*
 * Encodes pictures as H.264 or HEVC and sound as AAC through one shared wrapper, AvEncoder. Its
 * encode lets the caller fill the single reused frame, stamps it with a time, sends it and
 * collects at most one packet. VideoEncoder fills the frame by converting RGBA to YUV,
 * AudioEncoder by copying the samples to both channels, and it then puts a header before the
 * packet. Failures show as an empty EncodedFrame.
 */
#include "streaming/ffmpeg/FFMpegEncoders.h"

#include <algorithm>
#include <map>
#include <utility>

#include "ffmpeg/Media.h"
#include "streaming/Media.h"

namespace DiriziDara {

/// An encoder of libavcodec with the one frame that feeds it.
class AvEncoder {
 public:
  AvEncoder(const char* name, const std::map<const char*, const char*>& options,
            const std::function<void(AVCodecContext&, AVFrame&)>& setUp) {
    ffmpeg().av_log_set_level(AV_LOG_FATAL);
    const AVCodec* codec = ffmpeg().avcodec_find_encoder_by_name(name);
    if (codec) {
      context_.reset(ffmpeg().avcodec_alloc_context3(codec));
      // Has to come before the opening, which reads the context, and before the frame's buffer is
      // allocated from its format and dimensions.
      setUp(*context_, *frame_);
      AVDictionary* dictionary = nullptr;
      for (const auto& [key, value] : options) ffmpeg().av_dict_set(&dictionary, key, value, 0);
      open_ = ffmpeg().avcodec_open2(context_.get(), codec, &dictionary) == 0 &&
              ffmpeg().av_frame_get_buffer(frame_.get(), 0) == 0;
      // Opening leaves the options it didn't recognize in the dictionary, so it is freed in either
      // case.
      ffmpeg().av_dict_free(&dictionary);
    }
    LOG_IF(ERROR, !open_) << "The encoder " << name << " doesn't open";
  }

  bool isOpen() const { return open_; }

  EncodedFrame encode(int duration, const std::function<void(AVFrame&)>& fill) {
    // The encoder may still refer to the last buffer. In that case the frame gets a new one, so
    // that `fill` doesn't change a picture in use.
    if (!open_ || ffmpeg().av_frame_make_writable(frame_.get()) != 0) return {};
    fill(*frame_);
    // Takes the old time and moves the clock on: sound frames get 0, 1024, 2048.
    frame_->pts = std::exchange(time_, time_ + duration);
    if (ffmpeg().avcodec_send_frame(context_.get(), frame_.get()) != 0) return {};
    // Also fails when the encoder wants more input first, so an empty result needn't be an error.
    if (ffmpeg().avcodec_receive_packet(context_.get(), packet_.get()) != 0) return {};
    return {{packet_->data, packet_->data + packet_->size}, (packet_->flags & AV_PKT_FLAG_KEY) != 0};
  }

 private:
  engine::media::CodecPtr context_;
  engine::media::FramePtr frame_{ffmpeg().av_frame_alloc()};
  engine::media::PacketPtr packet_{ffmpeg().av_packet_alloc()};
  int64_t time_ = 0;
  bool open_ = false;
};

// --- Pictures

struct VideoEncoder::Scaler {
  ~Scaler() { ffmpeg().sws_freeContext(context); }
  SwsContext* context = nullptr;
};

static std::unique_ptr<AvEncoder> openVideo(const VideoEncoder::Settings& settings) {
  // One table serves both encoders, since an option unknown to one doesn't keep it from opening.
  // With forced-idr, a requested key frame is one at which a decoder can start.
  const std::map<const char*, const char*> options = {
      {"preset", "ultrafast"}, {"tune", "zerolatency"}, {"forced-idr", "1"}, {"x265-params", "log-level=none:pools=4"}};
  const auto setUp = [&](AVCodecContext& context, AVFrame& frame) {
    frame.width = context.width = settings.width;
    frame.height = context.height = settings.height;
    frame.format = context.pix_fmt = AV_PIX_FMT_YUV420P;
    // One tick is one picture, which is why encode is called with a duration of 1.
    context.time_base = {1, settings.fps};
    context.framerate = {settings.fps, 1};
    // Widened before the product, as bits per second can exceed an int.
    context.bit_rate = context.rc_max_rate = settings.kbps * int64_t{1000};
    context.rc_buffer_size = settings.kbps * 250;  // a quarter of a second
    // Ten seconds between regular key frames, 600 pictures at 60 fps; others come on request.
    context.gop_size = 10 * settings.fps;
    context.thread_count = 1;
  };
  return std::make_unique<AvEncoder>(settings.format == kStreamHevc ? "libx265" : "libx264", options, setUp);
}

VideoEncoder::VideoEncoder(const Settings& settings)
    : settings(settings), encoder_(openVideo(settings)), scaler_(std::make_unique<Scaler>()) {
  scaler_->context =
      ffmpeg().sws_getCachedContext(nullptr, settings.width, settings.height, AV_PIX_FMT_RGBA, settings.width,
                                    settings.height, AV_PIX_FMT_YUV420P, SWS_POINT, nullptr, nullptr, nullptr);
}

VideoEncoder::~VideoEncoder() = default;

bool VideoEncoder::isOpen() const {
  return encoder_->isOpen() && scaler_->context;
}

EncodedFrame VideoEncoder::encode(const uint8_t* rgba, bool keyFrame) {
  if (!isOpen()) return {};
  return encoder_->encode(1, [&](AVFrame& frame) {
    // RGBA is packed into one plane, with rows that follow each other without gaps.
    const uint8_t* const planes[4] = {rgba};
    const int lineSizes[4] = {4 * settings.width};
    ffmpeg().sws_scale(scaler_->context, planes, lineSizes, 0, settings.height, frame.data, frame.linesize);
    // Set each time because the frame is reused: otherwise one request would make all later
    // pictures key frames too.
    frame.pict_type = keyFrame ? AV_PICTURE_TYPE_I : AV_PICTURE_TYPE_NONE;
  });
}

// --- Sound

static void setUpAac(AVCodecContext& context, AVFrame& frame) {
  // Planar floats: each channel has a plane of its own, which AudioEncoder::encode fills. Frame
  // and context must agree on all of these.
  frame.format = context.sample_fmt = AV_SAMPLE_FMT_FLTP;
  frame.sample_rate = context.sample_rate = AudioEncoder::kRate;
  frame.ch_layout = context.ch_layout = {AV_CHANNEL_ORDER_NATIVE, 2, {AV_CH_LAYOUT_STEREO}, nullptr};
  frame.nb_samples = AudioEncoder::kFrameSize;
  context.bit_rate = 96000;
}

AudioEncoder::AudioEncoder() : encoder_(new AvEncoder("aac", {{"aac_coder", "fast"}}, setUpAac)) {}

AudioEncoder::~AudioEncoder() = default;

EncodedFrame AudioEncoder::encode(std::span<const float, kFrameSize> samples) {
  EncodedFrame encoded = encoder_->encode(kFrameSize, [&](AVFrame& frame) {
    for (const int channel : {0, 1}) std::ranges::copy(samples, reinterpret_cast<float*>(frame.data[channel]));
  });
  // Without this, the header alone would look like a frame.
  if (encoded.bytes.empty()) return encoded;
  // Low complexity, 48 kHz, two channels, and the size with these seven bytes.
  const size_t size = encoded.bytes.size() + 7;
  const auto byte = [](size_t value) { return static_cast<uint8_t>(value); };
  // The size has 13 bits, spread over three bytes as 2, 8 and 3. A size of 300 gives 0x80, 0x25
  // and 0x9F: 300 >> 3 is 0x25, and the remaining 4 lands above the five set bits.
  encoded.bytes.insert(encoded.bytes.begin(),
                       {0xFF, 0xF1, 0x4C, byte(0x80 | size >> 11), byte(size >> 3), byte(size << 5 | 0x1F), 0xFC});
  return encoded;
}

}  // namespace DiriziDara
