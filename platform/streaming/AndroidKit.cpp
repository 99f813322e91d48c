/*
 * Stands in for hardware video decoding where there is none: it steers the choice to software, and
 * each hardware decoder fails as it is made.
 */
#include "streaming/AndroidKit.h"

#include <stdexcept>

namespace DiriziDara::AndroidKit {

int VideoDecodeAdaptive(int question) {
  // After a failure there is nothing further to try, so 1 gets kDecodeNone.
  return question == 0 ? kDecodeSoftware : kDecodeNone;
}

int SurfaceDecoder::Decode(const Video_DATA_IN*, Video_DATA_OUT*) {
  return -1;
}
void SurfaceDecoder::SetErrorCallback(ErrorCallback) {}

MediaCodecDecoder::MediaCodecDecoder(void*, int, int) {
  throw std::runtime_error("no MediaCodec H.264 decoder");
}

MediaCodecHevcDecoder::MediaCodecHevcDecoder(void*, int, int) {
  throw std::runtime_error("no MediaCodec HEVC decoder");
}

MediaCodecAsyncDecoder::MediaCodecAsyncDecoder(void*, int, int) {
  throw std::runtime_error("no asynchronous MediaCodec decoder");
}

HwDecoder::HwDecoder(void*, int, int, int, int& code) {
  // Unlike the others this one is constructed, so the caller must look at the code.
  code = 1;
}

}  // namespace DiriziDara::AndroidKit
