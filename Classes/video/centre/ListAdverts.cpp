#include "video/centre/ListAdverts.h"

#include "Android/Advertisements.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/entries/Tasks.h"
#include "core/events/Catalog.h"

namespace {

bool isSlot(const ptc::GameShortVideoEntity& entry) {
  return entry.get_id() == -1;
}

/// False when there is none.
bool takeAdvert(ptc::GameShortVideoEntity& slot) {
  const ptc::InfoListItem advert = screens::GetInfoAd();
  slot.set_title_pic(advert.get_img());
  slot.set_short_pic(advert.get_img());
  slot.set_short_game_name(advert.get_title());
  slot.set_video_name(advert.get_desc());
  slot.set_vip_level(0);
  return !advert.get_img().empty() || !advert.get_desc().empty();
}

}  // namespace

bool ListAdverts::init() {
  on(this, events::infolist_update, [this] {
    if (done_) mergeIn(0);
  });
  return Node::init();
}

void ListAdverts::fill(Page page, int shownAt, std::function<void(const Page&)> done) {
  constexpr float patience = 3;
  const bool waits = Utils::ISPHONE && std::ranges::any_of(page, isSlot);
  page_ = std::move(page);
  shownAt_ = shownAt;
  done_ = std::move(done);
  mergeIn(waits ? patience : 0);
  if (waits) GetInfoListAd();
}

void ListAdverts::mergeIn(float seconds) {
  unschedule("merge");
  scheduleOnce("merge", seconds, [this](float) {
    Page merged;
    for (ptc::GameShortVideoEntity& entry : page_) {
      if (isSlot(entry) && !takeAdvert(entry)) continue;
      if (isSlot(entry)) InfoAdAnalytics(shownAt_);
      merged.push_back(entry);
    }
    std::exchange(done_, nullptr)(merged);
  });
}
