/*
 * Plays the videos of a list one after the other and offers likes, download, sharing, comments and
 * reports for the current one. PlayVideoAndGetThum() asks the service about the video, loads its
 * comments and then starts the playback; next() clears what belonged to the last video and runs
 * the same chain again. Opening a dialog interrupts the playback and yields a GoOn, which is
 * handed along to whichever dialog closes last. liked_, canReport_ and presets_ go with the
 * current video, while complainReasons_ serves for all of them.
 */
#include "video/player/PlayGameShortVideoScene.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Capped.h"
#include "core/Utils.h"
#include "core/entries/Catalog.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "protocol/WebProtocol5.h"
#include "ui/Keys.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"
#include "ui/WhileAlive.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "video/FocusKeeper.h"
#include "video/player/BulletComments.h"
#include "video/player/Playback.h"
#include "video/player/SendDanmuDialog.h"

// The listener owns the function, and with it whatever the function has captured, until the dialog
// lets go of it.
static void whenGone(Dialog* dialog, std::function<void()> function) {
  dialog->setOnDismissListener([function = std::move(function)](Dialog*) {
    function();
    return true;
  });
}

bool PlayGameShortVideoScene::init() {
  if (!NorvaScene::init()) return false;
  stackMode = replace;
  setBackEnable(true);
  addFocusKeeper(this);
  playback_ = add(this, Playback::create(&videos_, [this](bool playing) { showPlaying(playing); }),
                  {89, 112, anchor::bottomLeft});
  const bool fromArena = videos_.type == SVT_FIGHT && videos_.entrance == VE_ARENA;
  title_ = addScreenTitle(this, videos_.current().name + (fromArena ? " " + tr("arena_video_listscene_title") : ""), 36,
                          Color::white, 993);
  addButtons();
  auto* hints = add(this, JoystickTipsWidget::create(), {960, 90, anchor::top});
  hints->AddJoystickButton(AXIS_LEFT_TRIGGER, "video_pre_press.png");
  hints->AddJoystickButton(BUTTON_A);
  hints->AddJoystickButton(BUTTON_B);
  hints->AddJoystickButton(AXIS_RIGHT_TRIGGER, "video_quick_press.png");
  onKey(this, keys::triggers, [this](int key) { playback_->seek(key == AXIS_RIGHT_TRIGGER); });
  // Besides the outcome of an advertisement this hears the 0 that PlayVideoAndGetThum() emits when
  // the video is ready. A positive outcome starts nothing here.
  on(this, events::ad_show, [this](int outcome) {
    // For a video that has started it is the late answer to a pause, or to the end of the last one.
    if (outcome <= 0 && !playback_->hasStarted()) playback_->start();
  });

  // Asked for in advance, so that report() can usually open its dialog without waiting.
  getAllComplain();
  // Needs the buttons and the playback made above, since the answers change both.
  PlayVideoAndGetThum();
  FocusManager::ChangeFocus(pause_);
  NorvaAnalytics(19);
  if (UserProfile::isFirestEnterPlayVideoSceneDialog()) make<FirestEnterPlayVideoSceneDialog>()->ownedBy(this)->show();
  return true;
}

void PlayGameShortVideoScene::addButtons() {
  const auto addAt = [this](float y, const std::string& title, OnClick onClick) {
    return addButton(this, {"button_normal.png", "button_select.png", "button_disenable.png"}, title,
                     {1558, y, anchor::bottomLeft}, std::move(onClick));
  };
  pause_ = addAt(865, tr("short_video_play_lab"), [this] { playback_->togglePlay(); });
  addAt(765, tr("short_video_next_lab"), [this] { next(); });
  support_ = addAt(660, tr("short_video_support_lab"), [this] { thumbVideo(); });
  support_->setEnabled(false);
  // Shares its place with support_; showLiked() shows one of the two at a time.
  cancelSupport_ = addAt(660, tr("short_video_cancel_support_lab"), [this] { cancelThumbVideo(); });
  cancelSupport_->setVisible(false);
  // Each button steps down by 105 from the one above. With sharing they stand at 555, 450, 345 and
  // 240; without it the download moves up to 555 and the options to 345.
  float y = 660;
  if (!NotSuportShare()) addAt(y -= 105, tr("short_video_share_lab"), [this] { share(); });
  download_ = addAt(y -= 105, tr("short_video_downloadvideo_lab"), [this] { download(); });
  addAt(y -= 105, tr("short_video_sendcomment_lab"), [this] { sendComment(); });
  addAt(y - 105, tr("short_video_moreoption_lab"), [this] { showOptions(); });
  addAt(96, tr("common_return"), [] { Director::getInstance().popScene(); });
}

void PlayGameShortVideoScene::showPlaying(bool playing) {
  // The label names what a press will do, not the present state.
  pause_->setTitleText(tr(playing ? "short_video_pause_lab" : "short_video_play_lab"));
  // The panel at the end may have taken the focus with it.
  if (!FocusManager::GetFocusWidget()) FocusManager::ChangeFocus(pause_);
}

