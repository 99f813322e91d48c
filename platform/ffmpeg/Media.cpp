/*
 * Opens media through FFmpeg and turns packets into timed frames and frames into stereo floats.
 * open() prepares a context whose further connections go through openTrusted(), which adds the
 * certificates and the proxy. A Decoder then borrows one stream of that context, so the context
 * must outlive it. Callers read packets themselves, give them to the decoder that owns them and
 * may pass the sound frames on to a Resampler.
 */
#include "ffmpeg/Media.h"

#include <glog/logging.h>

#include "audio/AudioOutput.h"
#include "storage/Files.h"

namespace engine::media {

namespace {

// 67,108,864 pixels: the decoder refuses larger pictures before it takes memory for them.
constexpr int64_t maxPixels = 8192 * 8192;

/// Of playlists only "hls", as the others fetch what they name past openTrusted.
constexpr const char* remoteFormats = "aac,ac3,amr,asf,avi,eac3,flac,flv,hls,matroska,mov,mp3,mpeg,mpegts,ogg,wav";

std::string describe(int error) {
  // av_strerror writes a general text even for a number that it doesn't know.
  char text[AV_ERROR_MAX_STRING_SIZE] = "";
  ffmpeg().av_strerror(error, text, sizeof text);
  return text;
}

/// All that a context opens comes this way: of their options demuxers hand few on to what a playlist names.
int openTrusted(AVFormatContext* context, AVIOContext** io, const char* address, int flags, AVDictionary** options) {
  // FFmpeg's own function, read once from a context that is made for this and freed at the end of
  // the statement.
  static const auto openAny = FormatPtr(ffmpeg().avformat_alloc_context())->io_open;
  // Stays null when the caller brought options; freeing it below then does nothing.
  AVDictionary* own = nullptr;
  if (!options) options = &own;
  ffmpeg().av_dict_set(options, "tls_verify", "1", 0);
  const auto* network = static_cast<const Network*>(context->opaque);
  if (network && !network->certificates.empty())
    ffmpeg().av_dict_set(options, "ca_file", network->certificates.c_str(), 0);
  // av_dict_set copies the value, so the joined string may be a temporary.
  if (network && !network->proxy.empty())
    ffmpeg().av_dict_set(options, "http_proxy", ("http://" + network->proxy).c_str(), 0);
  const int error = openAny(context, io, address, flags, options);
  ffmpeg().av_dict_free(&own);
  return error;
}

}  // namespace

FormatPtr open(const std::string& address, const std::function<bool()>* cancelled, const Network* network) {
  ffmpeg().av_log_set_level(AV_LOG_FATAL);  // damaged files are reported once, below
  const bool remote = address.starts_with("http://") || address.starts_with("https://");
  AVFormatContext* format = ffmpeg().avformat_alloc_context();
  // Has to stand before avformat_open_input, which already opens the address through it.
  format->io_open = openTrusted;
  format->opaque = const_cast<Network*>(network);
  if (cancelled) {
    format->interrupt_callback.opaque = const_cast<std::function<bool()>*>(cancelled);
    // FFmpeg calls this while it waits; anything but 0 breaks the waiting off.
    format->interrupt_callback.callback = [](void* function) -> int {
      return (*static_cast<const std::function<bool()>*>(function))();
    };
  }
  // A playlist may name further addresses: one from the web none of this machine's files.
  AVDictionary* options = nullptr;
  ffmpeg().av_dict_set(&options, "protocol_whitelist",
                       remote ? "http,https,httpproxy,tcp,tls,crypto,data" : "file,crypto,data", 0);
  // In microseconds: 15 seconds without data end a read.
  ffmpeg().av_dict_set(&options, "rw_timeout", "15000000", 0);
  if (remote) {
    ffmpeg().av_dict_set(&options, "format_whitelist", remoteFormats, 0);
    // Where the connection broke, after 0, 1, 3 and 7 seconds.
    ffmpeg().av_dict_set(&options, "reconnect", "1", 0);
    ffmpeg().av_dict_set(&options, "reconnect_on_network_error", "1", 0);
    ffmpeg().av_dict_set(&options, "reconnect_delay_max", "7", 0);
  }
  // The prefix keeps a path with a colon in it from being read as the name of a protocol.
  int error = ffmpeg().avformat_open_input(&format, (remote ? address : "file:" + files::fullPath(address)).c_str(),
                                           nullptr, &options);
  // Opening leaves the options in it that nobody used.
  ffmpeg().av_dict_free(&options);
  // A failed avformat_open_input has freed the context and set `format` to null, so nothing is
  // freed twice.
  FormatPtr opened(format);
  if (error >= 0) error = ffmpeg().avformat_find_stream_info(opened.get(), nullptr);
  if (error >= 0) return opened;
  // Being cancelled is no fault of the file and isn't logged. What follows a question mark is left
  // out of the log.
  if (!cancelled || !(*cancelled)())
    LOG(WARNING) << "Cannot play " << address.substr(0, address.find('?')) << ": " << describe(error);
  return nullptr;
}

// Each early return leaves codec_ null, which is what makes the decoder count as empty.
Decoder::Decoder(AVFormatContext& format, AVMediaType type) {
  const AVCodec* codec = nullptr;
  const int index = ffmpeg().av_find_best_stream(&format, type, -1, -1, &codec, 0);
  // An attached picture is a cover inside a sound file, not a video.
  if (index < 0 || format.streams[index]->disposition & AV_DISPOSITION_ATTACHED_PIC) return;
  CodecPtr context(ffmpeg().avcodec_alloc_context3(codec));
  if (ffmpeg().avcodec_parameters_to_context(context.get(), format.streams[index]->codecpar) < 0) return;
  context->pkt_timebase = format.streams[index]->time_base;
  context->max_pixels = maxPixels;
  context->thread_count = type == AVMEDIA_TYPE_VIDEO ? 4 : 1;
  if (ffmpeg().avcodec_open2(context.get(), codec, nullptr) < 0) return;
  stream_ = format.streams[index];
  // FFmpeg counts this in microseconds: 1,400,000 becomes 1.4 seconds, which decode() takes off
  // each time stamp.
  if (format.start_time != AV_NOPTS_VALUE) startTime_ = static_cast<double>(format.start_time) / AV_TIME_BASE;
  codec_ = std::move(context);
}

// Needs a decoder that isn't empty. After a null packet the codec takes no more until flush().
void Decoder::decode(const AVPacket* packet, const std::function<void(const AVFrame&, double)>& receive) {
  ffmpeg().avcodec_send_packet(codec_.get(), packet);
  // Takes out every frame that is ready, so that the codec has room for the next packet. The frame
  // is reused: `receive` must copy what it wants to keep.
  while (ffmpeg().avcodec_receive_frame(codec_.get(), frame_.get()) >= 0) {
#if LIBAVUTIL_VERSION_MAJOR < 58
    const int64_t length = frame_->pkt_duration;
#else
    const int64_t length = frame_->duration;
#endif
    const double duration = static_cast<double>(length) * av_q2d(stream_->time_base);
    // With a time base of 1/90000 and a start of 1.4, the stamp 216000 gives 2.4 - 1.4 = 1.0
    // seconds. A length of 3600 then sets next_ to 1.04.
    const double time =
        frame_->best_effort_timestamp == AV_NOPTS_VALUE
            ? next_
            : static_cast<double>(frame_->best_effort_timestamp) * av_q2d(stream_->time_base) - startTime_;
    next_ = time + duration;
    receive(*frame_, time);
  }
}

void Resampler::convert(const AVFrame& frame, std::vector<float>& samples) {
  if (frame.nb_samples <= 0 || frame.sample_rate <= 0 || frame.ch_layout.nb_channels <= 0) return;
  // The context is built for one kind of input, and the kind may change in the middle of a stream.
  if (!context_ || rate_ != frame.sample_rate || format_ != frame.format || channels_ != frame.ch_layout.nb_channels) {
    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO, source = frame.ch_layout;
    SwrContext* context = nullptr;
    ffmpeg().swr_alloc_set_opts2(&context, &stereo, AV_SAMPLE_FMT_FLT, AudioOutput::rate, &source,
                                 static_cast<AVSampleFormat>(frame.format), frame.sample_rate, 0, nullptr);
    context_.reset(context);
    // Without a context the next frame tries again.
    if (!context_ || ffmpeg().swr_init(context_.get()) < 0) return context_.reset();
    rate_ = frame.sample_rate, format_ = frame.format, channels_ = frame.ch_layout.nb_channels;
  }
  // An upper bound that includes what the resampler still holds back.
  const int room = ffmpeg().swr_get_out_samples(context_.get(), frame.nb_samples);
  if (room <= 0) return;
  const size_t before = samples.size();
  samples.resize(before + static_cast<size_t>(room) * 2);
  // Taken after resize(), which may move the samples. Interleaved floats need just this one plane.
  auto* out = reinterpret_cast<uint8_t*>(samples.data() + before);
  const int count = ffmpeg().swr_convert(context_.get(), &out, room, const_cast<const uint8_t**>(frame.extended_data),
                                         frame.nb_samples);
  // Cuts off the unused room: of room for 1200 pairs and 1115 written, 2230 floats stay. An error
  // counts as none.
  samples.resize(before + static_cast<size_t>(std::max(count, 0)) * 2);
}

}  // namespace engine::media
