#include "input/keyboard/SoftPad.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/controls/Char5Pad.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"

namespace {

constexpr char turbo[] = "turbo";
constexpr size_t defaultKey = 7;
constexpr float keySide = 120, pitch = 126, first = 96;

class SoftPadKey : public Button {
 public:
  static SoftPadKey* create() { return make<SoftPadKey>(); }
  void setTexts(const std::string& title, const std::string& subtitle) {
    title_ = addText(this, title, 36, {keySide / 2, keySide * (subtitle.empty() ? 0.5f : 0.75f)});
    subtitle_ = addText(this, subtitle, 36, {keySide / 2, keySide * 0.25f});
    subtitle_->setScale(std::min(1.f, (keySide - 12) / std::max(subtitle_->getContentSize().width, 1.f)));
    onPressStateChangedToNormal();
  }
  std::function<void()> onLookChanged;

 private:
  void onPressStateChangedToNormal() override {
    Button::onPressStateChangedToNormal();
    paint({136, 142, 152}, {167, 174, 185});
  }
  void onPressStateChangedToPressed() override {
    Button::onPressStateChangedToPressed();
    paint(Color::white, Color::white);
  }
  void paint(Color title, Color subtitle) {
    if (!title_) return;
    title_->setTextColor(title);
    subtitle_->setTextColor(subtitle);
    if (onLookChanged) onLookChanged();
  }

  Text *title_ = nullptr, *subtitle_ = nullptr;
};

bool hasOnlyCentre(const std::array<char, 5>& characters) {
  return std::count(characters.begin() + 1, characters.end(), 0) == 4;
}

}  // namespace

SoftPad::SoftPad() = default;
SoftPad::~SoftPad() = default;

bool SoftPad::init() {
  if (!Layout::init()) return false;
  setContentSize(2 * first + 2 * pitch, 2 * first + 3 * pitch);
  frame_ = addPicture(this, "softpad_key_frame.png", {0, 0, {}, {}, 1});
  for (const char* name : {"space", "0", "backspace", "7", "8", "9", "4", "5", "6", "1", "2", "3"}) addKey(name);
  showFrame();

  const std::string pressed = "char5pad_key_updownleftright_press.png";
  const Char5Pad::KeyPictures centre{"char5pad_key_center_normal.png", "char5pad_key_center_press.png"};
  const Char5Pad::KeyPictures upright{"char5pad_key_updown_normal.png", pressed};
  const Char5Pad::KeyPictures across{"char5pad_key_leftright_normal.png", pressed};
  cross_ = Char5Pad::create();
  cross_->loadTextures("char5pad_bg.png", "", "", {centre, upright, upright, across, across});
  // The cross lets no key through to the screen; a child of it hears them first.
  onKey(add(cross_.get(), Node::create(), {}), keys::back, [this] { CloseChar5Pad(); });
  return true;
}

void SoftPad::addKey(const std::string& name) {
  const auto text = [&](const char* part) { return tr("softpad_" + name + "_" + part); };
  Characters characters{backspace};
  if (name != "backspace")
    characters = {text("center")[0], text("up")[0], text("down")[0], text("left")[0], text("right")[0]};

  const size_t column = keys_.size() % 3, row = keys_.size() / 3;
  auto* key = addButton<SoftPadKey>(this, {"softpad_key_normal.png", "softpad_key_press.png", ""}, "",
                                    {first + pitch * column, first + pitch * row, {}, {keySide, keySide}});
  key->setTexts(text("title"), text("subtitle"));
  key->onLookChanged = [this] { showFrame(); };
  key->addTouchEventListener([=, this](Widget*, TouchPhase phase) { touched(key, characters, phase); });
  onFocusedKey(key, keys::enter, [=, this] { showChar5Pad(characters, key->getWorldBoundingBox().center(), false); });
  keys_.push_back(key);
}

void SoftPad::onEnter() {
  Layout::onEnter();
  focusUnlessTaken(keys_[defaultKey]);
  defaultItemIsHeight_ = keys_[defaultKey]->isHighlighted();
}

void SoftPad::onExit() {
  unschedule(turbo);
  CloseChar5Pad();
  Layout::onExit();
}

void SoftPad::showFrame() {
  const auto lit = std::ranges::find_if(keys_, &Widget::isHighlighted);
  frame_->setVisible(lit != keys_.end());
  if (lit != keys_.end()) frame_->setPosition((*lit)->getPosition());
}

void SoftPad::setKeyEventType(const EventOf<char>& event) {
  event_ = event;
  cross_->setDpadEventType(event);
}

void SoftPad::type(char character) const {
  if (event_ && character) emit(*event_, character);
}

void SoftPad::touched(Widget* key, const Characters& characters, TouchPhase phase) {
  if (phase == TouchPhase::began) {
    FocusManager::ChangeFocus(key);
    key->setHighlighted(true);
    if (hasOnlyCentre(characters))
      schedule(
          turbo, [=, this](float) { type(characters[0]); }, 0.1f, forever, 0.8f);
    return showChar5Pad(characters, key->getTouchBeganPosition(), true);
  }
  if (phase != TouchPhase::moved) {
    key->setHighlighted(false);
    unschedule(turbo);
  }
  if (isChar5PadVisible()) cross_->handleTouch(phase, key->getTouchMovePosition());
}

void SoftPad::showChar5Pad(const Characters& characters, Point point, bool byTouch) {
  Node* scene = Director::getInstance().getRunningScene();
  if (!scene || isChar5PadVisible()) return;
  if (hasOnlyCentre(characters)) return type(characters[0]);
  cross_->setKeys(characters);
  scene->addChild(cross_.get(), 9);
  cross_->setPosition(point);
  cross_->resetBright(byTouch ? 0 : -1);
}

bool SoftPad::isChar5PadVisible() const {
  return cross_->getParent();
}

void SoftPad::CloseChar5Pad() {
  cross_->removeFromParent();
}
