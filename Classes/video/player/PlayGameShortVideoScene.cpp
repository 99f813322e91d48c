#include "video/player/PlayGameShortVideoScene.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Capped.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Catalog.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/screen/AdChecks.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "net/http/Secrets.h"
#include "protocol/WebProtocol5.h"
#include "ui/Keys.h"
#include "ui/ServerRequest.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "video/FocusKeeper.h"
#include "video/player/ArenaVideoOverlay.h"
#include "video/player/BulletComments.h"
#include "video/player/SendDanmuDialog.h"
#include "video/player/VideoEndLayouts.h"

namespace {
const Place picture{89, 152, anchor::bottomLeft, {1440, 810}};
const std::string progressTimer = "updateVideoProgress";
}  // namespace

bool PlayGameShortVideoScene::init() {
  if (!NorvaScene::init()) return false;
  stackMode = replace;
  setBackEnable(true);
  addFocusKeeper(this);
  addScreen();
  addButtons();
  auto* hints = add(this, JoystickTipsWidget::create(), {960, 90, anchor::top});
  hints->AddJoystickButton(AXIS_LEFT_TRIGGER, "video_pre_press.png");
  hints->AddJoystickButton(BUTTON_A);
  hints->AddJoystickButton(BUTTON_B);
  hints->AddJoystickButton(AXIS_RIGHT_TRIGGER, "video_quick_press.png");
  onKey(this, keys::triggers, [this](int key) { seek(key == AXIS_RIGHT_TRIGGER); });
  on(this, events::ad_show, [this](int outcome) { advertOver(outcome); });

  const bool fromArena = videos_.type == SVT_FIGHT && videos_.entrance == VE_ARENA;
  title_->setString(videos_.current().name + (fromArena ? " " + tr("arena_video_listscene_title") : ""));
  getAllComplain();
  PlayVideoAndGetThum();
  FocusManager::ChangeFocus(pause_);
  NorvaAnalytics(19);
  if (UserProfile::isFirestEnterPlayVideoSceneDialog()) make<FirestEnterPlayVideoSceneDialog>()->ownedBy(this)->show();
  return true;
}

void PlayGameShortVideoScene::addScreen() {
  addLayout(this, picture)->setBackgroundColor({0, 0, 0, 255});
  player_ = add(this, VideoPlayer::create(), picture);
  player_->addEventListener([this](VideoPlayer*, VideoPlayer::Event event) { playerChanged(event); });
  comments_ = add(this, BulletComments::create(&videos_), picture);

  Layout* surface = addTouchArea(this, picture, [this] { togglePlay(); });
  surface->setFocusEnabled(false);
  // A finger that has moved so far ends as "cancelled".
  surface->addTouchEventListener([this](Widget* touched, TouchPhase phase) {
    const float distance = touched->getTouchMovePosition().x - touched->getTouchBeganPosition().x;
    if (phase == TouchPhase::cancelled && std::abs(distance) > 100) seek(distance > 0);
  });
  fighters_ = add(surface, ArenaVideoOverlay::create(), {});
  endLayer_ = addLayout(this, {89, 122, anchor::bottomLeft, {1440, 840}});
  endLayer_->setClippingEnabled(true);

  title_ = addScreenTitle(this, "", 36, Color::white, 993);
  addNineSlice(this, "myshoft_video_name_bk.png", {89, 112, anchor::bottomLeft, {1440, 40}});
  addNineSlice(this, "image/controlslider_bk.png", {809, 132, anchor::center, {1125, 6}}, Rect{5, 0, 1403, 0});
  progress_ = add(this, LoadingBar::create("image/controlslider_current_bk.png"), {809, 132, anchor::center});
  currentTime_ = addText(this, "00:00", 21, {168, 132});
  totalTime_ = addText(this, "00:00", 21, {1450, 132});
  loading_ = addNineSlice(this, "myshoft_video_name_bk.png", picture);
  loading_->setVisible(false);
  loadingText_ = addText(loading_, "", 36, {720, 405});
  playIcon_ = addPicture(this, "video_play_icon.png", {809, 572});
}

