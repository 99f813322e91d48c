/*
 * Shows and changes what users set about themselves: profile fields, nickname, avatar, titles and
 * postal address. Most of it is kept in the Account that currentAccount finds for the State, while
 * the nickname is in the State itself. Avatars are stored as paths and joined to the State's url
 * when sent, and addresses are stored as place numbers whose names are looked up when shown.
 */
#include "demo/Actions.h"
#include "demo/world/Account.h"
#include "demo/world/GoodsShop.h"
#include "protocol/WebProtocol3.h"
#include "protocol/WebProtocol4.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol7.h"

// What the user edits on their own page.

namespace demo {

namespace {

constexpr int kAvatars = 6;

void setAccountInfo(const Query& query, State& state, ptc::set_account_info::response& reply) {
  Account& account = currentAccount(state);
  // Tells a field that wasn't sent from one sent empty: the first keeps its old value, the second
  // overwrites it.
  const auto has = [&](const char* field) { return query.fields.contains(field); };
  if (has("gender")) account.gender = query.number("gender");
  if (has("birthday")) account.birthday = query.text("birthday");
  if (has("motto")) account.motto = query.text("motto");
  if (has("account_title_id")) account.title = query.number("account_title_id");
  // The answer is read only together with a question, so sending an answer alone changes nothing.
  if (has("safe_question")) {
    account.question = query.text("safe_question");
    account.answer.set(query.text("answer"));
  }
  if (has("contact_type")) {
    // The type becomes the shown contact and the key in one step. Contacts of other types are
    // kept, so switching type loses none.
    account.contacts[account.shownContact = query.text("contact_type")] = query.text("contact_data");
    account.showsContact = query.number("swich") == 1;
  }
  reply.set_msg("设置成功");
}

void countNameChanges(const Query&, State& state, ptc::changenicknamenum::response& reply) {
  ptc::changenicknamenum::response::info info;
  info.set_modify_nickname_num(currentAccount(state).nameChanges);
  reply.set_user_operation_info(info);
}

void changeNickname(const Query& query, State& state) {
  state.nickname = query.text("nick_name");
  // Every call counts, even one with the same name.
  ++currentAccount(state).nameChanges;
}

void listAvatars(const Query&, State& state, ptc::headlist::response& reply) {
  for (int id = 1; id <= kAvatars; ++id) {
    auto& avatar = reply.get_headimg_data().emplace_back();
    avatar.set_id(std::to_string(id));
    avatar.set_pic_url(state.picture("avatars/" + std::to_string(id)));
  }
}

void setAvatar(const Query& query, State& state, ptc::headuploadresult& reply) {
  Account& account = currentAccount(state);
  const int id = query.number("avatar_id");
  // Picture data takes precedence: an avatar_id sent with it is ignored.
  if (!query.text("image_data").empty()) {
    // Numbered by the files there are before this one is served: with 3 of them the path is
    // /uploads/avatar3.png.
    account.avatar = "/uploads/avatar" + std::to_string(state.files.size()) + ".png";
    state.serve(account.avatar, "image/png", query.text("image_data"));
  } else if (id >= 1 && id <= kAvatars) {
    // The id is checked against kAvatars first, so the path names one of the avatars that
    // listAvatars offers.
    account.avatar = "/avatars/" + std::to_string(id) + ".png";
  } else {
    return refuse(reply, -1, "没有这个头像");
  }
  reply.set_headimg_url(state.url + account.avatar);
}

void listTitles(const Query&, State& state, ptc::GetUserTitleList::response& reply) {
  // The number is the days a title still lasts, with 0 for no end.
  static constexpr std::pair<const char*, int> titles[] = {{"通关达人", 0}, {"竞技之星", 3}, {"人气玩家", 400}};
  const auto add = [&](int id, const std::string& name, int days) {
    auto& title = reply.get_account_titles().emplace_back();
    title.set_account_title_id(id);
    title.set_account_title_name(name);
    title.set_account_title_image(state.picture("titles/" + std::to_string(id)));
    // Counted from the moment of the request, so 3 days is now plus 259200 seconds and moves on
    // with each call.
    title.set_deadline(days == 0 ? 0 : std::time(nullptr) + days * 24 * 3600);
  };
  // The titles above get the ids 1 to 3 by their order; bought ones bring their own ids and have
  // no deadline.
  int id = 0;
  for (const auto& [name, days] : titles) add(++id, name, days);
  for (const auto& [bought, name] : boughtTitles(state)) add(bought, name, 0);
}

// --- The address. A place's number is that of the place it lies in, with a digit more.

const std::map<int, const char*> places = {
    {1, "北京市"},  {11, "北京市"},  {111, "东城区"}, {112, "朝阳区"}, {113, "海淀区"}, {2, "浙江省"},
    {21, "杭州市"}, {211, "上城区"}, {212, "西湖区"}, {22, "宁波市"},  {221, "海曙区"}, {3, "广东省"},
    {31, "广州市"}, {311, "天河区"}, {32, "东莞市"},  {4, "其他地区"},
};

void showAddress(const Query&, State& state, ptc::getAddressConfig::response& reply) {
  ptc::getAddressConfig::response::ContentConfig config;
  for (const auto& [id, name] : places) {
    // The number of digits gives the level, and dropping the last digit gives the place above: 212
    // is an area in city 21, which lies in province 2. So no place may have more than nine places
    // directly within it.
    if (id < 10) {
      auto& province = config.get_province().emplace_back();
      province.set_provinceid(id), province.set_province(name);
    } else if (id < 100) {
      auto& city = config.get_city().emplace_back();
      city.set_cityid(id), city.set_city(name), city.set_father(id / 10);
    } else {
      auto& area = config.get_area().emplace_back();
      area.set_areaid(id), area.set_area(name), area.set_father(id / 10);
    }
  }
  const Account::Address& address = currentAccount(state).address;
  // A number that isn't in the table, such as that of an address not yet filled in, gives an empty
  // name.
  const auto nameOf = [](int id) { return places.contains(id) ? places.at(id) : ""; };
  auto user = config.get_user();
  user.set_name(address.name), user.set_phone(address.phone), user.set_detail(address.detail);
  user.set_province_id(address.province), user.set_province(nameOf(address.province));
  user.set_city_id(address.city), user.set_city(nameOf(address.city));
  user.set_area_id(address.area), user.set_area(nameOf(address.area));
  config.set_user(user);
  reply.set_content(config);
}

void setAddress(const Query& query, State& state) {
  // Replaces the whole address, in the order of the struct's fields, so the client must send all
  // six. The place numbers are kept as sent.
  currentAccount(state).address = {query.text("name"),          query.text("phone"),     query.text("detail"),
                                   query.number("province_id"), query.number("city_id"), query.number("area_id")};
}

}  // namespace

void addOwnProfileActions(Actions& actions) {
  actions.add("User/set_account_info", replying(setAccountInfo));
  actions.add("user/set_account_info", replying(setAccountInfo));
  actions.add("User/get_user_action_info", replying(countNameChanges));
  actions.add("Client/modify_nick_name", doing(changeNickname));
  actions.add("User/get_header_image", replying(listAvatars));
  actions.add("User/set_headimage", replying(setAvatar));
  actions.add("User/get_title_by_account", replying(listTitles));
  actions.add("User/user_address_info", replying(showAddress));
  actions.add("User/set_user_address", doing(setAddress));
}

}  // namespace demo
