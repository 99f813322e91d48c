/*
 * Adds a pair of title colours to Button. They are fixed at construction, can be replaced later,
 * and are chosen by the overridden state handlers, so a title colour set directly lasts only until
 * the next change of state.
 */
#pragma once

#include "ui/Build.h"

/// A button whose title changes its colour while it is pressed or has the focus.
class NorvaButton : public Button {
 public:
  static NorvaButton* create() { return make<NorvaButton>(Color{0, 255, 0, 255}, Color::white); }
  static NorvaButton* create(const std::string& normal, const std::string& pressed, const std::string& disabled,
                             PictureSource source, Color normalTitle, Color pressedTitle);
  NorvaButton(Color normalTitle, Color pressedTitle) : normalTitle_(normalTitle), pressedTitle_(pressedTitle) {}

  void setTitleColors(Color normal, Color pressed);

 protected:
  void onPressStateChangedToNormal() override;
  void onPressStateChangedToPressed() override;
  void onPressStateChangedToDisabled() override;
  // Hands both colours on, so that a clone's title changes like that of its model.
  Widget* createCloneInstance() const override { return make<NorvaButton>(normalTitle_, pressedTitle_); }

 private:
  Color normalTitle_, pressedTitle_;
};
