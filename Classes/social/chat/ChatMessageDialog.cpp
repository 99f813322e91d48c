/*
 * Runs the chat: the column of partners, the open conversation, the friends to pick from, voice
 * messages and room invitations. currentPeer_ decides which page shows, and SelectTab turns the
 * pages, storing the old partner's draft and fetching the new one's. Whatever its source, an
 * outgoing message passes through send, while incoming ones arrive as events of the store and are
 * then marked as read. The focus links point at the column's current item, so linkToColumn has to
 * follow when that item may have changed.
 */
#include "social/chat/ChatMessageDialog.h"

#include "Android/Im.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Input.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol6.h"
#include "social/Players.h"
#include "social/Relations.h"
#include "social/chat/ChatInputBar.h"
#include "social/chat/ChatMessageListDialogItem.h"
#include "social/chat/ChatSender.h"
#include "social/chat/CommonLanguageDialog.h"
#include "social/chat/ConversationColumn.h"
#include "social/chat/MessageRows.h"
#include "social/chat/RoomInvitations.h"
#include "social/chat/VoiceMessages.h"
#include "social/friends/FriendTabs.h"
#include "social/profile/MoreDialog.h"
#include "ui/Build.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"
#include "ui/focus/PressRules.h"

bool ChatMessageDialog::init() {
  if (!Dialog::init()) return false;
  // Still a success, but nothing is built. onEnter recognises this by the missing column, and
  // closes the dialog.
  if (NotSuportChat()) return true;
  build();
  giveWayToScreens();
  listenToStore();
  listenToMenu();

  // Emptied first, because SelectTab turns no page for a partner who is already the current one.
  // With the requested partner left in place, the conversation would stay hidden.
  const ptc::userinfo requestedPeer = std::exchange(currentPeer_, {});
  std::vector<ptc::userinfo> partners = ChatLists::partners();
  if (requestedPeer.get_id() > 0) {
    // Taken out before being put in front, so that a partner who is already listed doesn't appear
    // twice.
    std::erase_if(partners, [&](const ptc::userinfo& user) { return user.get_id() == requestedPeer.get_id(); });
    partners.insert(partners.begin(), requestedPeer);
  }
  conversationColumn_->UpdateConverstationListView(std::move(partners));
  // Read back from the column, since `partners` has been moved from.
  const std::vector<ptc::userinfo>& listed = conversationColumn_->getPartners();
  askForStates(accountsOf(listed));
  SelectTab(listed.empty() ? ptc::userinfo() : listed.front(), !listed.empty());
  // Here SelectTab had nothing to do: the empty partner equals the current one, and the friends
  // are visible from the start. Only the focus is missing.
  if (listed.empty()) FocusManager::ChangeFocus(conversationColumn_->getCurrentItem());

  requestCommonSentence();
  NorvaAnalytics(161);
  return true;
}

void ChatMessageDialog::build() {
  Layout* rootContent = addFrame(this, {1483, 934});
  const auto choose = [this](const ptc::userinfo& partner, bool entered) { SelectTab(partner, entered); };
  conversationColumn_ = add(rootContent, ConversationColumn::create(choose), {24, 24});
  initFriendLayout(rootContent);

  conversation_ = addLayout(rootContent, {0, 0, anchor::bottomLeft, rootContent->getContentSize()});
  conversation_->setVisible(false);
  addLine(conversation_, {143, 836, anchor::bottomLeft, {1318, 2}});
  titleText_ = addText(conversation_, "", 32, {178, 874, anchor::left})->setOneLine(950);
  stateText_ = addText(conversation_, "", 32, {1428, 874, anchor::right}, colors::grey);
  messageList_ = add(conversation_, MessageRows::create([this](int account) { avatarClicked(account); }),
                     {145, 150, anchor::bottomLeft, {ChatMessageListDialogItem::width, 686}});
  const auto sendText = [this](const std::string& text) { SendTextMessage(text); };
  inputBar_ = add(conversation_, ChatInputBar::create(sendText, [this] { showMore(); }), {143, 24});

  const auto sendVoice = [this](const ptc::ChatMessageEntity& message) { send(message); };
  // Has to follow the input bar, whose hold button it takes.
  voice_ = add(rootContent, VoiceMessages::create(inputBar_->getHoldButton(), sendVoice), {741.5, 467});
  // SelectTab stores a draft only when the partner changes, so the text of the conversation that
  // is open at the end is stored here.
  setOnDismissListener([this](Dialog*) {
    voice_->sendWhatIsUploaded();
    ChatLists::keepDraft(getPartner(), inputBar_->getText());
    return true;
  });
  room_ = add(this, OwnRoom::create(inviteTemplate_), {});
  addChild(InvitationTaker::create([this] { dismiss(); }));

  onFocusMoved(this, [this](Widget* gained) { ChangeConverstationBk(gained); });
}