void PlayGameShortVideoScene::addButtons() {
  const auto addAt = [this](float y, const std::string& title, OnClick onClick) {
    return addButton(this, {"button_normal.png", "button_select.png", "button_disenable.png"}, title,
                     {1558, y, anchor::bottomLeft}, std::move(onClick));
  };
  pause_ = addAt(865, tr("short_video_play_lab"), [this] { togglePlay(); });
  addAt(765, tr("short_video_next_lab"), [this] { next(); });
  support_ = addAt(660, tr("short_video_support_lab"), [this] { thumbVideo(); });
  support_->setEnabled(false);
  cancelSupport_ = addAt(660, tr("short_video_cancel_support_lab"), [this] { cancelThumbVideo(); });
  cancelSupport_->setVisible(false);
  float y = 660;
  if (!NotSuportShare()) addAt(y -= 105, tr("short_video_share_lab"), [this] { share(); });
  download_ = addAt(y -= 105, tr("short_video_downloadvideo_lab"), [this] { download(); });
  addAt(y -= 105, tr("short_video_sendcomment_lab"), [this] { sendComment(); });
  addAt(y - 105, tr("short_video_moreoption_lab"), [this] { showOptions(); });
  addAt(96, tr("common_return"), [] { Director::getInstance().popScene(); });
}

void PlayGameShortVideoScene::onExit() {
  if (player_->isPlaying()) resumeAt_ = player_->getCurrentTime();
  NorvaScene::onExit();
}

void PlayGameShortVideoScene::onEnter() {
  NorvaScene::onEnter();
  if (const auto position = std::exchange(resumeAt_, std::nullopt)) {
    start();
    player_->seekTo(*position);
  }
}

// --- Playing

void PlayGameShortVideoScene::PlayVideoAndGetThum() {
  playIcon_->setVisible(false);
  if (!videos_.hasCurrent()) return;
  if (const auto* battle = videos_.battle()) fighters_->show(*battle, videos_.entrance == VE_ACCOUNT);
  const auto refused = [this](const std::string& message) {
    cover(message);
    PopToast(message);
  };
  const auto seen = [this, refused](const ptc::PlayVideoAndGetCanThumb::response& reply) {
    presets_ = reply.get_data().get_default_danma();
    canReport_ = reply.get_data().get_is_complain() == 0;
    showLiked(reply.get_data().get_is_thumb_today() != 0, 0);
    if (auto* video = videos_.shortVideo()) video->set_inner_played_time(cappedSum(video->get_inner_played_time(), 1));
    if (!started_) cover(tr("gamevideo_loading_tips"));
    comments_->getDanmuXml(
        [this] {
          if (started_) return;
          if (isRunning())
            emit(events::ad_show, 0);
          else
            resumeAt_ = 0;  // off stage the event wouldn't be heard
        },
        refused);
  };
  askServer(this, {Global::WEB_M_VIDEO, Global::WEB_A_LOOKVIDEO}, videos_.request<ptc::PlayVideoAndGetCanThumb>(), seen,
            FAILURE_SILENT, [refused](const ServerFailure& failure) {
              if (failure.code == 0) refused(failure.message);
            });
}

void PlayGameShortVideoScene::cover(const std::string& text) {
  loadingText_->setString(text);
  loading_->setVisible(true);
  playIcon_->setVisible(false);
}

void PlayGameShortVideoScene::start() {
  if (!videos_.hasCurrent()) return;
  started_ = true;
  player_->setURL(videos_.current().url);
  LOG(INFO) << "_videoPlayer->setURL>>" << maskSecrets(player_->getURL());
  player_->play();
}

void PlayGameShortVideoScene::togglePlay() {
  if (endPanel_) return replay();
  if (!started_) return start();
  if (!player_->isPlaying()) return player_->resume();
  userPaused_ = true;
  player_->pause();
  CheckSpotAd("pause_video");
}

void PlayGameShortVideoScene::advertOver(int outcome) {
  // For a video that runs it is the late answer to a pause that the user has ended, or to the end of the last one.
  if (outcome > 0 || userPaused_ || endPanel_ || player_->isPlaying()) return;
  if (started_)
    player_->resume();
  else
    start();
}

