#pragma once

#include <memory>
#include <mutex>

#include "streaming/Media.h"

/// Software decoders. Each decodes frame by frame, with or without a connection, on one thread at a time. There is
/// one output type each: 2 for pictures (RGBA), 0 for sound.
namespace DiriziDara {

class FFMpegVideoDecoder : public I_VideoDecoder {
 public:
  ~FFMpegVideoDecoder() override;
  int Decode(const Video_DATA_IN* in, Video_DATA_OUT* out) override;
  void SetErrorCallback(ErrorCallback callback) override;

 protected:
  /// `code` 0: ready.
  FFMpegVideoDecoder(StreamEncFormat format, int& code);

 private:
  class Codec;

  void report(int code);

  std::unique_ptr<Codec> codec_;
  std::recursive_mutex callbackMutex_;
  ErrorCallback callback_;
  int reported_ = 0;
};

class FFMpegH264Decoder : public FFMpegVideoDecoder {
 public:
  FFMpegH264Decoder(int /*outputType*/, int /*option*/, int& code) : FFMpegVideoDecoder(kStreamH264, code) {}
};

class FFMpegHevcDecoder : public FFMpegVideoDecoder {
 public:
  FFMpegHevcDecoder(int /*outputType*/, int /*option*/, int& code) : FFMpegVideoDecoder(kStreamHevc, code) {}
};

class FFMpegAACDecoder : public I_AudioDecoder {
 public:
  FFMpegAACDecoder(int outputType, int& code);
  ~FFMpegAACDecoder() override;
  int Decode(const Audio_DATA_IN* in, Audio_DATA_OUT* out) override;

 private:
  class Codec;
  std::unique_ptr<Codec> codec_;
};

}  // namespace DiriziDara