// --- One video after the other

void PlayGameShortVideoScene::PlayVideoAndGetThum() {
  if (!videos_.hasCurrent()) return;
  // Serves both requests of the chain. Just a failure with code 0 brings its text to the user; for
  // others the text stays empty. A video that already runs isn't covered. The like button is
  // enabled again, as the answer that would have done so may not have come.
  const auto failed = [this](const ServerFailure& failure) {
    support_->setEnabled(!liked_);
    const std::string refusal = failure.code == 0 ? failureText(failure) : "";
    if (!playback_->hasStarted()) playback_->cover(refusal);
    PopToast(refusal);
  };
  const auto ready = [this] {
    // On stage the start goes through the listener in init(), which ignores it if the video
    // already runs.
    if (isRunning())
      emit(events::ad_show, 0);
    else
      playback_->start();  // off stage the event wouldn't be heard
  };
  const auto seen = [this, ready, failed](const ptc::PlayVideoAndGetCanThumb::response& reply) {
    presets_ = reply.get_data().get_default_danma();
    canReport_ = reply.get_data().get_is_complain() == 0;
    // The like is merely learnt here, so the count must not change: it includes the like already.
    showLiked(reply.get_data().get_is_thumb_today() != 0, 0);
    // The request has counted as a view, so the shown figure follows without a reload. A battle
    // has no such record, hence the test.
    if (auto* video = videos_.shortVideo()) video->set_inner_played_time(cappedSum(video->get_inner_played_time(), 1));
    if (!playback_->hasStarted()) playback_->cover(tr("gamevideo_loading_tips"));
    // The video starts after the script has come, so that its first comments aren't missed.
    playback_->getComments()->getDanmuXml(ready, failed);
  };
  askServer(this, videos_.request<ptc::PlayVideoAndGetCanThumb>(), seen, FAILURE_SILENT, failed);
}

void PlayGameShortVideoScene::next() {
  // At false the current video stays as it is, with its likes and its download state.
  if (!videos_.next()) return;
  playback_->reset();
  title_->setString(videos_.current().name);
  canReport_ = true;
  // The list has already moved on, so this touches the new video's record; a change of 0 leaves
  // its count alone.
  showLiked(false, 0);
  // Has to follow showLiked(), which enables the button for a video that isn't liked.
  support_->setEnabled(false);  // until it is known
  download_->setEnabled(true);
  PlayVideoAndGetThum();
  FocusManager::ChangeFocus(pause_);
}

// --- Likes and the download

void PlayGameShortVideoScene::thumbVideo() {
  // A like swaps the two buttons in one place. This stops a quick second press from hitting the
  // new one and undoing the first.
  if (hasNewOffer()) return;
  if (liked_) return PopToast(tr("gamevideo_thum_exist_tips"));
  const auto liked = [this](const ptc::ThumbVideo::response&) {
    showLiked(true, 1);
    PopToast(tr("gamevideo_thum_success"));
  };
  // After a failure liked_ may no longer match the service, so the state is read anew.
  askServer(this, videos_.request<ptc::ThumbVideo>(), liked, [this] { readLiked(); });
}

void PlayGameShortVideoScene::cancelThumbVideo() {
  if (hasNewOffer()) return;
  if (!liked_) return PopToast(tr("gamevideo_cancel_thum_exist_tips"));
  const auto taken = [this](const ptc::CancelThumbVideo::response&) {
    showLiked(false, -1);
    PopToast(tr("gamevideo_cancel_thum_success"));
  };
  askServer(this, videos_.request<ptc::CancelThumbVideo>(), taken, [this] { readLiked(); });
}

/// Another device may have changed it. The only request that tells counts as a view, too.
void PlayGameShortVideoScene::readLiked() {
  const auto show = [this](const ptc::PlayVideoAndGetCanThumb::response& reply) {
    const bool liked = reply.get_data().get_is_thumb_today() != 0;
    // The count moves just when the answer differs from what was shown: newly liked gives 1 - 0 =
    // 1, no longer liked 0 - 1 = -1, and no difference 0.
    showLiked(liked, int{liked} - int{liked_});
  };
  askServer(this, videos_.request<ptc::PlayVideoAndGetCanThumb>(), show, FAILURE_SILENT);
}

// The change comes apart from the state, because a like that is only learnt must not be counted
// again. Callers pass 1 or -1 for a real change and 0 when a video is loaded.
void PlayGameShortVideoScene::showLiked(bool liked, int change) {
  if (auto* video = videos_.shortVideo()) video->set_inner_thumb_up(cappedSum(video->get_inner_thumb_up(), change));
  // Compared before liked_ takes the new value, or a swap of the buttons would go unnoticed.
  if (liked != liked_) noteOffer();  // the other button has taken the place, which undoes it
  liked_ = liked;
  // Read before the buttons change, since one that is hidden or disabled can lose the focus.
  // Without the handover the user would have no focused button left.
  const bool hadFocus = support_->isFocused() || cancelSupport_->isFocused();
  support_->setEnabled(!liked);
  support_->setVisible(!liked);
  support_->setTitleText(tr(liked ? "gamevideo_dissupport_btn_lab" : "short_video_support_lab"));
  cancelSupport_->setVisible(liked);
  if (hadFocus) FocusManager::ChangeFocus(liked ? cancelSupport_ : support_);
}

