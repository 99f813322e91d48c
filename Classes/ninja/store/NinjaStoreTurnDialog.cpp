/*
 * Shows the prizes of a draw on a scroll that unrolls from the middle. init() calls open(), which
 * a derived class can replace: the plain dialog unrolls at once, the sealed one first plays its
 * animation and unrolls when the light is brightest. unroll() builds the whole paper with cards
 * and buttons inside a clipping window of no width, then widens the window while two rods move
 * apart. The buttons call the owner's callbacks if there are any; without one, "again" asks for
 * the next draw by an event.
 */
#include "ninja/store/NinjaStoreTurnDialog.h"

#include "core/events/Launch.h"
#include "ninja/store/PictureButtons.h"
#include "ninja/store/PrizeCards.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"

namespace {

constexpr Size contentSize{1200, 740};
constexpr Point middle{600, 370};

/// Changes the target's size while a child stays in its middle.
class NinjaStoreSizeBy : public Action {
 public:
  static NinjaStoreSizeBy* create(float duration, Size change, Node* centred) {
    return make<NinjaStoreSizeBy>(duration, change, centred);
  }
  NinjaStoreSizeBy(float duration, Size change, Node* centred) : Action(duration), change_(change), centred_(centred) {}

  void startWithTarget(Node* target) override {
    Action::startWithTarget(target);
    // Read when the action starts, since update() counts every step from this size and not from
    // the previous one.
    start_ = target->getContentSize();
  }
  void update(float t) override {
    // t runs from 0 to 1: from a width of 0 with a change of 1000, t = 0.5 gives 500 and puts the
    // child at x = 250, the window's new middle.
    const Size size{start_.width + change_.width * t, start_.height + change_.height * t};
    target_->setContentSize(size);
    centred_->setPosition(size.width / 2, size.height / 2);
  }

 private:
  Size change_, start_;
  // Keeps the child alive for as long as the action may move it.
  RefPtr<Node> centred_;
};

/// A picture that shows through a growing disc.
ImageView* addOpeningPicture(Node* parent, const std::string& name, Point at, float seconds, float scale) {
  Sprite* disc = Sprite::create("round_clip_mask.png");
  disc->runAction(action::scaleTo(seconds, scale));
  ClippingNode* window = add(parent, ClippingNode::create(disc), {at.x, at.y, anchor::center});
  // Shows the picture only where the disc is more than half opaque, so the clear corners of the
  // disc's image hide it.
  window->setAlphaThreshold(0.5f);
  return addPicture(window, name, {0, 0});
}

}  // namespace

bool NinjaStoreTurnDialog::init() {
  if (!Dialog::init()) return false;
  setBackgroundType(BACKGROUND_SHADE);
  setDismissOnControllerKey(BUTTON_B);
  setContentNode(addLayout(nullptr, {0, 0, {}, contentSize}));
  on(this, events::DIALOG_CONNECTGS_START_GAME, [this] { dismiss(); });
  // Called here and not in the constructor, where a derived class's version would not run.
  open();
  return true;
}

void NinjaStoreTurnDialog::unroll() {
  constexpr float seconds = 1;
  // Starts without any width, so the clipping hides the finished paper until the action widens the
  // window.
  Layout* window = addLayout(getContentNode(), {middle.x, middle.y, anchor::center, {0, contentSize.height}});
  window->setClippingEnabled(true);
  ImageView* paper = addPicture(window, "image/ninja_store_get_background.png", {0, middle.y});
  const float width = paper->getContentSize().width;
  addPicture(paper, "image/ninja_store_get_title.png", {width / 2, 630});
  addCards(paper);
  if (!result_.get_desc().empty()) addText(paper, result_.get_desc(), 26, {569, 215}, Color::black)->setOneLine(950);
  addButtons(paper);
  // The paper has to be centred anew at each step, or it would slide along as the window grows.
  window->runAction(NinjaStoreSizeBy::create(seconds, {width, 0}, paper));

  // The left rod is the right one mirrored by a scale of -1. Both start beside the middle, half
  // their own width away, and take as long as the window to reach the paper's edges.
  for (const float side : {-1.f, 1.f}) {
    ImageView* rod = addPicture(getContentNode(), "image/ninja_store_get_gun.png", {0, middle.y});
    rod->setPositionX(middle.x + side * rod->getContentSize().width / 2);
    rod->setScale(side, 1);
    addPicture(rod, "image/ninja_store_get_gun_shade.png", {0, 369, anchor::right});
    rod->runAction(action::moveTo(seconds, {middle.x + side * width / 2, middle.y}));
  }
}