/// One that comes up was asked for, by a web page or a notice; one that shows again because another has closed wasn't.
void ChatMessageDialog::giveWayToScreens() {
  const auto screensBelow = [] {
    // These addresses serve only for comparison. A screen may be gone by the next event, so
    // nothing may be read through them.
    std::vector<const Node*> below;
    for (const auto& screen : Director::getInstance().getSceneStack()) below.push_back(screen.get());
    return below;
  };
  on(this, events::GLOBAL_SCENE_ONENTER, [this, screensBelow, below = screensBelow()]() mutable {
    const auto before = std::exchange(below, screensBelow());
    // From A, B to A the stack is shorter and its top was there before, so the chat stays. From A,
    // B to A, B, C, or to A, C, it closes; so it does when a shorter stack ends in a screen that
    // is new.
    const bool hasAnotherClosed = below.size() < before.size() && std::ranges::count(before, below.back());
    if (!hasAnotherClosed) dismiss();
  });
}

void ChatMessageDialog::initFriendLayout(Node* rootContent) {
  const auto pick = [this](const ptc::userinfo& user) { AddFriendToChat(user); };
  pickerPanel_ = add(rootContent, FriendTabs::create(this, 799, pick), {173, 24});
  pickerPanel_->setLeftNeighbour(conversationColumn_->getCurrentItem());
}

/// The part that has the focus is lit.
void ChatMessageDialog::ChangeConverstationBk(const Widget* focused) {
  // A null focus passes this check and puts out both lights.
  if (focused && !ContainChild(this, focused)) return;  // a list below is read anew
  const bool inColumn = focused && ContainChild(conversationColumn_, focused);
  inputBar_->setLit(focused && ContainChild(inputBar_, focused));
  conversationColumn_->setLit(inColumn);
  emit(events::update_foucse_bk, inColumn);
}

void ChatMessageDialog::onEnter() {
  Dialog::onEnter();
  // Only build sets the column, so it tells whether init got that far.
  if (conversationColumn_) return;
  PopToast(tr("chat_function_disenable_tips"));
  // Left to the main thread's queue, as the dialog is still entering at this point. The RefPtr
  // keeps it alive until then.
  postToMainThread([self = RefPtr<Dialog>(this)] { self->dismiss(); });
}

void ChatMessageDialog::onExit() {
  Dialog::onExit();
  ImGetConverstation();
}

// --- Pages

void ChatMessageDialog::SelectTab(const ptc::userinfo& partner, bool entered) {
  // Neither page nor focus changes while a voice message is in the making: send addresses whoever
  // is open, so a change now could give it to another partner.
  if (voice_->isBusy()) return;
  const bool isConversation = partner.get_id() > 0;
  // Choosing the open partner again skips all this and at most moves the focus, so the text being
  // typed isn't replaced by the stored draft.
  if (partner.get_id() != getPartner()) {
    stopVoiceMessages();
    // Before currentPeer_ changes, as getPartner() reads it. Going from 5 to 7, the field's text
    // is stored for 5, and only then is the draft to 7 put in its place.
    ChatLists::keepDraft(getPartner(), inputBar_->getText());
    currentPeer_ = partner;
    pickerPanel_->setVisible(!isConversation);
    conversation_->setVisible(isConversation);
    if (isConversation) {
      inputBar_->reset(getPartner() == assistantAccount, ChatLists::draftTo(getPartner()));
      messageList_->UpdateChatListView(getPartner());
      showHeader();
      markRead();
    }
    conversationColumn_->setCurrent(getPartner());
    // After setCurrent, which decides the item that the links lead to, and after the input bar's
    // reset, which links its row anew.
    linkToColumn();
  }
  if (entered && isConversation) inputBar_->takeFocus();
  if (entered && !isConversation) pickerPanel_->takeFocus();
}

