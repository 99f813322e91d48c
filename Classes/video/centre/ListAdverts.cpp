/*
 * Makes a page ready to show by putting an advert into each slot, or dropping the slot when there
 * is none; the order stays. The result goes to the caller's function, after a fetch or by a timer
 * with no delay.
 */
#include "video/centre/ListAdverts.h"

#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/entries/Tasks.h"
#include "tasks/adverts/AdvertFetch.h"
#include "ui/Build.h"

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
  fetch_ = add(this, AdvertFetch::create(), {});
  return Node::init();
}

void ListAdverts::fill(Page page, int shownAt, std::function<void(const Page&)> done) {
  const bool waits = Utils::ISPHONE && std::ranges::any_of(page, isSlot);
  const auto merge = [page = std::move(page), shownAt, done = std::move(done)] {
    Page merged;
    for (ptc::GameShortVideoEntity entry : page) {
      if (isSlot(entry) && !takeAdvert(entry)) continue;
      // takeAdvert leaves the id alone, so a filled slot is still known as one here, and dropped
      // slots aren't reported.
      if (isSlot(entry)) InfoAdAnalytics(shownAt);
      merged.push_back(entry);
    }
    done(merged);
  };
  if (waits) return fetch_->start(merge);
  fetch_->cancel();
  scheduleOnce("merge", 0, [merge](float) { merge(); });
}
