// The client's own pictures, in the states and sizes that screens use.

#include "Page.h"
#include "ui/Build.h"

namespace {

/// Pictures side by side, each with its left edge after the last.
void row(Node* page, Point left, float gap, std::initializer_list<const char*> names) {
  for (const char* name : names) {
    const ImageView* picture = addPicture(page, name, {left.x, left.y, anchor::left});
    // The point is the function's own copy, so moving it does not affect the caller. A picture 100
    // wide at x 60 with a gap of 50 puts the next at 210, whatever the sizes of the others.
    left.x += picture->getContentSize().width + gap;
  }
}

// Draws a game tile in a fixed state, chosen by the frame picture. Children are placed from the
// card's lower left corner and added from back to front, so the mark comes last and lies over the
// cover, 5 units in from the top right corner.
void card(Node* page, Point corner, const char* frame, const char* mark) {
  Layout* card = addLayout(page, {corner.x, corner.y, anchor::bottomLeft, {410, 290}});
  addNineSlice(card, frame, {0, 0, anchor::bottomLeft, {410, 290}});
  addPicture(card, "game_title_pic_default.png", {5, 60, anchor::bottomLeft});
  addPicture(card, "vip_icon.png", {10, 15, anchor::bottomLeft});
  addText(card, "游戏名称", 30, {50, 13, anchor::bottomLeft});
  addPicture(card, mark, {405, 285, anchor::topRight});
}

const Page page("look", "外观", [](Layout* page) {
  // Added first so that everything else is drawn over it.
  addPicture(page, "image/homepage_background.jpg", {0, 0, anchor::bottomLeft, Director::designSize});

  const ButtonLook looks[] = {
      {"button_normal.png", "", ""}, {"button_select.png", "", ""}, {"button_disenable.png", "", ""}};
  const char* const titles[] = {"普通", "焦点", "不可用"};
  // Each look fills only its first picture, so a button shows one given state as its ordinary one.
  // The three stand at x 200, 530 and 860.
  for (int i = 0; i < 3; ++i) addButton(page, looks[i], titles[i], {200.f + 330 * i, 930});
  // The middle part starts 10 units in and is 2 wide and 55 high. At the height of 75 used below,
  // 10 + 55 + 10 fits exactly, so the pictures are stretched in width only.
  const Rect corners(10, 10, 2, 55);
  addNineSlice(page, "general_input_normal.png", {1200, 930, anchor::left, {300, 75}}, corners);
  addNineSlice(page, "general_input_selected.png", {1530, 930, anchor::left, {300, 75}}, corners);

  card(page, {60, 560}, "image/gamelist_item_normal.png", "new_save_flag_icon.png");
  card(page, {500, 560}, "image/gamelist_item_select.png", "is_new_mode_icon.png");
  const Rect middle(36, 36, 25, 25);
  addNineSlice(page, "advset_item_bk.png", {1430, 790, anchor::center, {810, 100}}, middle);
  // This frame is 70 units larger than the one above in both directions, 35 on each side, and is
  // sliced at the same place.
  addNineSlice(page, "adv_set_item_bk.png", {1430, 630, anchor::center, {880, 170}}, middle);
  addText(page, "一行设置", 36, {1430, 790});
  addText(page, "焦点所在的一行", 36, {1430, 630});

  row(page, {60, 480}, 50,
      {"jotstick_lt_prepage.png", "jotstick_lb_cancel.png", "jotstick_a_ok.png", "jotstick_b_back.png",
       "jotstick_x_cancel.png", "jotstick_x_del.png", "jotstick_y_refresh.png", "jotstick_rb_message.png",
       "jotstick_rt_nextpage.png"});
  // Repeats the names of the row above in the same order, with a prefix, so the two sets can be
  // compared picture by picture.
  row(page, {60, 400}, 40,
      {"t_jotstick_lt_prepage.png", "t_jotstick_lb_cancel.png", "t_jotstick_a_ok.png", "t_jotstick_b_back.png",
       "t_jotstick_x_cancel.png", "t_jotstick_x_del.png", "t_jotstick_y_refresh.png", "t_jotstick_rb_message.png",
       "t_jotstick_rt_nextpage.png"});
  row(page, {60, 290}, 30,
      {"user_general_headimage_background.png", "vip_headimage_background.png", "svip_headimage_background.png",
       "user_default_avatar.png", "welcome_login_wechat.png", "welcome_login_wechat_select.png",
       "homepage_kcoin_normal.png", "homepage_kcoin_select.png", "homepage_coin.png", "enter_vr.png"});
  row(page, {60, 180}, 30,
      {"vip_icon.png", "svip_icon.png", "norva_kcoin.png", "norva_yuncoin.png", "redpoint_img.png",
       "redpoint_number_img.png", "netstate_wired.png", "netstate_wifi.png", "netstate_phone.png", "netstate_none.png",
       "homepage_unreadmsg.png", "register_email_icon.png", "game_hackmagic_noconfim_normal.png",
       "game_hackmagic_noconfim_focus.png", "game_hackmagic_noconfim_select.png",
       "horizroll_arrow_left_disenable_icon.png", "horizroll_arrow_right_icon.png", "loading_ring.png",
       "norva_logo.png"});
  addNineSlice(page, "process_strip_horizontal_background.png", {60, 90, anchor::left, {600, 32}});
  // The fill starts 5 units inside the background and is 10 lower in height, which leaves a border
  // of 5 on the left, above and below. Its width of 320 is a sample value, and it ends at x 385.
  addNineSlice(page, "process_strip_horizontal_process.png", {65, 90, anchor::left, {320, 22}}, Rect(10, 0, 55, 22));
  // Stands 10 units before the fill's end, so it has to move along if that width changes.
  addPicture(page, "process_strip_horizontal_process_light.png", {375, 90});
  addNineSlice(page, "vgc/game_controller_opacity_false.png", {720, 90, anchor::left, {500, 12}});
  // Covers the first 240 of the 500 units of the bar beneath, so it must be added after it.
  addNineSlice(page, "vgc/game_controller_opacity_true.png", {720, 90, anchor::left, {240, 12}});
  // The knob sits where the filled part ends: 720 + 240 = 960.
  addPicture(page, "vgc/control_ball_normal.png", {960, 90});
});

}  // namespace
