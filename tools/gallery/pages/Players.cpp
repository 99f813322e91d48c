#include "Page.h"
#include "ui/Avatar.h"
#include "ui/Build.h"
#include "ui/NameRow.h"

namespace {

const Page page("players", "头像与名字", [](Layout* page) {
  float y = 800;
  for (const Membership membership : {Membership::none, Membership::vip, Membership::svip}) {
    add(page, Avatar::create(164), {300, y, anchor::center})->show(membership, "", "");
    add(page, Avatar::create(80), {500, y, anchor::center})->show(membership, "", "");
    add(page, NameRow::create(), {600, y, anchor::left})->show("云端玩家", membership);
    add(page, NameRow::create(30, 240), {1100, y, anchor::left})->show("名字很长很长很长的玩家", membership);
    y -= 240;
  }
});

}  // namespace
