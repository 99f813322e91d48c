/*
 * Lets the user watch, publish, rename, share and delete short videos held in two lists. A fetch
 * fills lists_, showLists() passes it on and settles the current video, and choose() and
 * showChoice() bring player, title and buttons into line with it. chosenIn_ and current_ name the
 * video that the actions work on; chosenIn_ is null when there is none. Reloads set off by events
 * or by entering the screen go through reloadWhenFree(), which holds them back while a dialog is
 * open.
 */
#include "video/own/MyShortVideoScene.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Capped.h"
#include "core/Global.h"
#include "core/entries/Catalog.h"
#include "core/entries/Input.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/events/Ui.h"
#include "core/events/Video.h"
#include "core/text/Encoding.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Membership.h"
#include "core/user/MyUser.h"
#include "ui/FitWidth.h"
#include "ui/Spending.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "video/own/MyArenaVideoScene.h"
#include "video/own/OwnVideoView.h"
#include "video/own/SelectionDialogs.h"

bool MyShortVideoScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addScreenTitle(this, tr("my_shortvideo_lab"));
  // Both lists hear of a change: the one that holds the current video gets its id while it plays,
  // the other gets 0, so no mark stays behind in a list that was left.
  view_ = add(this, OwnVideoView::create([this](bool playing) {
                for (ShortVideoListLayer* list : {own_, selection_})
                  list->setPlaying(playing && list == chosenIn_ ? current_.get_id() : 0);
              }),
              {504, 349});
  own_ =
      add(this, ShortVideoListLayer::create([this](const auto& entry) { clicked(entry, own_); }, VT_MINE), {89, 121});
  selection_ =
      add(this, ShortVideoListLayer::create([this](const auto& entry) { clicked(entry, selection_); }, VT_SELECTION),
          {1480, 121});
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  title_ = addText(this, "", 36, {982, 910}, colors::green)->setOneLine(800);
  titleIcon_ = addPicture(this, "video_top_icon.png", {0, 910, anchor::right});
  titleIcon_->setVisible(false);
  tips_ = addText(this, "", 26, {960, 250}, colors::grey);

  // The buttons start hidden, and showChoice() decides which appear. Delete and edit can share x
  // 597, and join and share x 1024, because delete and join belong to recordings, edit and share
  // to published videos.
  const auto addAction = [this](const std::string& title, float x, OnClick onClick) {
    Button* button = addButton(this, plainButton, title, {x, 100, anchor::bottomLeft}, std::move(onClick));
    button->setUpFocusWidget(view_->focusTarget());
    button->setVisible(false);
    return button;
  };
  delete_ = addAction(tr("myvideo_del_video_lab"), 597, [this] { DelVideoClickListener(); });
  edit_ = addAction(tr("gamevideo_edit_lab"), 597, [this] { edit(); });
  join_ = addAction(tr("myvideo_join_selection_lab"), 1024, [this] { join(); });
  share_ = addAction(tr("short_video_share_lab"), 1024, [this] {
    screens::showShareVideo(current_.get_id(), current_.get_video_name(), current_.get_game_name(),
                            current_.get_short_pic(), current_.get_share_url());
  });
  games_ = addAction(tr("gamevideo_togamelist_lab"), 808.5, [] { screens::openGameList(); });

  on(this, events::account_convert_video, [this] {
    PopToast(tr("gamevideo_joinselection_success_tips"));
    reloadWhenFree();
  });
  // Picks up the reload that an open dialog held back, or that sendName() asked for after a
  // failure.
  on(this, events::DIALOG_EXIT_EVENT, [this] {
    if (reloadWaits_) reloadWhenFree();
  });
  whenOutdated(this, [this](std::function<void()> known) { reloadWhenFree(std::move(known)); });
  NorvaAnalytics(2);
  return true;
}

// init() fetches nothing itself: the first lists come from here, and entering again refreshes
// them.
void MyShortVideoScene::onEnter() {
  NorvaScene::onEnter();
  reloadWhenFree();
}

// --- The lists

