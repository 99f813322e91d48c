#pragma once

#include "core/Base.h"

/// A small picture of a layout.
class VGCThumbnail : public ImageView {
 public:
  static VGCThumbnail* create() { return make<VGCThumbnail>(); }
  bool init() override;
  /// In the size that the thumbnail has now. A damaged layout leaves the background alone.
  void loadJsonConfig(const std::string& text);
};
