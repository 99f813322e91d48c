#pragma once

#include "core/entries/Social.h"
#include "ui/dialog/Dialog.h"

/// Five other apps to share to, and a QR code for those at a TV.
class SharePanel : public Dialog {
 public:
  struct Target;
  bool init() override;

 protected:
  SharePanel(Node* parent, screens::Shared content);
  virtual void shareTo(const Target& target) = 0;
  virtual void showCode() = 0;

  screens::Shared content_;
  Layout* panel_ = nullptr;
};

/// A game, a picture, a page or an invitation.
class ShareDialog : public SharePanel {
 public:
  ShareDialog(Node* parent, screens::Shared content) : SharePanel(parent, std::move(content)) {}
  void SetTitle(const std::string& title);
  void SetInviteCode(const std::string& code);

 private:
  void shareTo(const Target& target) override;
  void showCode() override;
  std::string linkFor(const std::string& type) const;

  std::string inviteCode_;
};

/// Tells the service of each share for as long as it shows.
class ShareVideoDialog : public SharePanel {
 public:
  explicit ShareVideoDialog(screens::Shared content) : SharePanel(nullptr, std::move(content)) {}
  bool init() override;
  void setVideoId(int video) { video_ = video; }

 private:
  void shareTo(const Target& target) override;
  void showCode() override;
  std::string linkFor(const std::string& type) const;
  void StatisticsShareVidoe() const;

  int video_ = -1;
};
