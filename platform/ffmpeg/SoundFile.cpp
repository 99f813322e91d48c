/*
 * Decodes the best sound stream of a file into memory in one go: media::open() gives packets, the
 * Decoder frames and the Resampler appends their samples to one vector.
 */
#include "ffmpeg/SoundFile.h"

#include <glog/logging.h>

#include "audio/AudioOutput.h"
#include "ffmpeg/Media.h"

namespace engine {

Samples decodeSound(const std::string& path) {
  const media::FormatPtr format = media::open(path);
  if (!format) return nullptr;
  media::Decoder decoder(*format, AVMEDIA_TYPE_AUDIO);
  media::Resampler resampler;
  std::vector<float> samples;
  const auto receive = [&](const AVFrame& frame, double) { resampler.convert(frame, samples); };

  // Counted in floats, two for each pair. The limit is checked between packets, so the result may
  // be slightly longer.
  constexpr size_t minute = size_t{60} * 2 * AudioOutput::rate;
  const media::PacketPtr packet(ffmpeg().av_packet_alloc());
  while (decoder && samples.size() < minute && ffmpeg().av_read_frame(format.get(), packet.get()) >= 0) {
    if (decoder.owns(*packet)) decoder.decode(packet.get(), receive);
    // av_read_frame takes a new reference each time; the old one must be given back first.
    ffmpeg().av_packet_unref(packet.get());
  }
  // Codecs hold frames back; the null packet brings them out.
  if (decoder) decoder.decode(nullptr, receive);
  if (samples.empty()) {
    LOG(WARNING) << "No sound in " << path;
    return nullptr;
  }
  return std::make_shared<std::vector<float>>(std::move(samples));
}

}  // namespace engine
