#pragma once

#include "widget/ImageView.h"

namespace engine {

/// A picture that fills from the left.
class LoadingBar : public Widget {
 public:
  static LoadingBar* create(const std::string& picture, float percent = 0);
  void loadTexture(const std::string& name, PictureSource source = PictureSource::automatic);
  void setNineSlice(bool enabled) { picture_.nineSlice = enabled; }
  void setCapInsets(const Rect& insets) { picture_.capInsets = insets; }
  void setPercent(float percent) { percent_ = std::clamp(percent, 0.f, 100.f); }
  float getPercent() const { return percent_; }
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 protected:
  Widget* createCloneInstance() const override { return create(""); }
  void copyProperties(const Widget& from) override;

 private:
  Picture picture_;
  float percent_ = 0;
};

/// A bar with a knob; shows a value, the user does not move it.
class Slider : public Widget {
 public:
  static Slider* create(const std::string& bar, const std::string& filledBar, const std::string& knob);
  void setPercent(float percent);
  float getPercent() const { return filled_->getPercent(); }

 protected:
  void onSizeChanged() override;

 private:
  ImageView* bar_ = nullptr;
  LoadingBar* filled_ = nullptr;
  ImageView* knob_ = nullptr;
};

}  // namespace engine
