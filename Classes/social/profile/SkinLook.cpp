/*
 * Lets the parts of the page follow its skin through one event, USER_PROFILE_UPDATE_SKIN. On
 * hearing it, a part looks up its frame or colour and falls back to its built-in form if there is
 * none. Frames are found by name alone, so a skin's pictures must be in the cache before the event
 * goes out.
 */
#include "social/profile/SkinLook.h"

#include "core/text/Encoding.h"

SpriteFrame* skinFrame(const ptc::skin& skin, const std::string& name) {
  // A name doesn't tell whose frame it is, so the built-in look doesn't ask the cache, where
  // another skin's may still lie.
  return isBuiltIn(skin) ? nullptr : SpriteFrameCache::getInstance().find(name);
}

Color skinColor(const ptc::skin& skin, const std::string& hex) {
  return isBuiltIn(skin) ? Color::white : HexToRGB(hex);
}

// Shows one of two nodes that share a place. The listener hangs on picture but uses plain as well,
// so plain must live as long; here both have the same parent.
static void replaceBySkin(Node* plain, ImageView* picture, const std::string& frame) {
  on(picture, events::USER_PROFILE_UPDATE_SKIN, [=](const ptc::skin& skin) {
    SpriteFrame* found = skinFrame(skin, frame);
    if (found) picture->setSpriteFrame(found);
    picture->setVisible(found);
    plain->setVisible(!found);
  });
}

Layout* dressSection(Layout* section, const std::string& name, float width, const std::string& title,
                     const std::string& titleFrame) {
  // Without a parent this only sets place and size; the caller adds the section to the page later.
  add(nullptr, section, {0, 0, anchor::bottomLeft, {width, 808}});
  section->setName(name);
  const Place corner{0, 808, anchor::topLeft};
  Text* text = addText(section, title, 36, corner);
  replaceBySkin(text, add(section, ImageView::create(), corner), titleFrame);
  return section;
}

void addCardGround(Node* card, const std::string& frame) {
  // Read once, so the card must have its final size before the call.
  const Size size = card->getContentSize();
  ImageView* plain = addNineSlice(card, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, size});
  replaceBySkin(plain, add(card, ImageView::create(), {size.width / 2, size.height / 2, anchor::center}), frame);
}

bool TitleColorButton::init() {
  if (!Button::init()) return false;
  on(this, events::USER_PROFILE_UPDATE_SKIN, [this](const ptc::skin& skin) {
    // Both frames or neither, or the button would change between the skin's look and the built-in
    // one when pressed.
    if (skinFrame(skin, "skin_normal.png") && skinFrame(skin, "skin_select.png"))
      loadTextures("skin_normal.png", "skin_select.png");
    else
      loadTextures(plainButton.normal, plainButton.pressed);
    setNormalTitleColor(skinColor(skin, skin.get_color().get_btn_normal()));
    setPressedTitleColor(skinColor(skin, skin.get_color().get_btn_seleted()));
  });
  return true;
}

void TitleColorButton::setNormalTitleColor(Color color) {
  normal_ = color;
  // Only the colour of the present state goes onto the title; the other waits for the next change
  // of state.
  if (!isHighlighted()) setTitleColor(color);
}

void TitleColorButton::setPressedTitleColor(Color color) {
  pressed_ = color;
  if (isHighlighted()) setTitleColor(color);
}

void TitleColorButton::onPressStateChangedToNormal() {
  Button::onPressStateChangedToNormal();
  if (getTitle()) setTitleColor(normal_);
}

void TitleColorButton::onPressStateChangedToPressed() {
  Button::onPressStateChangedToPressed();
  setTitleColor(pressed_);
}
