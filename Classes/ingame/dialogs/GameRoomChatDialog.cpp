/*
 * Offers chat lines to pick from, and a button that leads to free typing. The user's own phrases
 * come from the local profile and are listed at once; the game's phrases follow when the HTTP
 * cache answers. A picked or typed line goes to the room through the lobby. A picked line closes
 * the dialog only if it was sent.
 */
#include "ingame/dialogs/GameRoomChatDialog.h"

#include "core/entries/Input.h"
#include "core/entries/Social.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "net/NetHttpCache.h"
#include "protocol/Send.h"
#include "ui/focus/FocusManager.h"

namespace {

constexpr Size lineSize{1055, 75};

// fetchAhead and init both take the address from here, so that what was fetched early is found
// under the same key.
std::string phrasesUrl(const GameSceneParam& session) {
  ptc::game_room_chat request;
  request.set_game_id(session.description().gameId);
  return ptc::filled(request).getURL(ptc::Texts::Guarded);
}

std::vector<std::string> firstThree(std::vector<std::string> phrases) {
  // Without the minimum, a shorter list would be filled up with empty phrases.
  phrases.resize(std::min<size_t>(phrases.size(), 3));
  return phrases;
}

void keepInFront(const std::string& phrase) {
  std::vector<std::string> phrases = UserProfile::getGameRoomChatLocal();
  // Erasing first keeps a phrase from being listed twice. With a, b, c stored, using c gives c, a,
  // b, while a new d gives d, a, b and drops c.
  std::erase(phrases, phrase);
  phrases.insert(phrases.begin(), phrase);
  UserProfile::setGameRoomChatLocal(firstThree(phrases));
}

bool say(int room, const std::string& text) {
  return !screens::refusesPress() && sentToLobby(NLS::getInstance()->Chat(room, false, text));
}

/// A text that is too long for it runs to and fro while the line is highlighted.
class GameRoomChatListItem : public Layout {
 public:
  explicit GameRoomChatListItem(std::string displayName) : displayName_(std::move(displayName)) {}

  bool init() override {
    if (!Layout::init()) return false;
    setContentSize(lineSize);
    setTouchEnabled(true);
    setFocusEnabled(true);
    label_ = addText(this, displayName_, 36, {start.x, start.y, anchor::left})->setOneLine(0);
    return true;
  }

  void onPressStateChangedToPressed() override {
    setBackgroundColor(colors::green);
    const float beyond = label_->getContentSize().width - 1035, seconds = beyond / 80;
    if (beyond <= 0) return;
    label_->runAction(action::repeatForever(
        action::sequence({action::moveTo(seconds, {-beyond, start.y}), action::moveTo(seconds, start)})));
  }

  void onPressStateChangedToNormal() override {
    // There is no label until init has made it.
    if (!label_) return;
    clearBackgroundColor();
    label_->stopAllActions();
    label_->setPosition(start);
  }

 private:
  static constexpr Point start{20, 37.5};
  const std::string displayName_;
  Text* label_ = nullptr;
};

}  // namespace

void GameRoomChatDialog::fetchAhead(Node* owner, const GameSceneParam& session) {
  // The answer is ignored here; the request only serves to fill the cache.
  NetHttpCache::getInstance()->Get(owner->lifetime(), phrasesUrl(session), [](int, const std::string&) {});
}

bool GameRoomChatDialog::init() {
  if (!GameDialog::init()) return false;
  Layout* panel = addLargeFrame(tr("game_menu_room_chat"));
  Button* freeText = addButton(panel, {"game_hackmagic_background.png", "game_inputext_focused.png", ""}, "",
                               {573, 630, anchor::center, lineSize}, [this] { askForLine(); });
  freeText->setCapInsets({5, 5, 5, 5});
  addText(freeText, tr("game_keyboard_input_custom_content"), 36, {20, 37.5, anchor::left});
  FocusManager::ChangeFocus(freeText);

  list_ = add(panel, ListView::create(), {45, 38, anchor::bottomLeft, {lineSize.width, 550}});
  for (const std::string& phrase : firstThree(UserProfile::getGameRoomChatLocal())) addLine(phrase, true);
  NetHttpCache::getInstance()->Get(lifetime(), phrasesUrl(*session_), [this](int code, const std::string& body) {
    ptc::game_room_chat::response reply;
    // A failed or unreadable answer leaves the user's own phrases and the free text usable.
    if (code != 0 || !reply.from_json(body) || reply.get_ret() != 0) return;
    for (const auto& phrase : reply.get_data()) addLine(phrase.get_content(), false);
  });
  return true;
}

void GameRoomChatDialog::addLine(const std::string& text, bool custom) {
  // The suffix only marks the user's own phrases on the screen; the click sends and stores the
  // text without it.
  auto* line = make<GameRoomChatListItem>(custom ? text + tr("game_keyboard_input_custom_content_preffix") : text);
  line->addClickEventListener([this, text, custom](Widget*) {
    if (!say(session_->getRoomID(), text)) return;
    // Only the user's own phrases move to the front; the game's lines are never stored among them.
    if (custom) keepInFront(text);
    dismiss();
  });
  list_->pushBackItem(line);
}

void GameRoomChatDialog::askForLine() {
  // The room's number is copied, because the dialog is dismissed right away and the typed line
  // comes later.
  screens::askRoomChatLine([room = session_->getRoomID()](const std::string& line) { return say(room, line); });
  dismiss();
}
