/*
 * Holds a list's merge function until adverts arrive, the list is entered again or three seconds
 * pass; each replaces the one "finish" timer, and the function is taken out before it runs.
 */
#include "tasks/adverts/AdvertFetch.h"

#include "Android/Advertisements.h"
#include "core/events/Catalog.h"

bool AdvertFetch::init() {
  on(this, events::infolist_update, [this] { finishIn(0); });
  return Node::init();
}

void AdvertFetch::onEnter() {
  Node::onEnter();
  if (merge_) finishIn(0);
}

void AdvertFetch::start(std::function<void()> merge) {
  constexpr float patience = 3;
  merge_ = std::move(merge);
  finishIn(patience);
  GetInfoListAd();
}

void AdvertFetch::finishIn(float seconds) {
  unschedule("finish");
  scheduleOnce("finish", seconds, [this](float) {
    if (const auto merge = std::exchange(merge_, nullptr)) merge();
  });
}
