#pragma once

#include <cstdint>
#include <functional>

/// The devices that a game's picture and sound pass through.
namespace DiriziDara {

enum StreamEncFormat : int { kStreamH264 = 1, kStreamHevc = 2 };

/// Which decoder to use. 201 to 299 are hardware decoders too.
enum DecodeType : int {
  kDecodeNone = -1,
  kDecodeAdaptive = 0,
  kDecodeMediaCodec = 1,
  kDecodeHardware = 2,
  kDecodeSoftware = 3,
  kDecodeMediaCodecHevc = 100,
  kDecodeMediaCodecAsync = 101,
};
const char* DecodeTypeName(int type);

/// One encoded frame.
struct Video_DATA_IN {
  const uint8_t* data = nullptr;
  int size = 0;
};

/// One picture: RGBA, row after row without padding. Belongs to the decoder and is valid until its next
/// frame.
struct Video_DATA_OUT {
  const uint8_t* data = nullptr;
  int lineSize = 0;  ///< width x 4
  int height = 0;
};

struct Audio_DATA_IN {
  const uint8_t* data = nullptr;
  int size = 0;
};

/// Sound as signed 16-bit samples, the channels in turn. Valid as long as a picture is.
struct Audio_DATA_OUT {
  const uint8_t* data = nullptr;
  int size = 0;
  int sampleRate = 0, channels = 0;
};

class I_VideoDecoder {
 public:
  /// Gets a code when frames begin to fail, and 0 when they decode again.
  using ErrorCallback = std::function<void(int code)>;

  virtual ~I_VideoDecoder() = default;
  /// Decodes one frame. 0: good; `out` stays empty when no picture is due yet, or when the decoder shows it
  /// itself.
  virtual int Decode(const Video_DATA_IN* in, Video_DATA_OUT* out) = 0;
  /// An empty function clears it. On return the old one is called no more, unless this is called from inside
  /// it.
  virtual void SetErrorCallback(ErrorCallback callback) = 0;
};

/// Shows pictures. Called on the decoder's thread.
class I_VideoRender {
 public:
  virtual ~I_VideoRender() = default;
  virtual void SuspendRenderVideo() = 0;
  virtual void ResumeRenderVideo() = 0;
  virtual void RenderVideo(Video_DATA_OUT* picture) = 0;
};

class I_AudioDecoder {
 public:
  virtual ~I_AudioDecoder() = default;
  virtual int Decode(const Audio_DATA_IN* in, Audio_DATA_OUT* out) = 0;
};

class I_AudioPlayer {
 public:
  virtual ~I_AudioPlayer() = default;
  virtual void SuspendPlayAudio() = 0;
  virtual void ResumePlayAudio() = 0;
  virtual void PlayAudio(Audio_DATA_OUT* sound) = 0;
};

}  // namespace DiriziDara
