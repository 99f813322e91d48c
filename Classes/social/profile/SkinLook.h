#pragma once

// How the parts of a profile page follow its skin. What a skin has no frame for keeps the built-in look.

#include "core/events/Social.h"
#include "protocol/WebProtocol1.h"
#include "ui/Build.h"

inline bool isBuiltIn(const ptc::skin& skin) {
  return skin.get_skin_id() == "default";
}
/// Null for the built-in look, too.
SpriteFrame* skinFrame(const ptc::skin& skin, const std::string& name);
/// White for the built-in look.
Color skinColor(const ptc::skin& skin, const std::string& hex);

/// Makes the layout a section of the page. A skin may have a picture in place of its title.
Layout* dressSection(Layout* section, const std::string& name, float width, const std::string& title,
                     const std::string& titleFrame);
/// The ground of a card, for which a skin may have a picture.
void addCardGround(Node* card, const std::string& frame);

/// A button of the page, whose title has another colour while it is pressed.
class TitleColorButton : public Button {
 public:
  static TitleColorButton* create() { return make<TitleColorButton>(); }
  bool init() override;
  void setNormalTitleColor(Color color);
  void setPressedTitleColor(Color color);

 protected:
  void onPressStateChangedToNormal() override;
  void onPressStateChangedToPressed() override;

 private:
  Color normal_ = Color::white, pressed_ = Color::white;
};