void MyShortVideoScene::getVideoList(std::function<void()> known) {
  askServer(
      this, ptc::GetMyGameShortVideoList(),
      [this, known](const ptc::GetMyGameShortVideoList::response& reply) {
        // lists_ and the choice are renewed before `known` runs, so a callback can rely on the new
        // allowance and must expect another current video.
        lists_ = reply.get_video_list();
        showLists();
        if (known) known();
      },
      FAILURE_ON_PAGE);
}

/// The current video may be gone afterwards: not while a dialog is about it.
void MyShortVideoScene::reloadWhenFree(std::function<void()> known) {
  if (known) unread_.push_back(std::move(known));
  // In the next frame: a dialog that closes is still there.
  scheduleOnce("reload", 0, [this](float) {
    reloadWaits_ =
        std::ranges::any_of(getChildren(), [](const auto& child) { return dynamic_cast<Dialog*>(child.get()); });
    // The callbacks stay in unread_ meanwhile, and the next dialog to close tries again.
    if (reloadWaits_) return;
    // The queue is emptied into this one request, so a callback that is added later waits for the
    // next reload and none runs twice.
    getVideoList([unread = std::exchange(unread_, {})] {
      for (const auto& known : unread) known();
    });
  });
}

void MyShortVideoScene::showLists() {
  const Lists& lists = lists_;
  // A copy, because the entry that leads to the arena videos is only for display and must not get
  // into lists_. It is put in front unless the service has already sent one there.
  auto published = lists.get_select_dedio();
  if (lists.get_vs_video_count() > 0 && (published.empty() || !isArenaEntry(published.front())))
    published.insert(published.begin(), placeholder(toArenaVideos));
  own_->setData(lists.get_my_video());
  own_->setTitleInfo("myvideo_list_top_icon.png",
                     sf(tr("my_shortvideo_quick_save_lab"), static_cast<int>(lists.get_my_video().size())));
  selection_->setShowBuyPostion(sellsPlace());
  selection_->setData(published);
  selection_->setTitleInfo("my_select_videolist_icon.png",
                           sf(tr("my_shortvideo_omnibus_lab"), countOf(lists.get_select_video_num()),
                              countOf(lists.get_select_limit_num())));

  // Or what the user means to delete would be another one. While it is watched it plays on.
  if (const auto* chosen = chosenIn_ ? chosenIn_->find(current_.get_id()) : nullptr) {
    if (!view_->isWatched()) return choose(chosenIn_, *chosen);
    // choose() would stop the player through view_->show(). Here only the data and the texts
    // around the player are renewed.
    current_ = *chosen;
    return showChoice();
  }
  // The chosen video is gone or there was none: the first recording is taken, or without
  // recordings the first published video.
  for (ShortVideoListLayer* list : {own_, selection_})
    if (const auto* first = list->firstVideo()) {
      choose(list, *first);
      return list->focusVideo(first->get_id());
    }
  // This comes before the focus moves, since showChoice() makes the games button visible only when
  // no list is chosen.
  choose(nullptr);
  FocusManager::ChangeFocus(games_);
}

void MyShortVideoScene::clicked(const ptc::MyShortGameVideo& entry, ShortVideoListLayer* list) {
  if (isArenaEntry(entry)) {
    view_->stop();
    return Director::getInstance().replaceScene(make<MyArenaVideoScene>(MyArenaVideoScene::ownAccount, true));
  }
  // What is neither the arena entry nor a real video stands for a place that can be bought.
  if (!isRealVideo(entry)) return offerPlace();
  // Choosing stops the player. For the video already chosen it is skipped, so that another click
  // pauses or goes on instead of starting over.
  if (list != chosenIn_ || entry.get_id() != current_.get_id()) choose(list, entry);
  view_->ClickVideoPlayer();
}

// `video` may be current_ itself, as after sendName(), so it must not be changed before it has
// been used. Without a list current_ becomes an empty entry.
void MyShortVideoScene::choose(ShortVideoListLayer* list, const ptc::MyShortGameVideo& video) {
  chosenIn_ = list;
  current_ = video;
  if (list)
    view_->show(video, list->type);
  else
    view_->showNothing();
  showChoice();
}

