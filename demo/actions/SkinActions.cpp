/*
 * Defines the skins, sells them and keeps track of the one in use. A skin's id is its place in
 * kLooks counted from 1, and this number links the records from skins, the offers from skinOffer
 * and the owned set in OwnSkins. Buying goes through findSkin, whose purchase adds the id to the
 * set and pushes a notice; useSkin then accepts the skin, and skinInUse finds its record again.
 */
#include "demo/Actions.h"
#include "demo/world/Shop.h"
#include "demo/world/Skins.h"
#include "protocol/WebProtocol6.h"

// The skins of profile pages.

namespace demo {

namespace {

constexpr int kSkinOffers = 22000;
constexpr int kPurchaseEnded = 13;

struct Look {
  const char* name;
  const char* accent;  ///< of its texts
  int gold, fullGold;
};
// New looks belong at the end, since owned ids and offer numbers follow the position.
constexpr Look kLooks[] = {
    {"萤火森林", "b7e36b", 400, 400}, {"深海来信", "5ad1d6", 400, 500}, {"紫色星夜", "c9a0ff", 500, 500}};

/// All sheets have their frames in the same places.
constexpr const char* kFrames = R"(<?xml version="1.0" encoding="UTF-8"?>
<plist version="1.0"><dict><key>frames</key><dict>
<key>skin_homepage_background.jpg</key><dict><key>frame</key><string>{{0,0},{1920,1080}}</string></dict>
<key>PerSkin_background.jpg</key><dict><key>frame</key><string>{{0,0},{1920,1080}}</string></dict>
<key>skin_normal.png</key><dict><key>frame</key><string>{{0,1082},{303,128}}</string></dict>
<key>skin_select.png</key><dict><key>frame</key><string>{{310,1082},{303,128}}</string></dict>
</dict></dict></plist>)";

ptc::skin::color colorsOf(const Look& look) {
  using Colors = ptc::skin::color;
  Colors colors;
  // The setters are called through member pointers, so a further text colour just needs its setter
  // in this list. They must share one signature, or the list would have no common type.
  for (const auto set : {&Colors::set_scene_title, &Colors::set_status_info_title, &Colors::set_not_any_title,
                         &Colors::set_more_video_placeholder, &Colors::set_PerSkin_Title_color,
                         &Colors::set_PerSkin_DataTitle_color, &Colors::set_PerSkin_MemberTitle_color,
                         &Colors::set_PerSkin_WalletTitle_color, &Colors::set_PerSkin_AccountTitle_color})
    (colors.*set)(look.accent);
  colors.set_btn_seleted("10141c");  // what is left out is white
  return colors;
}

std::optional<Goods> findSkin(int offer, const State& state) {
  const int id = offer - kSkinOffers;
  // Protects skinOffer, which indexes kLooks without a check: with three looks, offers 22001 to
  // 22003 pass.
  if (id < 1 || id > std::ssize(kLooks)) return {};
  return Goods{skinOffer(id, state),
               [id](State& state) {
                 // Has to come first, so that the offer in the notice below already carries the
                 // weight for owned.
                 state.part<OwnSkins>().owned.insert(id);
                 ptc::NLSType13 notice;
                 notice.set_ret(0);
                 notice.set_charge_point(skinOffer(id, state));
                 notice.set_user_skin(skins(state)[id - 1]);
                 state.push(kPurchaseEnded, notice.to_json(ptc::Unset::LeaveOut));
               },
               state.part<OwnSkins>().owned.contains(id)};
}

void listOwnSkins(const Query&, State& state, ptc::GetUserSkin::response& reply) {
  ptc::GetUserSkin::response::SkinsStatus status;
  status.set_now_skin_id(state.part<OwnSkins>().inUse);
  // Ids count from 1 and the list from 0, so owned ids must be places in kLooks.
  for (const int id : state.part<OwnSkins>().owned) status.get_skins().push_back(skins(state)[id - 1]);
  reply.set_content(status);
}

void useSkin(const Query& query, State& state, ptc::ReportUserSelectedSkin::response& reply) {
  OwnSkins& own = state.part<OwnSkins>();
  const std::string id = query.text("skin_id");
  // The text default needs no ownership. No skin has it as its id, so skinInUse then returns
  // nothing.
  if (id != "default" && !own.owned.contains(query.number("skin_id"))) return refuse(reply, 1, "你还没有这款皮肤");
  own.inUse = id;
}

}  // namespace

std::vector<ptc::skin> skins(const State& state) {
  std::vector<ptc::skin> all;
  for (const Look& look : kLooks) {
    ptc::skin& skin = all.emplace_back();
    // The size already includes the new element, so the first skin gets 1. The picture's address
    // below is built from this id, which therefore has to be set before it.
    skin.set_skin_id(std::to_string(all.size()));
    skin.set_skin_name(look.name);
    skin.set_color(colorsOf(look));
    skin.set_pic_url(state.picture("skins/" + skin.get_skin_id()));
    skin.set_plist_url(state.url + "/skins/frames.plist");
  }
  return all;
}

std::optional<ptc::skin> skinInUse(const State& state) {
  for (const ptc::skin& skin : skins(state))
    if (skin.get_skin_id() == state.part<OwnSkins>().inUse) return skin;
  return {};
}

// The id must lie between 1 and the number of looks.
ptc::chargepoint_entity skinOffer(int id, const State& state) {
  constexpr int skinGoods = 23, recommended = 2, owned = 3;
  const Look& look = kLooks[id - 1];
  ptc::chargepoint_entity offer = offerOf(kSkinOffers + id, look.name, look.gold);
  offer.set_type(skinGoods);
  offer.set_origin_gold(look.fullGold);
  // Ownership goes before a discount: look 2, at 400 instead of 500, is recommended until it is
  // bought, while look 1 has no discount and gets 0.
  offer.set_type_weight(state.part<OwnSkins>().owned.contains(id) ? owned
                        : look.gold < look.fullGold               ? recommended
                                                                  : 0);
  return offer;
}

void addSkinActions(Actions& actions) {
  addSeller(findSkin);
  // The path has to stay the same as the one that skins puts into each plist address.
  actions.add("/skins/frames.plist", [](const Query&, State&) { return std::string(kFrames); });
  actions.add("Skin/get_user_skin_list", replying(listOwnSkins));
  actions.add("Skin/checkout_user_skin", replying(useSkin));
}

}  // namespace demo