void PlayGameShortVideoScene::playerChanged(VideoPlayer::Event event) {
  using Event = VideoPlayer::Event;
  if (!started_) return;  // of the last video
  const bool playing = event == Event::playing;
  if (event != Event::stopped) userPaused_ = event == Event::paused;
  playIcon_->setVisible(event == Event::paused || event == Event::stopped);
  loading_->setVisible(false);
  pause_->setTitleText(tr(playing ? "short_video_pause_lab" : "short_video_play_lab"));
  if (playing) {
    comments_->resume();
    return schedule(
        progressTimer, [this](float) { updateVideoProgress(); }, 1);
  }
  unschedule(progressTimer);
  comments_->pause();
  if (event == Event::stopped) LOG(INFO) << "VIDEO....STOPPED";
  if (event == Event::completed) showEnd();
}

void PlayGameShortVideoScene::updateVideoProgress() {
  if (!player_->isPlaying()) return;
  comments_->playsAt(player_->getCurrentTime());
  showProgress(player_->getCurrentTime(), player_->getDuration());
}

void PlayGameShortVideoScene::showProgress(int position, int duration) {
  progress_->setPercent(duration > 0 ? 100.f * position / duration : 0);
  currentTime_->setString(SecondToMMSS(position / 1000));
  totalTime_->setString(SecondToMMSS(duration / 1000));
}

void PlayGameShortVideoScene::seek(bool forward) {
  const int position = player_->getCurrentTime(), duration = player_->getDuration();
  if (endPanel_ || position >= duration) return;
  const int target = seekTarget(position, duration, forward);
  player_->seekTo(target);
  comments_->seekTo(target);
  if (!player_->isPlaying()) progress_->setPercent(100.f * position / duration);
}

void PlayGameShortVideoScene::showEnd() {
  comments_->end();
  showProgress(player_->getDuration(), player_->getDuration());
  CheckSpotAd("short_video");
  removeEnd();
  if (const auto* battle = videos_.battle())
    endPanel_ = make<ArenaVideoEndLayout>(*battle);
  else
    endPanel_ = make<GameShortVideoMasterInfoLayout>(*videos_.shortVideo());
  endPanel_->setTouchEnabled(true);
  endPanel_->addClickEventListener([this](Widget*) { replay(); });
  endLayer_->addChild(endPanel_);
}

void PlayGameShortVideoScene::removeEnd() {
  if (endPanel_) std::exchange(endPanel_, nullptr)->removeFromParent();
}

void PlayGameShortVideoScene::replay() {
  removeEnd();
  FocusManager::ChangeFocus(pause_);
  showProgress(0, 0);
  cover(tr("gamevideo_loading_tips"));
  comments_->rewind();
  player_->restart();
}

void PlayGameShortVideoScene::next() {
  if (!videos_.next()) return;
  comments_->reset();
  download_->setEnabled(true);
  removeEnd();
  showProgress(0, 0);
  unschedule(progressTimer);
  title_->setString(videos_.current().name);
  pause_->setTitleText(tr("short_video_play_lab"));
  started_ = userPaused_ = false;
  player_->stop();
  PlayVideoAndGetThum();
  FocusManager::ChangeFocus(pause_);
}

// --- Likes and the download

void PlayGameShortVideoScene::thumbVideo() {
  if (!support_->isEnabled()) return PopToast(tr("gamevideo_thum_exist_tips"));
  askServer(this, {Global::WEB_M_VIDEO, Global::WEB_A_THUMB_UP_VIDEO}, videos_.request<ptc::ThumbVideo>(),
            [this](const ptc::ThumbVideo::response&) {
              showLiked(true, 1);
              PopToast(tr("gamevideo_thum_success"));
            });
}

void PlayGameShortVideoScene::cancelThumbVideo() {
  if (support_->isEnabled()) return PopToast(tr("gamevideo_cancel_thum_exist_tips"));
  askServer(this, {Global::WEB_M_VIDEO, Global::WEB_A_CANCEL_THUMB_UP_VIDEO}, videos_.request<ptc::CancelThumbVideo>(),
            [this](const ptc::CancelThumbVideo::response&) {
              showLiked(false, -1);
              PopToast(tr("gamevideo_cancel_thum_success"));
            });
}

