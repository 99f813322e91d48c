#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/AllProtocols.h"

class FeedBackButton;
class TextInput;

/// The user writes to the service, with a picture if they like.
class AdviseScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;

 private:
  using Kind = ptc::GetFeedBackList::response::FeedBackList;

  void addForm();
  void GetFeedList();
  void showKinds();
  void setKind(const Kind& kind);
  void setPicture(const std::string& path);
  void UploadFeedBackPic();
  std::string uploadAddress() const;
  void takeAnswer(const std::string& token, int code, const std::string& body);

  std::vector<Kind> kinds_;
  Kind usualKind_, kind_;
  std::string picture_;
  FeedBackButton* kindButton_ = nullptr;
  TextInput* content_ = nullptr;
  TextInput* contact_ = nullptr;
  Button* addPicture_ = nullptr;
  Button* clearPicture_ = nullptr;
  ImageView* preview_ = nullptr;
};
