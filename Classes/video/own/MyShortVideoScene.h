#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol5.h"
#include "video/own/ShortVideoListLayer.h"

class Dialog;
class OwnVideoView;

/// The user's recordings on the left, his published videos on the right, and between them the chosen one with what can
/// be done with it.
class MyShortVideoScene : public NorvaScene, public ScreenOfKind {
 public:
  MyShortVideoScene() : ScreenOfKind(ScreenKind::video) {}
  bool init() override;
  void onEnter() override;

 private:
  using Lists = ptc::GetMyGameShortVideoList::response::videolist;

  /// `known` may be empty.
  void getVideoList(std::function<void()> known = nullptr);
  void reloadWhenFree(std::function<void()> known = nullptr);
  void showLists();
  void clicked(const ptc::MyShortGameVideo& entry, ShortVideoListLayer* list);
  /// No list: there is no video.
  void choose(ShortVideoListLayer* list, const ptc::MyShortGameVideo& video = {});
  void showChoice();
  std::string allowanceTips() const;
  std::string membershipTips(bool isVip) const;

  void join();
  void joinIfAllowed();
  bool sellsPlace() const;
  void offerPlace();
  void edit();
  /// `done` changes the current video once the service has agreed.
  void sendName(const char* action, const std::string& name, Dialog* dialog, std::function<void()> done);
  void VideoJoinSelection(const std::string& name, Dialog* dialog);
  void ModifyVideoName(const std::string& name, Dialog* dialog);
  void DelVideoClickListener();
  void DelVideoByVideoId();

  Lists lists_;
  bool reloadWaits_ = false;                   // for a dialog to close
  std::vector<std::function<void()>> unread_;  // who waits for reloadWhenFree()
  ShortVideoListLayer *own_ = nullptr, *selection_ = nullptr;
  ShortVideoListLayer* chosenIn_ = nullptr;
  ptc::MyShortGameVideo current_;
  OwnVideoView* view_ = nullptr;
  Text *title_ = nullptr, *tips_ = nullptr;
  ImageView* titleIcon_ = nullptr;
  Button *delete_ = nullptr, *edit_ = nullptr, *join_ = nullptr, *share_ = nullptr, *games_ = nullptr;
};