void PlayGameShortVideoScene::showLiked(bool liked, int change) {
  if (auto* video = videos_.shortVideo()) video->set_inner_thumb_up(cappedSum(video->get_inner_thumb_up(), change));
  const bool hadFocus = support_->isFocused() || cancelSupport_->isFocused();
  support_->setEnabled(!liked);
  support_->setVisible(!liked);
  support_->setTitleText(tr(liked ? "gamevideo_dissupport_btn_lab" : "short_video_support_lab"));
  cancelSupport_->setVisible(liked);
  if (hadFocus) FocusManager::ChangeFocus(liked ? cancelSupport_ : support_);
}

void PlayGameShortVideoScene::download() {
  if (!Utils::ISPHONE) return PopToast(tr("this_func_only_use_mobilephone_tips"));
  if (!download_->isEnabled() || !videos_.hasCurrent()) return;
  NativeDownFunction(videos_.current().url);
  download_->setEnabled(false);
}

// --- Dialogs

void PlayGameShortVideoScene::interrupt() {
  wasPlaying_ = player_->isPlaying();
  wasLoading_ = loading_->isVisible();
  player_->pause();
  comments_->hide();
}

void PlayGameShortVideoScene::restore() {
  if (wasLoading_) return start();
  if (!wasPlaying_) return;
  comments_->applySwitch();
  player_->resume();
}

void PlayGameShortVideoScene::restoreAfter(Dialog* dialog) {
  dialog->setOnDismissListener([this, alive = aliveFlag()](Dialog*) {
    if (*alive && isRunning()) restore();
    return true;
  });
}

void PlayGameShortVideoScene::share() {
  interrupt();
  const PlayList::Video video = videos_.current();
  restoreAfter(screens::showShareVideo(video.id, video.name, video.gameName, video.picture, video.link));
}

void PlayGameShortVideoScene::sendComment() {
  interrupt();
  const DanmuPlace place{videos_.current().id, videos_.entrance == VE_ACCOUNT ? SVT_ACCOUNT_FIGHT : videos_.type,
                         player_->getCurrentTime() / 1000, player_->getDuration() / 1000};
  Dialog* dialog = make<SendDanmuDialog>(place, presets_, [this](const std::string& text) { comments_->addOwn(text); });
  restoreAfter(dialog);
  dialog->ownedBy(this)->show();
}

void PlayGameShortVideoScene::showOptions() {
  interrupt();
  const auto chosen = std::make_shared<bool>(false);
  Dialog* dialog = GameVideoMoreOptionDialog::create(
      [this, chosen](GameVideoMoreOptionDialog::Option option) {
        *chosen = true;
        optionChosen(option);
      },
      videos_.type);
  dialog->setOnDismissListener([this, chosen](Dialog*) {
    if (!*chosen) restore();
    return true;
  });
  dialog->ownedBy(this)->show();
}

void PlayGameShortVideoScene::optionChosen(GameVideoMoreOptionDialog::Option option) {
  using Options = GameVideoMoreOptionDialog;
  if (!videos_.hasCurrent()) return;
  if (option == Options::game) return screens::openGamePage(videos_.current().game);
  if (option == Options::comments) return comments_->GetDanmuArrayList([this](Dialog* list) { restoreAfter(list); });
  if (option == Options::report) return report();
  AnalyticsEvent("PlayVideoToUserProfile");
  const auto* battle = videos_.battle();
  screens::openProfile(!battle                          ? videos_.shortVideo()->get_account_id()
                       : option == Options::firstPlayer ? battle->get_p1_account_info().get_account_id()
                                                        : battle->get_p2_account_info().get_account_id());
}

void PlayGameShortVideoScene::getAllComplain() {
  askServer(this, {Global::WEB_M_VIDEO, Global::WEB_A_GET_ALL_COMPLAIN}, ptc::GetAllComplain(),
            [this](const ptc::GetAllComplain::response& reply) { complainReasons_ = reply.get_data(); });
}

void PlayGameShortVideoScene::report() {
  if (complainReasons_.empty()) return;
  if (!canReport_) return PopToast(tr("gamevideo_notreport_tips"));
  restoreAfter(screens::showReportVideo(complainReasons_, videos_.current().id, [this, alive = aliveFlag()] {
    if (*alive) canReport_ = false;
  }));
}
