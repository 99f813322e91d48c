#pragma once

#include "account/widgets/AccountDialog.h"
#include "core/events/Account.h"
#include "protocol/WebProtocol3.h"

class AnyImageView;
struct Choice;

/// The avatars to choose from: a photo of the user's own, in one edition their WeChat picture, and the service's.
class UserInfoChangeHeadDialog : public AccountDialog {
 public:
  explicit UserInfoChangeHeadDialog(Node* parent);
  bool init() override;

 private:
  using Heads = std::vector<ptc::headlist::response::head>;

  void loadHeadList(const Heads& heads);
  /// In the next free place of the grid.
  AnyImageView* addCell(OnClick onClick);

  void photoClicked();
  void weChatClicked(const std::string& url);
  void stockAvatarClicked(const std::string& id);
  void offerSvip();
  /// The dialog closes before `go` runs.
  Choice leaveFor(const char* caption, std::function<void()> go);
  void chooseDefaultHead(const OfferedAvatar& avatar);
  void chooseCustomHead(const std::string& path);

  ListView* list_ = nullptr;
  Layout* grid_ = nullptr;
  int cells_ = 0;
};
