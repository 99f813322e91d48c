/*
 * Offers to watch, share, rename or delete one of the user's own battle videos. Renaming and
 * deleting both end in process(), which sends the request, changes the caller's vector in place
 * and then emits the reload event so that the grid catches up. The dialog closes after any choice,
 * so later steps are tied to the owner, not to the dialog.
 */
#include "video/own/ProcessBattleVideoDialog.h"

#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/entries/Social.h"
#include "core/entries/Video.h"
#include "core/events/Video.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol6.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/focus/FocusManager.h"

namespace {

/// Renames the video, or without a name deletes it.
void process(Node* owner, BattleVideos* videos, int index, const std::optional<std::string>& name) {
  if (screens::refusesPress()) return;
  ptc::ProcessSavedBattleVideo request;
  request.set_type(name ? "u" : "d");
  request.set_fight_id(videos->at(index).get_fight_id());
  if (name) request.set_name(UrlEncode2(*name));
  // The lambdas copy the name and the index but only the pointer to the vector, which must
  // therefore still exist when the answer comes.
  const auto done = [=](const ptc::ProcessSavedBattleVideo::response& reply) {
    if (name)
      videos->at(index).set_video_name(*name);
    else
      videos->erase(videos->begin() + index);
    // Emitted after the vector has changed, because the grid rebuilds its rows from it on this
    // event.
    emit(events::MY_ARENA_VIDEO_RELOAD);
    PopToast(reply.get_msg());
  };
  askServer(owner, request, done, [=](const ServerFailure& failure) {
    // Or whoever tries again deletes the next one.
    if (!name && failure.code != 0) tellUser(aboveAll(owner), tr("spending_answer_lost"));
    videos->clear();  // it may be gone, or have the name without an answer: the list is read anew
    emit(events::MY_ARENA_VIDEO_RELOAD);
  });
}

}  // namespace

// The lambda copies the whole vector, so the videos are still there if it runs after the caller's
// list has changed.
void playOwnBattle(const BattleVideos& videos, int index) {
  CheckVRQuitMessageDialog([=] { screens::playArenaVideos(videos, index, videos[index].get_game_name(), VE_ACCOUNT); });
}

bool UpdateVideoNameDialog::init() {
  if (!Dialog::init()) return false;
  build({.title = tr("my_arena_video_update_name_title"), .tips = "", .name = name_});
  addAction(tr("common_cancel"), 247, [this] { dismiss(); });
  addSubmit(tr("common_submit"), 607, [this](const std::string& name) {
    // The name is handed over before dismiss(), while the dialog that holds the callback surely
    // exists.
    onName_(name);
    dismiss();
  });
  return true;
}

bool ProcessBattleVideoDialog::init() {
  if (!Dialog::init()) return false;
  ownedBy(owner_);
  Layout* panel = addFrame(this, {1154, 792}, tr("userinfo_modifyuserinfo_dialog_title"), 690);
  addNineSlice(panel, "rechargeitem_bk.png", {72, 645, anchor::topLeft, {1017, 410}});
  const std::pair<std::string, std::function<void()>> choices[] = {
      {tr("my_arena_video_see"), [this] { playOwnBattle(*videos_, index_); }},
      {tr("my_arena_video_share"), [this] { share(); }},
      {tr("my_arena_video_update_name"), [this] { rename(); }},
      {tr("my_arena_video_delete"), [this] { erase(); }}};
  // The rows lie 102 apart, with their tops at 645, 543, 441 and 339: together 408 of the
  // background's 410.
  for (int index = 0; index < std::ssize(choices); ++index) {
    auto* row = add(panel, ProcessBattleVideoDialogItem::create(choices[index].first, {1017, 102}),
                    {72, 645.f - 102 * index, anchor::topLeft});
    // `act` is a copy because choices ends with init(). It runs before dismiss(), as it still
    // reads this dialog's members.
    row->addClickEventListener([this, act = choices[index].second](Widget*) {
      act();
      dismiss();
    });
    if (index == 0) FocusManager::ChangeFocus(row);
  }
  return true;
}

void ProcessBattleVideoDialog::share() const {
  const auto& video = videos_->at(index_);
  // Sharing goes by the fight video id, whereas process() names the battle by its fight id.
  screens::showShareVideo(video.get_fight_video_id(), video.get_video_name(), video.get_game_name(),
                          video.get_short_pic(), video.get_share_url());
}

void ProcessBattleVideoDialog::rename() const {
  // The name dialog outlives this one, so the callback binds owner, vector and index instead of
  // `this`. The name it passes fills the last parameter of process().
  UpdateVideoNameDialog::create(videos_->at(index_).get_video_name(), std::bind_front(process, owner_, videos_, index_))
      ->ownedBy(owner_)
      ->show();
}

void ProcessBattleVideoDialog::erase() const {
  // The bound nullopt takes the place of a name and makes process() delete.
  askUser(
      aboveAll(owner_), tr("my_arena_video_delete_tip"),
      {{tr("common_cancel")}, {tr("common_sure"), std::bind_front(process, owner_, videos_, index_, std::nullopt)}});
}