// With no list chosen both flags are false, which leaves the empty title, the hint for an empty
// screen and the games button.
void MyShortVideoScene::showChoice() {
  const bool recording = chosenIn_ == own_, published = chosenIn_ == selection_;
  title_->setString(recording ? current_.get_game_name() : current_.get_video_name());
  titleIcon_->setVisible(chosenIn_);
  // The icon follows the left edge of the new text, so this has to come after setString(): a title
  // that begins at 700 puts it at 680.
  titleIcon_->setPositionX(title_->getBoundingBox().x - 20);
  tips_->setString(recording
                       ? allowanceTips()
                       : tr(published ? "selection_video_bottom_tips" : "gamevideo_myvideo_selection_empty_tips"));
  fitWidth(tips_, 912);
  delete_->setVisible(recording);
  join_->setVisible(recording);
  share_->setVisible(published && Global::getChannelName() != "tibrexo");
  edit_->setVisible(published);
  // Edit stands at 597 beside share, but moves to the middle when share is hidden.
  edit_->setPositionX(share_->isVisible() ? 597 : 810.5);
  games_->setVisible(!chosenIn_);
}

// A remaining allowance is told first. Once it is used up, the text depends on the membership, the
// higher one tested first, and names what a better one would allow.
std::string MyShortVideoScene::allowanceTips() const {
  const int allowance = lists_.get_today_remained_convert_num();
  if (allowance > 0) return sf(tr("myvideo_bottom_tips"), allowance);
  if (isMember(Membership::svip)) return tr("gamevideo_svip_user_joinselection_tips");
  return membershipTips(isMember(Membership::vip));
}

std::string MyShortVideoScene::membershipTips(bool isVip) const {
  return isVip ? sf(tr("gamevideo_vip_user_joinselection_tips"), countOf(lists_.get_svip()))
               : sf(tr("gamevideo_normal_user_joinselection_tips"), countOf(lists_.get_vip()),
                    countOf(lists_.get_svip()));
}

// --- Publishing and renaming

void MyShortVideoScene::join() {
  if (lists_.get_today_remained_convert_num() > 0) return joinIfAllowed();
  // Another day may have begun, or the membership have come by the phone.
  getVideoList([this, video = current_.get_id()] {
    // The reload may have chosen another video, which the user never asked to publish. Then
    // nothing happens.
    if (chosenIn_ == own_ && current_.get_id() == video) joinIfAllowed();
  });
}

// The checks run from the day's allowance to a free place to a place for sale. With 5 of 5 places
// taken and allowance left, the user is offered another place if one is sold, and otherwise only
// told that all are full.
void MyShortVideoScene::joinIfAllowed() {
  if (lists_.get_today_remained_convert_num() < 1) {
    // There is no higher membership to offer here, so a message has to do.
    if (MyUser::getSVIPValid()) return PopToast(tr("gamevideo_join_selection_tips"));
    const bool isVip = MyUser::getVIPLevel() != 0;
    offerMembership(this, membershipTips(isVip),
                    {tr(isVip ? "update_svip_now_tips" : "buy_svip_now_tips"), [] { screens::openBuyVip(); }, true});
  } else if (lists_.get_select_video_num() < lists_.get_select_limit_num()) {
    // A job id means that this recording is already being converted; publishing it again is
    // refused.
    if (!current_.get_job_id().empty()) return PopToast(tr("gamevideo_iscovering_tips"));
    make<GameVideoToSelectionDialog>(this, sf(tr("gamevideo_videoname_lab"), current_.get_game_name()),
                                     std::bind_front(&MyShortVideoScene::VideoJoinSelection, this))
        ->show();
  } else if (!sellsPlace()) {
    PopToast(tr("gamevideo_postion_full_tips"));
  } else {
    askUser(this, tr("gamevideo_selection_full_tips"),
            {{tr("gamevideo_selection_full_dialog_del_lab")},
             {tr("gamevideo_selection_full_dialog_buy_lab"), [this] { offerPlace(); }, true}});
  }
}

// A price of 0 still counts as an offer, a negative one doesn't.
bool MyShortVideoScene::sellsPlace() const {
  return lists_.get_chargepoint().get_chargepoint_id() > 0 && lists_.get_chargepoint().get_gold() >= 0;
}