void NinjaStoreTurnDialog::addCards(Node* paper) const {
  const std::vector<Prize>& prizes = result_.get_info();
  if (prizes.size() == 1) {
    add(paper, NinjaStorePrizeBig200Card::create(prizes[0]), {569, 412, anchor::center});
    return;
  }
  for (size_t i = 0; i < prizes.size(); ++i) {
    // Five to a row: the prize with index 7 gets column 2 and row 1, so x = 187 + 191 * 2 = 569
    // and y = 488.5 - 173 = 315.5.
    const auto column = static_cast<float>(i % 5), row = static_cast<float>(i / 5);
    add(paper, NinjaStorePrize172Card::create(prizes[i]), {187 + 191 * column, 488.5f - 173 * row, anchor::center});
  }
}

void NinjaStoreTurnDialog::addButtons(Node* paper) {
  // Both pictures are needed. showResult() empties one of them to keep the offer away, and confirm
  // then takes the middle.
  const bool offersAgain = !result_.get_normal_again().empty() && !result_.get_focus_again().empty();
  auto* confirm = add(paper, NinjaStoreTurnButton::create(result_.get_normal_confirm(), result_.get_focus_confirm()),
                      offersAgain ? Place{531, 136, anchor::right} : Place{600, 136, anchor::center});
  confirm->getButton()->setName("confirm");
  confirm->SetButtonEvent([this](Widget* button) {
    if (confirmCallback) confirmCallback(button);
    dismiss();
    noteQuestion();  // in the store below, one press pays
  });
  // The focus starts on confirm, so a press that comes too early doesn't ask for another draw.
  FocusManager::ChangeFocus(confirm->getButton());
  if (!offersAgain) return;
  noteUnaskedOffer();  // "again" comes to lie where it was pressed

  auto* again = add(paper, NinjaStoreTurnButton::create(result_.get_normal_again(), result_.get_focus_again()),
                    {607, 136, anchor::left});
  again->getButton()->setName("again");
  // Gold goes before coins when both are set. With neither above zero, the button stands without a
  // price.
  if (const int price = again_.gold > 0 ? again_.gold : again_.coin; price > 0) {
    const Text* amount = addText(paper, std::to_string(price), 26, {730, 82, anchor::right}, Color::black);
    addPicture(paper, again_.gold > 0 ? "image/norva_kcoin.png" : "image/norva_yuncoin.png",
               {amount->getBoundingBox().right() + 5, 82, anchor::left});
  }
  again->SetButtonEvent([this](Widget* button) {
    if (againCallback)
      againCallback(button);
    else
      emit(events::NINJASTORETRUN_CHOU, count_);
    dismiss();
  });
}

void NinjaStoreTurnFuwenDialog::open() {
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  seal_ = addLayout(getContentNode(), {0, 0});
  addOpeningPicture(seal_, "image/ninja_store_scroll_fengyin.png", middle, 1.03f, 30.5f);
  ImageView* core = addOpeningPicture(seal_, "image/ninja_store_scroll_center.png", {599, 353}, 0.375f, 11);
  // The picture turns about its anchor, which lies slightly off the centre of the image.
  core->setAnchorPoint(0.54495f, 0.495575f);
  core->runAction(action::sequence({action::rotateBy(0.248f, -90), action::repeatForever(action::rotateBy(2, -360))}));

  ImageView* light =
      addPicture(getContentNode(), "image/ninja_store_scroll_fengyin_light.png", {middle.x, middle.y, {}, {}, 1});
  light->setOpacity(0);
  // The scroll opens after 0.9 + 0.2 = 1.1 seconds, when the light is at its full strength and the
  // seal's disc, which takes 1.03, has finished growing. The swap thus happens under the light,
  // which then fades.
  light->runAction(action::sequence(
      {action::delay(0.9f), action::fadeIn(0.2f), action::call([this] { OpenShenzhi(); }), action::fadeOut(0.4f)}));
}

void NinjaStoreTurnFuwenDialog::OpenShenzhi() {
  seal_->setVisible(false);
  unroll();
  // open() has locked both ways out; they work again only now that the scroll with its buttons is
  // there.
  setDismissOnBackKey(true)->setDismissOnTouchOutside(true);
}
