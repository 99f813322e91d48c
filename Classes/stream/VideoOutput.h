#pragma once

#include "Android/MediaDevices.h"
#include "core/Base.h"
#include "stream/StreamDescription.h"

/// The DiriziDara::DecodeType for a stream of this format, by the user's settings.
int chooseDecodeType(const StreamDescription& description, int videoFormat);

/// Decoder and renderer of one attempt, with the picture filling a node of the screen's size. Main thread.
class VideoOutput {
 public:
  /// `onError` is called on the decoder's thread.
  VideoOutput(Node* parent, std::function<void()> onError) : parent_(parent), onError_(std::move(onError)) {}

  bool exists() const { return video_.first != nullptr; }
  /// In place of those that the connection has.
  void create(DiriziDara::GsConnect& connection, const StreamDescription& description, int decodeType);
  void ignoreErrors();
  /// The last picture stays until the next decoder is made.
  void release();

 private:
  Node* const parent_;
  const std::function<void()> onError_;
  I_Video video_;
};