void MyShortVideoScene::offerPlace() {
  if (!sellsPlace()) return PopToast(tr("gamyvideo_disenable_buy_postion_tips"));
  // The lists are fetched again afterwards because the limit in lists_ comes from the service.
  make<BuyVideoSelectPostionDialog>(this, lists_.get_chargepoint(), [this] { getVideoList(); })->show();
}

void MyShortVideoScene::edit() {
  make<ModifyVideoNameDialog>(this, current_, std::bind_front(&MyShortVideoScene::ModifyVideoName, this), [this] {
    DelVideoClickListener();
  })->show();
}

// Shared by publishing and renaming, which differ in the action and in what `done` changes. The
// dialog is held by a RefPtr so that it still exists when the answer comes.
void MyShortVideoScene::sendName(const char* action, const std::string& name, Dialog* dialog,
                                 std::function<void()> done) {
  if (screens::refusesPress()) return;
  view_->stop();
  ptc::ConvertVideo request;
  request.set_video_id(current_.get_id());
  request.set_video_name(UrlEncode(name));
  const auto taken = [this, done, dialog = RefPtr<Dialog>(dialog)] {
    dialog->dismiss();
    // `done` has to change current_ first, as the next two lines copy it into the list and show it
    // in the player.
    done();
    chosenIn_->replace(current_);
    choose(chosenIn_, current_);
  };
  // The string_view makes this compare the characters, not the two pointers.
  const bool isPublishing = action == std::string_view(Global::WEB_A_CONVERT_VIDEO);
  const auto failed = [this, isPublishing, dialog = RefPtr<Dialog>(dialog)](const ServerFailure& failure) {
    // Set before dismiss(), so that the reload is due when the dialog's closing is announced.
    // After a failed renaming the dialog stays open, and the reload waits until the user closes
    // it.
    reloadWaits_ = true;                                       // without an answer it may have the name, too
    if (isPublishing && failure.code != 0) dialog->dismiss();  // another press might publish it again
  };
  askServer(
      this, {Global::WEB_M_VIDEO, action}, request, [taken](const ptc::ConvertVideo::response&) { taken(); }, failed);
}

void MyShortVideoScene::VideoJoinSelection(const std::string& name, Dialog* dialog) {
  // The lobby tells when the service has converted it.
  sendName(Global::WEB_A_CONVERT_VIDEO, name, dialog, [this] {
    // Both values are kept up to date by hand until the next fetch: an allowance of 1 becomes 0,
    // and the job id only has to be non-empty for the recording to count as converting.
    lists_.set_today_remained_convert_num(cappedDifference(lists_.get_today_remained_convert_num(), 1));
    current_.set_job_id("1");
  });
}

void MyShortVideoScene::ModifyVideoName(const std::string& name, Dialog* dialog) {
  sendName(Global::WEB_A_MODIFY_VIDEO_NAME, name, dialog, [this, name] {
    PopToast(tr("modify_success_tips"));
    // The plain name is kept here; only the request carries the encoded one.
    current_.set_video_name(name);
  });
}

// --- Deleting

void MyShortVideoScene::DelVideoClickListener() {
  askUser(this, tr("gamevideo_del_video_tips"),
          {{tr("common_cancel"), nullptr, true}, {tr("common_sure"), [this] { DelVideoByVideoId(); }}});
}

void MyShortVideoScene::DelVideoByVideoId() {
  if (screens::refusesPress()) return;
  ptc::DelVideo request;
  request.set_video_id(current_.get_id());
  // The service is told which of the two lists the id belongs to.
  request.set_type(chosenIn_->type);
  const auto deleted = [this](const ptc::DelVideo::response&) {
    view_->stop();
    PopToast(tr("gamevideo_del_success_tips"));
    // The fetch doesn't find the deleted id any more, so showLists() moves on to the first video
    // left.
    getVideoList();
  };
  // Without an answer it may be gone, too. Whoever doesn't hear of that deletes the next one.
  askServer(this, request, deleted, [this, id = current_.get_id(), list = chosenIn_] {
    // The fresh list settles what became of the request: if the id is missing, the deletion is
    // reported as done after all.
    getVideoList([=] {
      if (!list->find(id)) PopToast(tr("gamevideo_del_success_tips"));
    });
  });
}
