#pragma once

#include "core/Base.h"

/// A box covered by a blurred picture. Shows what it showed before until the new one is ready.
class SpriteBlur : public Layout {
 public:
  static SpriteBlur* create() { return make<SpriteBlur>(); }
  bool init() override;

  /// An empty address changes nothing.
  void setImageURL(const std::string& url);
  void setFile(const std::string& path);
  /// The caller may go on changing its picture.
  void setImage(const RefPtr<Image>& image);

  /// The size in which a picture covers a box.
  static Size coverSize(Size picture, Size box);

 private:
  void blur(std::function<RefPtr<Image>()> load);
  void show(const RefPtr<Image>& blurred);

  std::string url_;
  ImageView* picture_ = nullptr;
  unsigned latest_ = 0;
};
