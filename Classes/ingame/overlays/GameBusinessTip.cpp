/*
 * Keeps a column of notices, one for each item id, which is also the child's tag. A notice stores
 * the clock time of its end and works out the rest from that at each tick. Adding and removing
 * both finish with Relayout, which sizes the column and places the notices. Children are cast to
 * GameBusinessTipItem, so nothing else may be added here.
 */
#include "ingame/overlays/GameBusinessTip.h"

#include "core/text/Texts.h"
#include "ingame/InGame.h"

static constexpr float rowHeight = 85;

namespace {

/// So that the seconds behind it show, too.
std::string shortened(const std::string& name) {
  const std::string beginning = GetSubUTF8String(name, 32, 280);
  // The ellipsis appears only if something was cut off.
  return beginning == name ? name : beginning + "…";
}

/// Counts by the clock: the item runs out below another screen too.
class GameBusinessTipItem : public Notice {
 public:
  explicit GameBusinessTipItem(const std::string& name) : item_(shortened(name)) {}

  using Notice::update;
  void update(int seconds) {
    end_ = Clock::seconds() + seconds;
    time_update();
    // Ends the former count, so the next tick comes a full second from now.
    unscheduleAll();
    schedule(
        "count", [this](float) { time_update(); }, 1);
  }
  // Rounded, so a tick that comes slightly early or late skips no number: 29.6 shows 30, and 0.4
  // already counts as 0. A time in the past gives 0, too.
  int secondsLeft() const { return std::max(static_cast<int>(std::lround(end_ - Clock::seconds())), 0); }

 private:
  void time_update() { setText(sf(tr("game_business_display_text"), item_, secondsLeft())); }

  const std::string item_;
  double end_ = 0;
};

}  // namespace

void GameBusinessTip::AddGameBusiness(const std::string& name, int id, int seconds) {
  auto* notice = static_cast<GameBusinessTipItem*>(getChildByTag(id));
  if (seconds > 0) {
    // The name is used only for a new notice; a later call with the same id changes the time
    // alone.
    if (!notice) notice = add(this, make<GameBusinessTipItem>(name), {0, 0, anchor::left});
    notice->setTag(id);
    notice->update(seconds);
  } else if (notice) {
    notice->removeFromParent();
  }
  Relayout();
}

void GameBusinessTip::removeEnded() {
  // A copy, because removing a notice changes the list of children during the loop.
  const auto notices = getChildren();
  for (const auto& notice : notices)
    if (static_cast<GameBusinessTipItem*>(notice.get())->secondsLeft() == 0) notice->removeFromParent();
  Relayout();
}

void GameBusinessTip::Relayout() {
  // An empty column keeps the height of one row. Two notices make 170 and sit at 127.5 and 42.5,
  // the earlier one on top.
  float top = rowHeight * std::max<size_t>(getChildren().size(), 1);
  setContentSize(Size{500, top});
  for (const auto& notice : getChildren()) {
    notice->setPositionY(top - rowHeight / 2);
    top -= rowHeight;
  }
}