void PlayGameShortVideoScene::download() {
  if (!Utils::ISPHONE) return PopToast(tr("this_func_only_use_mobilephone_tips"));
  // The disabled button is the mark that this video has been requested; next() enables it again.
  if (!download_->isEnabled() || !videos_.hasCurrent()) return;
  NativeDownFunction(videos_.current().url);
  download_->setEnabled(false);
}

// --- Dialogs

void PlayGameShortVideoScene::share() {
  const PlayList::Video video = videos_.current();
  const GoOn goOn = playback_->interrupt();
  // The playback goes on when the share dialog has been dismissed.
  whenGone(screens::showShareVideo(video.id, video.name, video.gameName, video.picture, video.link), goOn);
}

void PlayGameShortVideoScene::sendComment() {
  // The time is taken before interrupt(), so the comment belongs to the moment of the press and
  // not of the sending. Videos entered from an account go under SVT_ACCOUNT_FIGHT, whatever type
  // the list has.
  const DanmuPlace place{videos_.current().id, videos_.entrance == VE_ACCOUNT ? SVT_ACCOUNT_FIGHT : videos_.type,
                         playback_->getCurrentTime(), playback_->getDuration()};
  auto* dialog = make<SendDanmuDialog>(place, presets_, [this](const std::string& text) {
    playback_->addComment(text);
    FocusManager::ChangeFocus(pause_);  // or an impatient press would write another
  });
  whenGone(dialog, playback_->interrupt());
  dialog->ownedBy(this)->show();
}

void PlayGameShortVideoScene::showOptions() {
  const GoOn goOn = playback_->interrupt();
  // Shared by both functions below, which outlive this method. The choice is reported before the
  // dialog goes, so the listener sees true and leaves goOn to optionChosen(); otherwise the video
  // would run on behind the next dialog.
  const auto chosen = std::make_shared<bool>(false);
  Dialog* dialog = GameVideoMoreOptionDialog::create(
      [=, this](GameVideoMoreOptionDialog::Option option) {
        *chosen = true;
        optionChosen(option, goOn);
      },
      videos_.type);
  whenGone(dialog, [=] {
    if (!*chosen) goOn();
  });
  dialog->ownedBy(this)->show();
}

// The comment list and the report pass goOn to the dialog that they open. The game and profile
// pages are opened without it.
void PlayGameShortVideoScene::optionChosen(GameVideoMoreOptionDialog::Option option, const GoOn& goOn) {
  using Options = GameVideoMoreOptionDialog;
  if (!videos_.hasCurrent()) return;
  if (option == Options::game) return screens::openGamePage(videos_.current().game);
  if (option == Options::comments)
    return playback_->getComments()->GetDanmuArrayList([goOn](Dialog* list) { whenGone(list, goOn); });
  if (option == Options::report) return report(goOn);
  AnalyticsEvent("PlayVideoToUserProfile");
  // Null for a video that isn't a battle, whose uploader is opened instead. In a battle
  // firstPlayer (8) leads to the first account and secondPlayer (9) to the second.
  const auto* battle = videos_.battle();
  screens::openProfile(!battle                          ? videos_.shortVideo()->get_account_id()
                       : option == Options::firstPlayer ? battle->get_p1_account_info().get_account_id()
                                                        : battle->get_p2_account_info().get_account_id());
}

void PlayGameShortVideoScene::getAllComplain(std::function<void()> then) {
  const auto take = [this, then = std::move(then)](const ptc::GetAllComplain::response& reply) {
    complainReasons_ = reply.get_data();
    // An empty answer ends the matter here. If `then` ran regardless, report() would find no
    // reasons, ask again and never stop. The call from init() passes no function and just stores
    // the reasons.
    if (then && !complainReasons_.empty()) whenShown(this, "report", then);
  };
  askServer(this, ptc::GetAllComplain(), take);
}

void PlayGameShortVideoScene::report(const GoOn& goOn) {
  // False when the service says that the user has already complained, or after a report from here;
  // next() sets it back.
  if (!canReport_) return PopToast(tr("gamevideo_notreport_tips"));
  // They may not have come with the video.
  if (complainReasons_.empty()) return getAllComplain([this, goOn] { report(goOn); });
  // The report's callback can outlive the scene, so it is bound to the scene's life before it
  // writes the member.
  whenGone(screens::showReportVideo(complainReasons_, videos_.current().id,
                                    whileAlive(this, [this] { canReport_ = false; })),
           goOn);
}
