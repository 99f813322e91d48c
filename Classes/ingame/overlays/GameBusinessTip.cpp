#include "ingame/overlays/GameBusinessTip.h"

#include "ingame/InGame.h"

static constexpr float rowHeight = 85;

void GameBusinessTip::AddGameBusiness(const std::string& name, int id, int seconds) {
  auto* notice = static_cast<Notice*>(getChildByTag(id));
  if (seconds <= 0) {
    if (notice) notice->removeFromParent();
    return Relayout();
  }
  if (!notice) {
    notice = add(this, Notice::create(), {0, 0, anchor::left});
    notice->setTag(id);
  }
  const auto show = [notice, name](int left) { notice->setText(sf(tr("game_business_display_text"), name, left)); };
  show(seconds);
  notice->unscheduleAll();
  notice->schedule(
      "count", [show, seconds](float) mutable { show(seconds = std::max(seconds - 1, 0)); }, 1);
  Relayout();
}

void GameBusinessTip::Relayout() {
  float top = rowHeight * std::max<size_t>(getChildren().size(), 1);
  setContentSize(Size{500, top});
  for (const auto& notice : getChildren()) {
    notice->setPositionY(top - rowHeight / 2);
    top -= rowHeight;
  }
}
