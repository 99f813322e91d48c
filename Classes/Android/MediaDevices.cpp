/*
 * Chooses the decoder for a game's picture and sound, and a renderer where the decoder needs one.
 * Hardware decoders draw on a surface from the Java side and come without a renderer; when one
 * can't be made, a null decoder leads CreateVideo to the software decoder, which is paired with a
 * node that shows its pictures. Failures along the way are therefore passed on as null, not as
 * exceptions.
 */
#include "Android/MediaDevices.h"

#include <stdexcept>

#include "Android/DiriziDaraVideoPlayer.h"
#include "Android/VideoSurface.h"
#include "core/Base.h"
#include "streaming/ffmpeg/FFMpegDecoders.h"

using namespace DiriziDara;

namespace {

using Decoder = std::shared_ptr<I_VideoDecoder>;

I_Video softwareVideo(StreamEncFormat format, int width, int height, int& code) {
  constexpr int rgba = 2;
  Decoder decoder;
  if (format == kStreamHevc)
    decoder = std::make_shared<FFMpegHevcDecoder>(rgba, 0, code);
  else
    decoder = std::make_shared<FFMpegH264Decoder>(rgba, 0, code);
  return {decoder, DiriziDaraVideoPlayer::createRender(width, height)};
}

/// A decoder that draws on the surface and holds it while it lives. Null when there is no surface or no such decoder.
template <class T, class... Options>
Decoder onSurface(std::shared_ptr<_jobject> surface, int width, int height, Options&&... options) {
  if (!surface) return nullptr;
  LOG(INFO) << "g_surface create.";
  try {
    T* decoder = new T(surface.get(), width, height, options...);
    return Decoder(decoder, [surface](T* ended) mutable {
      // The decoder goes first, as it was built on the surface.
      delete ended;
      surface.reset();  // now, not with the last weak pointer to the decoder
    });
  } catch (const std::exception& error) {
    LOG(WARNING) << "The hardware decoder fails: " << error.what();
    return nullptr;
  }
}

// Tries HwDecoder, then MediaCodec if the library still names a way to decode; null sends the
// caller to software. Both requests for a surface get the same wait, taken once at the top.
Decoder hardwareDecoder(int type, int width, int height) {
  const SurfaceWait end = surfaceWait();
  std::shared_ptr<_jobject> surface = CreateSurfaceAndroid(end);
  if (!surface) return nullptr;
  int code = 0;
  // The surface is moved so that no copy here holds it during the second try. The code goes in by
  // reference, so the constructor can report through it.
  Decoder decoder = onSurface<AndroidKit::HwDecoder>(std::move(surface), width, height, type, code);
  // A decoder that was built but reported a code other than 0 counts as failed.
  if (decoder && code == 0) return decoder;
  // Ends the failed decoder and lets go of its surface before another one is asked for.
  decoder.reset();
  if (AndroidKit::VideoDecodeAdaptive(1) == kDecodeNone) {
    LOG(INFO) << "ResetVideoDecode FFMpeg Because HwDecode Failure With Code";
    return nullptr;
  }
  LOG(INFO) << "ResetVideoDecode MediaCodec Because HwDecode Failure With Code";
  return onSurface<AndroidKit::MediaCodecDecoder>(CreateSurfaceAndroid(end), width, height);
}

}  // namespace

I_Video CreateVideo(int type, int width, int height, int /*hint*/, int& code) {
  // Settled first, so that the branches below see the type that the library picked.
  if (type == kDecodeAdaptive) type = AndroidKit::VideoDecodeAdaptive(0);
  StreamEncFormat format = kStreamH264;
  Decoder decoder;
  if (type == kDecodeMediaCodec) {
    LOG(INFO) << "CreateVideo MediaCodec";
    decoder = onSurface<AndroidKit::MediaCodecDecoder>(CreateSurfaceAndroid(), width, height);
  } else if (type == kDecodeHardware || (type > 200 && type < 300)) {
    LOG(INFO) << "CreateVideo HwDecode[" << type << "]";
    decoder = hardwareDecoder(type, width, height);
  } else if (type == kDecodeSoftware) {
    // The decoder stays null, and the common fallback below builds the software one.
    LOG(INFO) << "CreateVideo FFMpeg";
  } else if (type == kDecodeMediaCodecHevc) {
    LOG(INFO) << "CreateVideo MediaCodec Hevc";
    // Set before the attempt, so that the fallback decodes HEVC and not H.264.
    format = kStreamHevc;
    decoder = onSurface<AndroidKit::MediaCodecHevcDecoder>(CreateSurfaceAndroid(), width, height);
  } else if (type == kDecodeMediaCodecAsync) {
    LOG(INFO) << "CreateVideo MediaCodecAsync";
    decoder = onSurface<AndroidKit::MediaCodecAsyncDecoder>(CreateSurfaceAndroid(), width, height);
  } else {
    if (type == kDecodeNone) code = -1;
    return {};
  }
  if (!decoder) return softwareVideo(format, width, height, code);
  // Clears whatever the caller's variable held before; hardwareDecoder keeps its codes to itself.
  code = 0;
  return {decoder, nullptr};
}

I_Audio CreateAudio(int& code) {
  constexpr int samples = 0;
  return {std::make_shared<FFMpegAACDecoder>(samples, code), std::make_shared<DiriziDaraAudioPlayer>()};
}

int GetDefaultDecodeType() {
  return AndroidKit::VideoDecodeAdaptive(0);
}
