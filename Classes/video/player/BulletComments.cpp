/*
 * Runs the comments over a video in step with it, and fetches and deletes the entries of their
 * list. getDanmuXml() loads the script, but playsAt() hands it to the view once the video's time
 * has passed 0; scriptPending_ marks the span between. hasOwn_ keeps the view shown for a comment
 * just sent when there is no script. rows_ holds the first page of the list until a change makes
 * it stale, and reset() drops all of this for another video.
 */
#include "video/player/BulletComments.h"

#include "Android/DanmakuView.h"
#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/entries/Social.h"
#include "core/events/Video.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "protocol/WebProtocol6.h"
#include "ui/Build.h"
#include "ui/WhenShown.h"

bool BulletComments::init() {
  if (!Layout::init()) return false;
  setContentSize(1440, 810);
  reset();
  on(this, events::del_danmaku, [this](int comment) { DelDanmu(comment); });
  on(this, events::show_hide_danmuview_action, [this] { applySwitch(); });
  return true;
}

// When the scene comes back, playsAt() shows the view and resumes it as soon as the video moves
// again.
void BulletComments::onExit() {
  pause();
  hide();
  Layout::onExit();
}

// Replaces the view instead of emptying it, so comments still under way go with the old one.
// init() gets its first view here as well.
void BulletComments::reset() {
  removeAllChildren();
  view_ = add(this, DanmakuView::create(), {0, 0, anchor::bottomLeft, getContentSize()});
  pause();  // its time is the video's
  script_.clear();
  scriptPending_ = hasOwn_ = false;
  rows_.reset();
}

template <class Request>
Request BulletComments::request() const {
  Request request;
  request.set_video_id(videos_.current().id);
  request.set_type(typeText(videos_.type));
  return request;
}

void BulletComments::getDanmuXml(std::function<void()> ready, OnFailure onFailure) {
  const auto take = [this, ready](const ptc::GetDanmuJson::response& reply) {
    script_ = reply.get_danma_json() == "[]" ? "" : reply.get_danma_json();
    scriptPending_ = !script_.empty();
    // playsAt() hands over nothing for an empty script, so the view is told at once.
    if (script_.empty()) view_->setDanmakuXmlConfig("");
    applySwitch();
    // Comes last, because the caller may start the video in it and the script has to be in place
    // by then.
    ready();
  };
  askServer(this, request<ptc::GetDanmuJson>(), take, FAILURE_SILENT, std::move(onFailure));
}

// --- In step with the video

void BulletComments::playsAt(int milliseconds) {
  // Undoes hide() as the video moves on, unless the user has switched the comments off or there
  // are none.
  applySwitch();
  if (view_->isVisible()) resume();
  if (!scriptPending_ || milliseconds <= 0) return;
  // Cleared so that the script is handed over once and not again with each later call.
  scriptPending_ = false;
  view_->setDanmakuXmlConfig(script_);
  view_->showDanmaku();
}

void BulletComments::pause() {
  view_->pauseDanmaku();
}

void BulletComments::resume() {
  if (view_->isPause()) view_->resumeDanmaku();
}

void BulletComments::seekTo(int milliseconds) {
  // The view counts in whole seconds: 12900 becomes 12.
  view_->SeekTo(milliseconds / 1000);
}

// Makes the view ready for a replay: showDanmaku() takes back what end() has hidden, and the pause
// holds until the video moves.
void BulletComments::rewind() {
  seekTo(0);
  pause();
  view_->showDanmaku();
}

void BulletComments::end() {
  view_->hideDanmaku();
}

void BulletComments::hide() {
  view_->setVisible(false);
}

void BulletComments::applySwitch() {
  // A setting of 0 means switched on.
  view_->setVisible(UserProfile::getDanmuSwitch() == 0 && (hasOwn_ || !script_.empty()));
}

void BulletComments::addOwn(const std::string& text) {
  hasOwn_ = true;  // or a video's first comment would be gone with the next second
  // The rows held lack the new comment, so the next look at the list has to fetch them again.
  rows_.reset();
  view_->showDanmaku();
  applySwitch();
  view_->AddNewDanmaku(text);
}

// --- The list

void BulletComments::GetDanmuArrayList(std::function<void(Dialog*)> shown) {
  // Rows already held are shown without a request. The answer below stores its rows first and then
  // calls this method again, which ends here.
  if (rows_) return shown(screens::showDanmuList(rows_, videos_.current().id, typeText(videos_.type)));
  auto firstPage = request<ptc::GetDanmuList>();
  firstPage.set_page(1);
  firstPage.set_rows(20);
  askServer(this, firstPage, [this, shown](const ptc::GetDanmuList::response& reply) {
    const auto& rows = reply.get_account_info().get_danma_data();
    if (rows.empty()) return PopToast(tr("gamevideo_video_danmu_empty_tips_win"));
    rows_ = std::make_shared<std::vector<ptc::userinfo>>(rows);
    whenShown(this, "list", [=, this] { GetDanmuArrayList(shown); });
  });
}

void BulletComments::DelDanmu(int comment) {
  if (screens::refusesPress()) return;
  auto deletion = request<ptc::DelDanmu>();
  deletion.set_danmu_id(comment);
  rows_.reset();  // without an answer it may be gone, too
  askServer(this, deletion, [](const ptc::DelDanmu::response& reply) { PopToast(reply.get_msg()); });
}
