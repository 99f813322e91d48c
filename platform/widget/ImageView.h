#pragma once

#include "graphics/Picture.h"
#include "widget/Widget.h"

namespace engine {

/// A picture as a widget. Takes the picture's size until it gets one of its own, which the picture then fills.
class ImageView : public Widget {
 public:
  static ImageView* create() { return make<ImageView>(); }
  static ImageView* create(const std::string& name, PictureSource source = PictureSource::automatic);
  bool init() override;

  /// May be called at any time. A missing picture leaves the view empty.
  void loadTexture(const std::string& name, PictureSource source = PictureSource::automatic);
  void setSpriteFrame(SpriteFrame* frame);
  SpriteFrame* getSpriteFrame() const { return picture_.frame.get(); }
  /// After every change of the picture.
  void setOnTextureChanged(std::function<void(ImageView*)> callback) { onTextureChanged_ = std::move(callback); }

  void setNineSlice(bool enabled) { picture_.nineSlice = enabled; }
  void setCapInsets(const Rect& insets) { picture_.capInsets = insets; }
  Picture& picture() { return picture_; }

  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 protected:
  std::optional<Size> naturalSize() const override { return picture_.naturalSize(); }
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  Picture picture_;
  Handler<ImageView*> onTextureChanged_;
};

}  // namespace engine