void ChatMessageDialog::linkToColumn() {
  messageList_->setLeftNeighbour(conversationColumn_->getCurrentItem());
  inputBar_->setLeftNeighbour(conversationColumn_->getCurrentItem());
}

void ChatMessageDialog::showHeader() {
  // The store's events call this while the friends show, too, when there is no partner to name.
  if (getPartner() < 1) return;
  // Kept, not just shown: the "more" menu, the player card and the room's offer use this record as
  // well.
  currentPeer_ = bestRecordOf(currentPeer_);
  titleText_->setString(sf(tr("chat_message_dialog_chat_master_lab"), nameWithRemark(currentPeer_)));
  stateText_->setString(stateTextOf(getPartner()));
}

void ChatMessageDialog::markRead() {
  ChatLists::markRead(getPartner());
  ImSetReadConverstation(std::to_string(getPartner()));
}

void ChatMessageDialog::AddFriendToChat(const ptc::userinfo& user) {
  // Listed before being selected, because SelectTab makes the partner's item in the column the
  // current one.
  conversationColumn_->putFirst(user);
  SelectTab(user, true);
}

void ChatMessageDialog::drop(int account) {
  std::vector<ptc::userinfo> partners = conversationColumn_->getPartners();
  std::erase_if(partners, [=](const ptc::userinfo& user) { return user.get_id() == account; });
  conversationColumn_->UpdateConverstationListView(std::move(partners));
  // Needed even if another conversation is open, for the column has been filled anew.
  linkToColumn();
  if (account != getPartner()) return;
  // Not entered, so the focus stays out of the friends and goes to the column, as it does when the
  // chat opens without partners.
  SelectTab({}, false);
  FocusManager::ChangeFocus(conversationColumn_->getCurrentItem());
}

// --- Messages

void ChatMessageDialog::listenToStore() {
  on(this, events::update_chat_converstation_list, [this] {
    // The column is replaced as a whole. A partner just picked among the friends would lose their
    // row here if they weren't added again.
    std::vector<ptc::userinfo> partners = ChatLists::partners();
    // The store has none before the first message.
    if (getPartner() > 0 && !ChatLists::findConversation(getPartner())) partners.insert(partners.begin(), currentPeer_);
    conversationColumn_->UpdateConverstationListView(std::move(partners));
    linkToColumn();
  });
  on(this, events::update_chat_message_list, [this] { takeNewMessages(); });
  on(this, events::chat_history_arrived, [this](int partner) {
    // A late answer for a partner who is no longer open can be dropped, since SelectTab reads the
    // list again when they are chosen.
    if (partner != getPartner()) return;
    messageList_->UpdateChatListView(partner);
    // Only then: the answer may be another history.
    if (ChatLists::findConversation(partner)->get_unreadnum() > 0) markRead();
  });
  on(this, events::update_friend_online_status, [this] { showHeader(); });
  on(this, events::update_chat_avatar_action, [this] { showHeader(); });
  // The account is remembered from when the chat was opened. The event may come without a change
  // of account, and then the chat stays.
  on(this, events::MyUser_EventCuscomName, [this, user = MyUser::getAccountID()] {
    if (user == MyUser::getAccountID()) return;
    // Before dismissing, whose listener stores the field's text as a draft; otherwise one user's
    // unsent text would be stored after the change to another.
    inputBar_->clearText();
    dismiss();
  });
}

void ChatMessageDialog::takeNewMessages() {
  const std::vector<ptc::ChatMessageEntity> batch = ChatLists::takeFresh(getPartner());
  // The event doesn't say whose messages came. Without new ones from the open partner, nothing is
  // marked as read.
  if (batch.empty()) return;
  if (batch.size() > MessageRows::shownAtFirst)
    messageList_->UpdateChatListView(getPartner());  // a row for each would stall the frame
  else
    for (const ptc::ChatMessageEntity& message : batch) messageList_->appendReceived(message);
  markRead();
}

void ChatMessageDialog::SendTextMessage(const std::string& text) {
  if (isBlank(text)) return PopToast(tr("chat_msg_empty_tips"));
  send(textMessage(text));
}

void ChatMessageDialog::SendInvite() {
  send(room_->invitation());
}

