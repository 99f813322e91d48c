#pragma once

#include "core/Base.h"

/// A picture from the net. Shows what it showed before until the new one is there.
class AnyImageView : public ImageView {
 public:
  /// Called after the download, with 0 and the file or with another code.
  using Callback = std::function<void(int code, const std::string& path)>;

  /// With the usual stand-in for a picture that isn't there.
  static AnyImageView* create() { return create(true); }
  static AnyImageView* create(bool showsDefault) { return make<AnyImageView>(showsDefault); }
  explicit AnyImageView(bool showsDefault) : showsDefault_(showsDefault) {}
  bool init() override;

  /// An empty address changes nothing. With `keep` the file stays in the cache.
  void setImageURL(const std::string& url, Callback callback = nullptr, bool keep = true);

 private:
  const bool showsDefault_;
  std::string url_;  // on its way, or shown
};
