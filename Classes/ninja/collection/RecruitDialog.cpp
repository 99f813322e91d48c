/*
 * Plays a chain of animations around a ninja's card. init lays everything out with the later
 * pictures hidden; onEnter then shrinks two rings one after the other, reveal breaks the grey
 * picture and fires the flash, and shine leaves the rays turning. Each stage is started by the one
 * before it, and revealed_ tells a repeated onEnter whether to play the rings again or go straight
 * to the rays.
 */
#include "ninja/collection/RecruitDialog.h"

#include "core/text/NorvaLanguage.h"
#include "ninja/cards/NinjaListItemLayout.h"
#include "ninja/collection/ShatterSprite.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

using namespace action;

static Action* zoom(float scale, uint8_t opacity) {
  return together({scaleTo(0.21f, scale), fadeTo(0.21f, opacity)});
}

bool RecruitDialog::init() {
  if (!Dialog::init()) return false;
  setBackgroundType(BACKGROUND_SHADE)->setDismissOnControllerKey(BUTTON_B);
  Layout* content = addLayout(nullptr, {0, 0, {}, Director::designSize});
  // The middle of the card: its holder stands on y 390 and is 353 high, and 390 + 353 / 2 = 566.5.
  const Place behindCard{960, 566.5};
  firstZoom_ = addPicture(content, "image/recruit_zoom_alpha_image.png", behindCard);
  secondZoom_ = addPicture(content, "image/recruit_zoom_alpha_image.png", behindCard);
  flash_ = addPicture(content, "image/recruit_flash_image.png", behindCard);
  rays_ = addPicture(content, "image/recruit_roate_image.png", behindCard);
  for (ImageView* ring : {firstZoom_, secondZoom_}) {
    ring->setOpacity(25);
    ring->setScale(1.7f);
  }
  for (ImageView* later : {secondZoom_, flash_, rays_}) later->setVisible(false);

  Layout* holder = addLayout(content, {960, 390, anchor::bottom, {250, 353}});
  ninja_.set_star_level(1);
  add(holder, make<NinjaListItemLayout>(game_), {0, 0, anchor::bottomLeft})->setData(ninja_);
  // grey_ stays null when there is no picture file or the two images cannot be combined; reveal
  // checks for that.
  if (!pictureFile_.empty())
    if (const auto grey = CopoundImage(Image::load(groundFile_).get(), Image::load(pictureFile_).get())) {
      grey_ = add(holder, make<ShatterSprite>(Texture::create(grey)), {15, 5, anchor::bottomLeft});
      grey_->setScale(0.7333f);
    }

  Button* sure = addButton(content, plainButton, tr("common_sure"), {960, 143, anchor::bottom}, [this] { dismiss(); });
  setContentNode(content);
  FocusManager::ChangeFocus(sure);
  return true;
}

RefPtr<Image> RecruitDialog::CopoundImage(const Image* ground, const Image* picture) {
  if (!ground || !picture || ground->width() != picture->width() || ground->height() != picture->height()) return {};
  const RefPtr<Image> result = ground->converted(Image::Format::RGBA), above = picture->converted(Image::Format::RGBA);
  const auto greyOf = [](const uint8_t* pixel) { return 0.299f * pixel[0] + 0.587f * pixel[1] + 0.114f * pixel[2]; };
  for (size_t i = 0; i < result->pixels().size(); i += 4) {
    uint8_t* pixel = &result->pixels()[i];
    const uint8_t* over = &above->pixels()[i];
    // The picture's alpha weighs its grey against the ground's: grey 200 at alpha 51, which is
    // 0.2, over grey 100 gives about 200 * 0.2 + 100 * 0.8 = 120.
    const float alpha = over[3] / 255.f;
    std::fill_n(pixel, 3, static_cast<uint8_t>(greyOf(pixel) * (1 - alpha) + greyOf(over) * alpha));
    pixel[3] = static_cast<uint8_t>(pixel[3] * (1 - alpha) + over[3] * alpha);
  }
  return result;
}

void RecruitDialog::onEnter() {
  Dialog::onEnter();
  if (revealed_) return shine();  // the screen was covered meanwhile, which ended all actions
  const auto second = [this] {
    secondZoom_->setVisible(true);
    secondZoom_->runAction(sequence({zoom(1.3f, 96), zoom(0.77f, 255), zoom(0.04f, 255), call([this] { reveal(); })}));
  };
  // The second ring turns while still hidden: this takes 0.1 s, and the ring appears only after
  // two zooms of the first, at 0.42 s. Its own three zooms then bring reveal at 1.05 s.
  secondZoom_->runAction(rotateTo(0.1f, 108));
  firstZoom_->runAction(sequence({zoom(1.3f, 96), zoom(0.77f, 255), call(second), zoom(0.04f, 255)}));
}

void RecruitDialog::reveal() {
  revealed_ = true;
  firstZoom_->setVisible(false);
  if (grey_) grey_->shatter(1);
  flash_->setVisible(true);
  flash_->setScale(0.1f);
  flash_->runAction(sequence({together({scaleTo(0.2f, 3.3f), fadeOut(0.2f)}), call([this] { shine(); })}));
}

// onEnter also comes here directly, so this has to hide a flash whose fade was cut off.
void RecruitDialog::shine() {
  flash_->setVisible(false);
  rays_->setVisible(true);
  rays_->runAction(repeatForever(rotateBy(0.3f, 15)));
}
