#include "arena/battle/BattleDialog.h"

#include "core/events/Stream.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/picture/AnyImageView.h"

Layout* BattleDialog::addBattleFrame(const std::string& title, BackgroundType background) {
  Layout* panel = addFrame(this, {1150, 785});
  addTitleBar(panel, title, 682);
  setBackgroundType(background)->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  setDismissOnControllerKey(std::set<int>());
  on(this, events::GAMESCENE_STANDARD_EXITSCENE, [this] { dismiss(); });
  return panel;
}

AnyImageView* addNinjaPart(Node* card, const std::string& url, std::optional<Rect> part) {
  auto* picture = add(card, AnyImageView::create(false), {0, 0, anchor::bottomLeft, card->getContentSize()});
  if (part)
    picture->setOnTextureChanged([part](ImageView* view) {
      const SpriteFrame* whole = view->getSpriteFrame();
      if (whole && whole->getSize().width >= part->right() && whole->getSize().height >= part->top())
        view->picture().frame = SpriteFrame::create(whole->getTexture(), *part);
    });
  picture->setImageURL(url);
  return picture;
}
