#pragma once

#include <memory>

#include "streaming/Media.h"

/// Devices of the platform. A desktop has a speaker, but no surface for a hardware decoder to draw on.
namespace DiriziDara::AndroidKit {

/// With 0 the DecodeType to use; with 1, after a HwDecoder failed, the one to try next, or -1 for software.
int VideoDecodeAdaptive(int question);

/// What draws on a surface by itself. Decodes nothing here.
class SurfaceDecoder : public I_VideoDecoder {
 public:
  int Decode(const Video_DATA_IN* in, Video_DATA_OUT* out) override;
  void SetErrorCallback(ErrorCallback callback) override;
};

// The first three throw std::runtime_error when there is no such decoder.
class MediaCodecDecoder : public SurfaceDecoder {
 public:
  MediaCodecDecoder(void* surface, int width, int height);
};
class MediaCodecHevcDecoder : public SurfaceDecoder {
 public:
  MediaCodecHevcDecoder(void* surface, int width, int height);
};
class MediaCodecAsyncDecoder : public SurfaceDecoder {
 public:
  MediaCodecAsyncDecoder(void* surface, int width, int height);
};
class HwDecoder : public SurfaceDecoder {
 public:
  /// `code` above 0: it can't be used.
  HwDecoder(void* surface, int width, int height, int type, int& code);
};

/// Plays sound. Without a speaker it stays silent.
class OpenSLPlayer {
 public:
  OpenSLPlayer(int buffers, int& code);
  ~OpenSLPlayer();

  void SuspendPlayAudio();
  void ResumePlayAudio();
  void PlayAudio(Audio_DATA_OUT* sound);

 private:
  class Output;
  std::unique_ptr<Output> output_;
};

}  // namespace DiriziDara::AndroidKit
