#pragma once

#include "graphics/Picture.h"
#include "widget/Text.h"
#include "widget/Widget.h"

namespace engine {

/// Pictures for normal, pressed and disabled, each of which may be missing, and a title. Its natural size is the larger
/// of picture and title.
class Button : public Widget {
 public:
  static Button* create(const std::string& normal = "", const std::string& pressed = "",
                        const std::string& disabled = "", PictureSource source = PictureSource::automatic);
  bool init() override;

  void loadTextures(const std::string& normal, const std::string& pressed, const std::string& disabled = "",
                    PictureSource source = PictureSource::automatic);
  void loadTextureNormal(const std::string& name, PictureSource source = PictureSource::automatic);
  void loadTexturePressed(const std::string& name, PictureSource source = PictureSource::automatic);
  void loadTextureDisabled(const std::string& name, PictureSource source = PictureSource::automatic);
  void setNineSlice(bool enabled);
  void setCapInsets(const Rect& insets);

  void setTitleText(const std::string& text);
  const std::string& getTitleText() const { return title_->getString(); }
  void setTitleFontSize(float size);
  void setTitleColor(Color color);
  Color getTitleColor() const { return title_->getTextColor(); }
  void setTitleAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical = VerticalAlignment::center);
  Text* getTitle() const { return title_; }
  /// Cuts children at the button's box.
  void setClippingEnabled(bool enabled) { clipping_ = enabled; }

  void setContentAdaptation(bool adapt) override;
  void visit(Canvas& canvas, const Transform& parent, uint32_t flags) override;
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 protected:
  void onSizeChanged() override;
  void onPressStateChangedToNormal() override;
  void onPressStateChangedToPressed() override;
  void onPressStateChangedToDisabled() override;
  bool clippingBox(Rect& world) const override;
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

 private:
  enum State { normal, pressed, disabled };
  void load(State state, const std::string& name, PictureSource source);
  void adapt();

  Picture pictures_[3];
  State state_ = normal;
  Text* title_ = nullptr;
  HorizontalAlignment horizontal_ = HorizontalAlignment::center;
  VerticalAlignment vertical_ = VerticalAlignment::center;
  bool clipping_ = false;
};

}  // namespace engine
