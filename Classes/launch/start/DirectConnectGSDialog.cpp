/*
 * Edits the settings for a direct connection to a game server, all kept in UserProfile. Each
 * DirectConnectGSItem is filled from its getter when the dialog is built and written back through
 * its setter only on confirming, so cancelling drops what was typed. The enable row stands apart:
 * it saves with each click, and cancelling doesn't undo that.
 */
#include "launch/start/DirectConnectGSDialog.h"

#include <boost/lexical_cast/try_lexical_convert.hpp>

#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/controls/TextInput.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"

namespace {

void setUpRow(Tile* row, const std::string& label) {
  row->setContentSize(960, 85);
  row->setLook([row](bool pressed) {
    // Only the opacity changes: 255 while pressed, 150 otherwise.
    row->setBackgroundColor({128, 128, 128, static_cast<uint8_t>(pressed ? 255 : 150)});
  });
  addText(row, label, 36, {20, 42.5, anchor::left});
}

class DirectConnectGSEnableItem : public Tile {
 public:
  bool init() override {
    if (!Tile::init()) return false;
    setUpRow(this, tr("hidemenu_direct_connect_gs_enable"));
    box_ = addPicture(this, "", {900, 42.5});
    show(UserProfile::getDirectGSEnable());
    addClickEventListener([this](Widget*) {
      // Read anew from the profile at each click, so the row keeps no copy that could differ from
      // the stored setting.
      const bool enable = !UserProfile::getDirectGSEnable();
      UserProfile::setDirectGSEnable(enable);
      show(enable);
    });
    return true;
  }

 private:
  void show(bool enabled) { box_->loadTexture(enabled ? "checked.png" : "unchecked.png"); }

  ImageView* box_ = nullptr;
};

class DirectConnectGSItem : public Tile {
 public:
  using Store = std::function<void(const std::string&)>;

  // Text is the common form of all rows. The constructor for numbers delegates to this one and
  // wraps its setter in a conversion.
  DirectConnectGSItem(std::string label, std::string value, Store store)
      : label_(std::move(label)), value_(std::move(value)), store_(std::move(store)) {}
  /// What is no number is stored as 0.
  DirectConnectGSItem(std::string label, int value, void (*store)(const int&))
      : DirectConnectGSItem(std::move(label), std::to_string(value), [store](const std::string& text) {
          int number = 0;
          // The whole text must be a number that fits an int: "1920" is stored as 1920, but
          // "1920p", an empty field or too large a number as 0.
          store(boost::conversion::try_lexical_convert(text, number) ? number : 0);
        }) {}

  bool init() override {
    if (!Tile::init()) return false;
    setUpRow(this, label_);
    // The row itself takes no focus; the input within it is what the user edits.
    setFocusEnabled(false);
    field_ = addInput(this, "", {940, 42.5, anchor::right, {350, 60}}, {.fontSize = 32});
    field_->setText(value_);
    return true;
  }
  // Needs init() to have run, since field_ is null until then. Rows that weren't edited are
  // written back as well.
  void store() const { store_(field_->getText()); }

 private:
  const std::string label_, value_;
  const Store store_;
  TextInput* field_ = nullptr;
};

}  // namespace

bool DirectConnectGSDialog::init() {
  if (!Dialog::init()) return false;
  setBackgroundType(BACKGROUND_SHADE);
  setDismissOnControllerKey(BUTTON_B);
  Layout* panel = addLayout(nullptr, {0, 0, {}, {960, 540}});
  panel->setBackgroundColor(Color::black);
  setContentNode(panel);

  using P = UserProfile;
  // The type of the getter's value picks the constructor, so getter and setter of a row must agree
  // on it.
  const std::vector rows{
      make<DirectConnectGSItem>(tr("hidemenu_gs_game_id"), P::getDirectGSGameID(), P::setDirectGSGameID),
      make<DirectConnectGSItem>(tr("hidemenu_gs_ip"), P::getDirectGSIP(), P::setDirectGSIP),
      make<DirectConnectGSItem>(tr("hidemenu_gs_tcp_port"), P::getDirectGSTCPPort(), P::setDirectGSTCPPort),
      make<DirectConnectGSItem>(tr("hidemenu_gs_udp_port"), P::getDirectGSUDPPort(), P::setDirectGSUDPPort),
      make<DirectConnectGSItem>(tr("hidemenu_gs_bitrate"), P::getDirectGSBitrate(), P::setDirectGSBitrate),
      make<DirectConnectGSItem>(tr("hidemenu_gs_width"), P::getDirectGSWidth(), P::setDirectGSWidth),
      make<DirectConnectGSItem>(tr("hidemenu_gs_height"), P::getDirectGSHeight(), P::setDirectGSHeight),
      make<DirectConnectGSItem>(tr("hidemenu_op_token"), P::getDirectGSOPToken(), P::setDirectGSOPToken),
  };
  ListView* list = add(panel, ListView::create(), {480, 540, anchor::top, {960, 440}});
  // Hanging from the top at 540, the list ends at 100 and leaves room for the buttons. Its nine
  // rows need 9 * 85 + 8 * 5 = 805 of height, more than the 440 it has, so it has to scroll.
  list->setItemsMargin(5);
  list->pushBackItem(make<DirectConnectGSEnableItem>());
  for (DirectConnectGSItem* row : rows) list->pushBackItem(row);
  // Item 0 is the enable row, as it was pushed first.
  FocusManager::ChangeFocus(list->getItem(0));

  addButton(panel, plainButton, tr("common_cancel"), {240, 50}, [this] { dismiss(); });
  // The listener copies the vector of row pointers, because the local one ends with init().
  addButton(panel, plainButton, tr("common_sure"), {720, 50}, [this, rows] {
    // Storing comes before dismissing, while the rows and their inputs are still in place.
    for (const DirectConnectGSItem* row : rows) row->store();
    dismiss();
  });
  return true;
}