void ChatMessageDialog::send(const ptc::ChatMessageEntity& message) {
  // The callback holds its own copy of the message, because the caller's may be a temporary, as in
  // SendTextMessage.
  ifMayWriteTo(this, getPartner(), [=, this] {
    messageList_->appendSent(sendMessage(getPartner(), message));
    conversationColumn_->putFirst(currentPeer_);
    linkToColumn();
    // A voice message or an invitation leaves a half-typed text in the field.
    if (message.get_type() == "Text") inputBar_->clearText();
  });
}

// --- The menu

void ChatMessageDialog::showMore() {
  std::vector<std::string> entries = moreEntriesOf(relationOf(getPartner()), RelationPlace::chat);
  // The invitation goes above the relation's entries, and needs both a running game and a room to
  // invite to.
  if (Global::getGameState() == Global::GAME_PLAYING && room_->exists())
    entries.insert(entries.begin(), "chat_room_master_invite_item_str");
  MoreDialog::create(this, entries, getPartner(), currentPeer_.get_nickname())->show();
}

void ChatMessageDialog::listenToMenu() {
  // No fixed account is given, since the partner changes while this dialog stays open.
  hearRelationEvents(this, -1, RelationPlace::chat);
  on(this, events::CHAT_RELATION_UPDATE_SUCCESS, [this](const RelationChange& change) {
    // Goes by the account in the answer, not by the open partner: the user may have turned to
    // another conversation since asking.
    if (change.action == RelationChangeAction::block) drop(change.account);
  });
  on(this, events::DIALOG_CLICK_ACTION, [this] { dismiss(); });
  on(this, events::USER_PROFILE_SEND_MSG_ON_CHATTING, [this](const std::string& text) { SendTextMessage(text); });
  on(this, events::OPEN_SEND_COMMON_SENTENCE, [this] { showPhrases(); });
  on(this, events::COMMON_LANGUAGE_SEND_MSG, [this](const std::string& phrase) {
    NorvaAnalytics(171);
    SendTextMessage(phrase);
  });
  on(this, events::USER_PROFILE_PUSH_NEW, [this] { openProfile(getPartner()); });
  on(this, events::USER_PROFILE_INFO_IN_GAME, [this](Event& event) {
    event.stop();
    screens::showPlayerCard(currentPeer_);
    dismiss();
  });
  on(this, events::USER_PROFILE_CLOSE, [this] {
    if (screens::refusesPress()) return;
    NorvaAnalytics(172);
    ImDelConverstation(std::to_string(getPartner()));
    ChatLists::removeConversation(getPartner());
    // Last, because it may turn to the friends, and then getPartner() no longer gives the account
    // that the calls above need.
    drop(getPartner());
  });
  on(this, events::INVITE_FRIEND_TO_ROOM_GAME_ACTION, [this] {
    room_->offer(currentPeer_, [this](Dialog* question) {
      question->dismiss();
      SendInvite();
    });
  });
}

void ChatMessageDialog::showPhrases() {
  // Reads the phrases when it runs, so in the callback below it shows those that setPhrases has
  // just stored.
  const auto show = [this] { CommonLanguageDialog::create(ChatLists::_commonSentence)->ownedBy(this)->show(); };
  if (!ChatLists::_commonSentence.empty()) return show();
  // They may not have come with the chat.
  askServer(this, ptc::GetCommonSentence(), [show](const ptc::GetCommonSentence::response& reply) {
    ChatLists::setPhrases(reply.get_content());
    show();
    noteUnaskedOffer();  // one press sends
  });
}

void ChatMessageDialog::requestCommonSentence() {
  if (!ChatLists::_commonSentence.empty()) return;
  // A failure stays silent here: the list remains empty, and showPhrases asks again when the user
  // wants it.
  ptc::send(lifetime(), ptc::GetCommonSentence(),
            [](int, const std::string&, const ptc::GetCommonSentence::response* reply) {
              if (reply && reply->get_ret() == 0) ChatLists::setPhrases(reply->get_content());
            });
}

void ChatMessageDialog::openProfile(int account) {
  screens::openProfile(account);
  dismiss();
}

void ChatMessageDialog::avatarClicked(int account) {
  if (account == assistantAccount) return;
  // Any other state asks first, as opening the profile leaves the chat and what runs beneath it.
  if (Global::getGameState() == Global::GAME_NONE) return openProfile(account);
  askUser(aboveAll(this), tr("chat_dialog_gameing_to_userprofile_tips"),
          {{tr("common_cancel")}, {tr("common_sure"), [this, account] { openProfile(account); }}});
}
