/*
 * Shows avatars and name rows for three membership levels, first with pictures and then without.
 * Both loops step down the page from their own starting height.
 */
#include "Page.h"
#include "ui/Build.h"
#include "ui/player/Avatar.h"
#include "ui/player/NameRow.h"

namespace {

const Page page("players", "头像与名字", [](Layout* page) {
  float y = 860;
  for (int level = 0; const Membership membership : {Membership::none, Membership::vip, Membership::svip}) {
    // Raises level before it is used below, so the pictures are numbered 1 to 3 and the rows get
    // 4, 8 and 12.
    const std::string face = urlOf("avatars/" + std::to_string(++level) + ".png");
    add(page, Avatar::create(164), {300, y, anchor::center})->show(membership, face, urlOf("samples/title.png"));
    add(page, Avatar::create(80), {500, y, anchor::center})->show(membership, face, "");
    add(page, NameRow::create(), {600, y, anchor::left})
        ->show("有信仰的玩家", membership, 4 * level, urlOf("samples/badge.png"));
    y -= 190;
  }
  y = 300;
  for (const Membership membership : {Membership::none, Membership::vip, Membership::svip}) {
    // With no picture addresses, this shows what the avatar looks like on its own.
    add(page, Avatar::create(80), {500, y, anchor::center})->show(membership, "", "");
    add(page, NameRow::create(), {600, y, anchor::left})->show("云端玩家", membership);
    add(page, NameRow::create(30, 240), {1100, y, anchor::left})->show("名字很长很长很长的玩家", membership);
    y -= 100;
  }
});

}  // namespace
