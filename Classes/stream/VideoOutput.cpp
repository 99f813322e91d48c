/*
 * Chooses the decoder's type and holds the decoder and renderer of an attempt. create() clears
 * away the old pair, makes a new one, adds its picture to the parent node and hands both to the
 * connection, so it also serves to replace a picture in mid-stream.
 */
#include "stream/VideoOutput.h"

#include "core/user/UserProfile.h"
#include "ui/Build.h"

using namespace DiriziDara;

static constexpr char renderName[] = "VideoRender";

int chooseDecodeType(const StreamDescription& description, int videoFormat) {
  // An HEVC stream leaves no choice; the user's settings count for other formats.
  if (videoFormat == kStreamHevc) return kDecodeMediaCodecHevc;
  const bool premium = description.gameMode <= 2 && UserProfile::GetFluxerIsOpen(description.gameId);
  switch (premium ? UserProfile::GetFluxerDecoderType(description.gameId) : UserProfile::getDecoderType()) {
    case UserProfile::DECODER_SOFTWARE:
      return kDecodeSoftware;
    case UserProfile::DECODER_HARDWARE:
      return kDecodeMediaCodec;
    default:
      return kDecodeAdaptive;
  }
}

void VideoOutput::create(GsConnect& connection, const StreamDescription& description, int decodeType) {
  // A device has one surface: the old decoder must have let go of it.
  release();
  // release() gives up this object's references only; the connection must drop its own too.
  connection.ResetDevices(std::shared_ptr<I_VideoDecoder>());
  connection.ResetDevices(std::shared_ptr<I_VideoRender>());
  if (Node* old = parent_->getChildByName(renderName)) old->removeFromParent();

  int code = 0;
  video_ = CreateVideo(decodeType, description.width, description.height, description.decoderHint, code);
  // After a failure the connection is left without video devices.
  if (!exists()) return;
  if (auto* picture = dynamic_cast<Node*>(video_.second.get())) {
    const Size screen = Director::designSize;
    picture->setName(renderName);
    // Stretches each axis by itself: a stream 640 wide on a screen 1280 wide is scaled by 2.
    picture->setScale(screen.width / description.width, screen.height / description.height);
    add(parent_, picture, {screen.width / 2, screen.height / 2, anchor::center});
  }
  // Captures a copy of onError_, so the decoder's thread doesn't reach into this object.
  video_.first->SetErrorCallback([onError = onError_](int error) {
    LOG(INFO) << "setDeocdeErrorCallback===>" << error;
    if (error != 0) onError();
  });
  connection.ResetDevices(video_.second);  // first, or the picture of the key frame may be lost
  connection.ResetDevices(video_.first);
}

void VideoOutput::ignoreErrors() {
  if (exists()) video_.first->SetErrorCallback(nullptr);
}

void VideoOutput::release() {
  ignoreErrors();
  video_ = {};
}
