/*
 * Offers a user without a gamepad a row of cards: the shop, unless it is hidden, the phone helper,
 * and starting the game anyway. Each card is one tile that is clicked as a whole; while it is
 * pressed, its frame, title and content change together. The first two open something and leave
 * the dialog standing, while the last closes it and calls the function the dialog was created
 * with.
 */
#include "catalog/detail/GameDetailNoGamePadDialog.h"

#include "Android/Apps.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Input.h"
#include "core/text/NorvaLanguage.h"
#include "input/phone/HelperDialogs.h"
#include "ui/Build.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/picture/AnyImageView.h"
#include "ui/picture/QrCode.h"

namespace {

constexpr Size cardSize{543, 710};
// Not half of 543 but of 530, the width of the pressed frame: that reaches from 0 to 530 and
// leaves 13 points before the next card.
constexpr float middle = 265;

// The build setting wins; the fixed address serves builds that leave it empty.
std::string shopPage() {
  const std::string page = Global::getBuildSetting("ShopURL");
  return page.empty() ? "https://norva.example/shop" : page;
}

// The content is added after init(), by either explain() or offerStart(). Both may leave a
// contentLook_ that follows the look of the card.
class GameDetailNoGamePadTipsItem : public Tile {
 public:
  explicit GameDetailNoGamePadTipsItem(std::string title) : title_(std::move(title)) {}

  bool init() override {
    if (!Tile::init()) return false;
    setContentSize(cardSize);
    Node* plain = addNineSlice(this, "advset_item_bk.png", {middle, 355, anchor::center, {460, 640}});
    // Larger by 35 on each side than the plain one and with the same centre, so the card seems to
    // grow when pressed.
    Node* framed = addNineSlice(this, "adv_set_item_bk.png", {middle, 355, anchor::center, {530, 710}});
    ImageView* bar = addPicture(this, "gamedetail_title_bk_select.png", {22, 525, anchor::bottomLeft});
    Text* title = addText(this, title_, 30, {212, 562, anchor::bottom, {380, 76}});
    setLook([=, this](bool pressed) {
      const float shift = pressed ? -5 : 0;
      plain->setVisible(!pressed);
      framed->setVisible(pressed);
      bar->loadTexture(pressed ? "gamedetail_title_bk_normal.png" : "gamedetail_title_bk_select.png");
      bar->setPositionX(22 + shift);
      title->setPositionX(212 + shift);
      title->setTextColor(pressed ? Color{32, 171, 54, 255} : Color::white);
      // Read at each change instead of being captured, because it is set only after init(). It
      // stays empty for a card whose content looks the same either way.
      if (contentLook_) contentLook_(pressed);
    });
    return true;
  }

  /// With a QR code of the link. A cover lies over it until the card is pressed.
  void explain(const std::string& text, const std::string& link, const char* standIn, const char* cover = nullptr) {
    constexpr Place place{middle, 177, anchor::bottom, {300, 300}};
    addText(this, text, 26, {middle, 69, anchor::bottom, {440, 80}}, colors::grey);
    ImageView* code = addPicture(this, standIn, place);
    showQrCode(code, link, 3);
    if (!cover) return;
    // Added after the code and at the same place, so it covers it exactly.
    contentLook_ = [code, picture = addPicture(this, cover, place)](bool pressed) {
      code->setVisible(pressed);
      picture->setVisible(!pressed);
    };
    // The card got its look before this function existed. Without this call the code and its cover
    // would both be visible until the first press.
    contentLook_(false);
  }

  void offerStart(const std::string& picture) {
    add(this, AnyImageView::create(), {middle, 226, anchor::bottom, {404, 226}})->setImageURL(picture);
    // Its click is passed on to the card, so touching the button or pressing the card does the
    // same.
    Button* start = addButton(this, {"button_normal.png", "button_select.png", "", 32}, tr("nls_start_game"),
                              {middle, 54, anchor::bottom}, [this] { click(); });
    // The focus belongs to the card as a whole; the button only shows it, through its highlight.
    start->setFocusEnabled(false);
    contentLook_ = [start](bool pressed) { start->setHighlighted(pressed); };
  }

 private:
  const std::string title_;
  Look contentLook_;
};

}  // namespace

bool GameDetailNoGamePadDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  setDismissOnTouchOutside(false);
  Layout* content = addLayout(nullptr, {0, 0, {}, Director::designSize});
  setContentNode(content);
  addPicture(content, "image/homepage_background.jpg", {0, 0, anchor::bottomLeft, Director::designSize});
  addHintBar(content, {BUTTON_A, BUTTON_B});
  RichText* heading = add(content, RichText::create(), {960, 936, anchor::bottom});
  heading->append(RichText::picture("image/recharge_phonecard_tipsicon.png"));
  heading->append(RichText::text(" " + tr("gamedetail_nogamepad_tips1"), 40, Color::white, true));
  addText(content, tr("gamedetail_nogamepad_tips2"), 30, {960, 879, anchor::bottom}, colors::grey);
  addCards(content);
  return true;
}

void GameDetailNoGamePadDialog::addCards(Node* content) {
  // The row has three cards with the shop and two without it.
  const bool withShop = !HideTaoBaoCode();
  // Centres the row: three cards start at 966 - 814.5 = 151.5, two at 966 - 543 = 423. The 966
  // makes up for the content lying 6.5 points left of each card's centre, so the row looks centred
  // below the heading at 960.
  float x = 966 - cardSize.width * (withShop ? 3 : 2) / 2;
  // Each call moves x on by one card, so the order of the calls is the order from left to right.
  const auto addCard = [&](const std::string& title, OnClick onClick) {
    auto* card = add(content, make<GameDetailNoGamePadTipsItem>(title), {x, 144, anchor::bottomLeft});
    card->addClickEventListener(onClick);
    x += cardSize.width;
    return card;
  };
  if (withShop)
    addCard(tr("gamdedetail_nogamepad_item_title1"), [] { OpenNorvaTaobao(); })
        ->explain(tr("gamedetail_nogamepad_desc_1"), shopPage(), "image/norva_taobao_qrcode.png",
                  "image/gamedetail_nogamepad_1_normal.png");
  addCard(tr("gamdedetail_nogamepad_item_title2"), [] {
    screens::openPhoneHelper();
  })->explain(tr("gamedetail_nogamepad_desc_2"), helperDownloadPage(), "image/tvhelper_qrcode_icon.png");
  auto* start = addCard(tr("gamdedetail_nogamepad_item_title3"), [this] { startAnyway(); });
  start->offerStart(picture_);
  // The start card has the focus from the beginning, so one press of the confirming button is
  // enough to go on.
  FocusManager::ChangeFocus(start);
}

void GameDetailNoGamePadDialog::startAnyway() {
  // Copied first, because dismiss() may release the dialog and start_ with it. Without a function
  // to call, the dialog stays open.
  const auto start = start_;
  if (!start) return;
  dismiss();
  start();
}
