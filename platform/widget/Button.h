#pragma once

#include "graphics/Picture.h"
#include "widget/Text.h"
#include "widget/Widget.h"

namespace engine {

/// Pictures for normal, pressed and disabled, each of which may be missing, and a title. Its natural size is the larger
/// of picture and title; a title that is longer than a given size ends with "…".
class Button : public Widget {
 public:
  static Button* create(const std::string& normal = "", const std::string& pressed = "",
                        const std::string& disabled = "", PictureSource source = PictureSource::automatic);
  bool init() override;

  void loadTextures(const std::string& normal, const std::string& pressed, const std::string& disabled = "",
                    PictureSource source = PictureSource::automatic);
  /// An empty name takes the picture away.
  void loadTextureNormal(const std::string& name, PictureSource source = PictureSource::automatic);
  void loadTexturePressed(const std::string& name, PictureSource source = PictureSource::automatic);
  void loadTextureDisabled(const std::string& name, PictureSource source = PictureSource::automatic);
  void setNineSlice(bool enabled) { picture_.nineSlice = enabled; }
  void setCapInsets(const Rect& insets) { picture_.capInsets = insets; }

  void setTitleText(const std::string& text);
  const std::string& getTitleText() const { return title_->getString(); }
  void setTitleFontSize(float size);
  float getTitleFontSize() const { return title_->getFontSize(); }
  void setTitleColor(Color color) { title_->setTextColor(color); }
  Color getTitleColor() const { return title_->getTextColor(); }
  /// Where the title lies in the button.
  void setTitleAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical = VerticalAlignment::center);
  Text* getTitle() const { return title_.get(); }

  void setOpacity(uint8_t opacity) override;
  void removeAllChildren(bool cleanup = true) override;
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 protected:
  std::optional<Size> naturalSize() const override;
  void onSizeChanged() override { placeTitle(); }
  void onPressStateChangedToNormal() override { state_ = normal; }
  void onPressStateChangedToPressed() override { state_ = pressed; }
  void onPressStateChangedToDisabled() override { state_ = disabled; }
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  enum State { normal, pressed, disabled };
  void load(State state, const std::string& name, PictureSource source);
  void titleChanged();
  void placeTitle();

  RefPtr<SpriteFrame> frames_[3];
  Picture picture_;  // shows one of them
  State state_ = normal;
  RefPtr<Text> title_;
  HorizontalAlignment horizontal_ = HorizontalAlignment::center;
  VerticalAlignment vertical_ = VerticalAlignment::center;
};

}  // namespace engine
