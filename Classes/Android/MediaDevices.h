#pragma once

#include <memory>
#include <utility>

#include "streaming/AndroidKit.h"
#include "streaming/Media.h"

// The devices that a game's picture and sound pass through on this platform.

/// Decoder and renderer. A renderer that is a node is for the caller to add to a layer; there is none for a decoder
/// that shows its pictures itself.
using I_Video = std::pair<std::shared_ptr<DiriziDara::I_VideoDecoder>, std::shared_ptr<DiriziDara::I_VideoRender>>;
/// Decoder and player.
using I_Audio = std::pair<std::shared_ptr<DiriziDara::I_AudioDecoder>, std::shared_ptr<DiriziDara::I_AudioPlayer>>;

/// For a DiriziDara::DecodeType. A hardware decoder that can't be had is replaced by the software decoder of the same
/// format. `code` is 0, or why there is no decoder. Main thread; may wait for the Java side for some seconds.
I_Video CreateVideo(int type, int width, int height, int hint, int& code);
I_Audio CreateAudio(int& code);
/// The DiriziDara::DecodeType that the library prefers here.
int GetDefaultDecodeType();

class DiriziDaraAudioPlayer : public DiriziDara::I_AudioPlayer {
 public:
  void SuspendPlayAudio() override { player_.SuspendPlayAudio(); }
  void ResumePlayAudio() override { player_.ResumePlayAudio(); }
  void PlayAudio(DiriziDara::Audio_DATA_OUT* sound) override { player_.PlayAudio(sound); }

 private:
  int code_ = 0;  // without a speaker it stays silent
  DiriziDara::AndroidKit::OpenSLPlayer player_{12, code_};
};
