/*
 * Shows the looping banner twice, once with four covers and once at half size with a single one.
 * Its pictures are downloaded from the gallery's own server through coverUrl.
 */
#include "Page.h"
#include "ui/Build.h"
#include "ui/list/LoopDisplayLayout.h"

namespace {

const Page page("banners", "轮播横幅", [](Layout* page) {
  std::vector<LoopDisplayLayout::Activity> activities(4);
  for (size_t i = 0; i < activities.size(); ++i) activities[i].set_image(coverUrl(i));
  LoopDisplayLayout* banners = add(page, LoopDisplayLayout::create(activities), {0, 460, anchor::bottomLeft});
  banners->setHighlighted(true);
  banners->toLeft();
  Layout* single = add(page, LoopDisplayLayout::create({activities[0]}), {480, 100, anchor::bottomLeft});
  single->setScale(0.5f);
});

}  // namespace
