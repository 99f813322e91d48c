#pragma once

#include "core/Base.h"

/// Has the phone's kit fetch adverts for a list that has places for them. Add it to the list.
class AdvertFetch : public Node {
 public:
  static AdvertFetch* create() { return make<AdvertFetch>(); }
  bool init() override;
  void onEnter() override;

  /// The function runs once: when they have come, after a few seconds without, or when the user comes back to the list.
  /// Another one takes its place.
  void start(std::function<void()> merge);
  void cancel() { merge_ = nullptr; }

 private:
  void finishIn(float seconds);

  std::function<void()> merge_;
};
