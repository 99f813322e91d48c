#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

class ChatInputBar;
class ConversationColumn;
class FriendTabs;
class MessageRows;
class OwnRoom;
class VoiceMessages;

/// The chat: the partners on the left; beside them the open conversation, or the friends to begin one with.
class ChatMessageDialog : public Dialog {
 public:
  static ChatMessageDialog* create(Node* parent = nullptr) { return create(parent, ptc::userinfo()); }
  static ChatMessageDialog* create(Node* parent, const ptc::userinfo& partner) {
    return make<ChatMessageDialog>(parent, partner, ptc::ChatMessageEntity());
  }
  /// Partners can be invited to the room that the message describes.
  static ChatMessageDialog* create(Node* parent, const ptc::ChatMessageEntity& room) {
    return make<ChatMessageDialog>(parent, ptc::userinfo(), room);
  }
  ChatMessageDialog(Node* parent, ptc::userinfo partner, ptc::ChatMessageEntity room)
      : Dialog(parent), currentPeer_(std::move(partner)), inviteTemplate_(std::move(room)) {}

  bool init() override;
  void onEnter() override;
  void onExit() override;

  void SendTextMessage(const std::string& text);
  /// To the room that the chat was opened with.
  void SendInvite();
  void AddFriendToChat(const ptc::userinfo& user);
  /// Below 1 while the friends show.
  int getPartner() const { return currentPeer_.get_id(); }

 private:
  void build();
  void initFriendLayout(Node* rootContent);
  void giveWayToScreens();
  void listenToStore();
  void listenToMenu();

  void SelectTab(const ptc::userinfo& partner, bool entered);
  void ChangeConverstationBk(const Widget* focused);
  void linkToColumn();
  void showHeader();
  void markRead();
  void takeNewMessages();
  void send(const ptc::ChatMessageEntity& message);
  void showMore();
  void showPhrases();
  void requestCommonSentence();
  /// Takes the partner out of the column, and goes to the friends if that conversation is open.
  void drop(int account);
  void openProfile(int account);
  void avatarClicked(int account);

  ptc::userinfo currentPeer_;
  const ptc::ChatMessageEntity inviteTemplate_;
  ConversationColumn* conversationColumn_ = nullptr;
  FriendTabs* pickerPanel_ = nullptr;
  Layout* conversation_ = nullptr;
  Text *titleText_ = nullptr, *stateText_ = nullptr;
  MessageRows* messageList_ = nullptr;
  ChatInputBar* inputBar_ = nullptr;
  VoiceMessages* voice_ = nullptr;
  OwnRoom* room_ = nullptr;
};
