/*
 * Builds the panels that cover a finished video: one compares the two fighters of a battle, the
 * other presents the uploader of a short video with its figures. The shared base sets size and
 * background and, on first entering, slides the panel down. Each derived init() has to run the
 * base's first, so that its own parts are added on top of the background. The entries are held as
 * copies, which the buttons can still read when pressed later.
 */
#include "video/player/VideoEndLayouts.h"

#include "Android/Apps.h"
#include "core/entries/Catalog.h"
#include "core/entries/Social.h"
#include "core/text/Dates.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "ui/player/PlayerMarks.h"
#include "video/VideoCard.h"

namespace {

// An empty motto gets a stock sentence, so the box is never blank.
void addMotto(Node* parent, const std::string& motto, const Place& place, HorizontalAlignment alignment) {
  addText(parent, motto.empty() ? tr("gamevideo_end_master_no_motoo_tips") : motto, 30, place, Color::white, alignment,
          VerticalAlignment::top);
}

}  // namespace

bool VideoEndLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(1440, 840);
  addNineSlice(this, "gameshortvideo_end_layout_bk.png", {0, 0, anchor::bottomLeft, getContentSize()});
  return true;
}

void VideoEndLayout::onEnter() {
  // The first entry takes the position given by the owner as the goal, so it has to be set before
  // the panel comes on show. From y = 0 the panel starts at 840 and needs 0.4 seconds. Later
  // entries, after another screen has gone, find home_ set and jump straight to it; measuring
  // again could take a point in the middle of the slide for the goal.
  Layout::onEnter();
  // Being covered ends the slide where it was.
  if (home_) return setPosition(*home_);
  home_ = getPosition();
  setPositionY(home_->y + getContentSize().height);
  runAction(action::moveTo(0.4f, *home_));
}

bool ArenaVideoEndLayout::init() {
  if (!VideoEndLayout::init()) return false;
  // Only the first fighter's id is compared; any other winner id counts for the second, so exactly
  // one side gets the winner's icon.
  const bool firstWon = video_.get_p1_account_info().get_account_id() == video_.get_win_id();
  ImageView* versus =
      addPicture(this, firstWon ? "image/arena_video_player_vs_bk.png" : "image/arena_video_player_vs_2pwin_bk.png",
                 {720, 282, anchor::bottom});
  addFighter(versus, video_.get_p1_account_info(), true, firstWon);
  addFighter(versus, video_.get_p2_account_info(), false, !firstWon);
  AnalyticsEvent("PlayVideoToUserProfile");
  return true;
}

void ArenaVideoEndLayout::addFighter(Node* versus, const ptc::ArenaVideoListItemEntity::ArenaVideoUserInfo& fighter,
                                     bool onLeft, bool won) {
  // Both sides share one layout, mirrored: x is the edge nearest the middle, and outwards turns
  // the offsets away from it. With a score 60 wide the winner's icon lands at 516 - 126 = 390 on
  // the left and 931 + 126 = 1057 on the right, 21 beyond the score.
  const Point inner = onLeft ? anchor::right : anchor::left;
  const float x = onLeft ? 516 : 931, outwards = onLeft ? -1 : 1;
  showHead(add(versus, Avatar::create(118, 136), {onLeft ? 596.f : 851.f, 320, anchor::center}), fighter);
  NameRow* name = add(versus, NameRow::create(30, 490), {x, 347, inner});
  name->setMirrored(onLeft);
  showName(name, fighter);
  addPicture(versus, "task_item_user_title_icon.png", {x, 286, inner});
  const Text* score = addText(versus, figureOf(fighter.get_score()), 30, {x + 45 * outwards, 286, inner});
  if (won)
    addPicture(versus, "arenavideo_win_icon.png", {x + (66 + score->getContentSize().width) * outwards, 286, inner});

  ImageView* motto =
      addNineSlice(versus, "arenavideo_end_motto_bk.png", {onLeft ? 69.f : 785.f, 69, anchor::bottomLeft, {586, 174}});
  addMotto(motto, fighter.get_motto(), {21, 138, anchor::topLeft, {546, 123}},
           onLeft ? HorizontalAlignment::right : HorizontalAlignment::left);
  // Added to the panel and not to the versus picture, so these coordinates count from the panel's
  // corner. The id is captured by value, because the fighter reference needn't outlive this call.
  addButton(this, plainButton, tr("game_player_infomation"), {onLeft ? 210.f : 933.f, 94, anchor::bottomLeft},
            [account = fighter.get_account_id()] {
              AnalyticsEvent("PlayVideoToUserProfile");
              screens::openProfile(account);
            });
}

bool GameShortVideoMasterInfoLayout::init() {
  if (!VideoEndLayout::init()) return false;
  showHead(add(this, Avatar::create(176, 202), {428, 674, anchor::center}), video_);
  showName(add(this, NameRow::create(36, 600), {546, 705, anchor::left}), video_);
  addText(this, sf(tr("userlevel_lab"), countOf(video_.get_level())), 36, {546, 609, anchor::bottomLeft});
  addNineSlice(this, "gameshortvideo_end_motto_bk.png", {341, 431, anchor::bottomLeft, {794, 138}},
               Rect{100, 20, 20, 90});
  addMotto(this, video_.get_motto(), {362, 533, anchor::topLeft, {750, 90}}, HorizontalAlignment::left);

  const auto addFact = [this](const std::string& icon, const std::string& text, Point at) {
    addPicture(this, icon, {at.x, at.y, anchor::bottomLeft});
    addText(this, text, 36, {at.x + 75, at.y + 22, anchor::left});
  };
  addFact("gameshortvideo_end_support_icon.png", sf(tr("support_d_lab"), likesOf(video_)), {342, 335});
  addFact("gameshortvideo_end_playcount_icon.png", sf(tr("playcount_d_lab"), viewsOf(video_)), {799, 335});
  addFact("gameshortvideo_end_madedate_icon.png",
          sf(tr("videomade_s_lab"), LongTime2YMD(video_.get_video_upload_time())), {342, 242});
  addContact();
  addButton(this, plainButton, tr("gamevideo_gameinto_btn_title"), {330, 71, anchor::bottomLeft},
            [this] { screens::openGamePage(video_.get_game_id()); });
  addButton(this, plainButton, tr("gamevideo_userinfo_btn_title"), {832, 71, anchor::bottomLeft},
            [this] { screens::openProfile(video_.get_account_id()); });
  return true;
}

void GameShortVideoMasterInfoLayout::addContact() {
  const auto& contacts = video_.get_contact_way();
  // The uploader's chosen way is looked up by its params among all contacts. Nothing is shown when
  // it isn't there, when its value is empty or "0", or when the switch isn't 1. The test against
  // end() has to stay first, since the others read through the iterator.
  const auto contact = std::ranges::find(contacts, video_.get_show_contact_way(), &ptc::ContactEntity::get_params);
  if (contact == contacts.end() || contact->get_value().empty() || contact->get_value() == "0" ||
      video_.get_swich() != 1)
    return;
  add(this, AnyImageView::create(false), {799, 242, anchor::bottomLeft, {44, 44}})->setImageURL(contact->get_url());
  addText(this, contact->get_title() + ":" + contact->get_value(), 36, {874, 264, anchor::left})->setOneLine(500);
}
