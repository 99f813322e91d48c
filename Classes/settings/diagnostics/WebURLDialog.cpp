#include "settings/diagnostics/WebURLDialog.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/UserProfile.h"
#include "settings/diagnostics/TestValueDialogs.h"
#include "ui/controls/TextInput.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"

bool WebURLDialog::init() {
  if (!Dialog::init()) return false;
  std::vector<std::string> known;
  splitString(Global::getBuildSetting("WebURL") + "," + Global::getBuildSetting("TestWebURLs"), ", \n", known);
  Layout* box = addTesterBox(this, {800, 180.f + 75 * known.size()}, [this] {
    if (input_->getText().empty()) return PopToast(tr("hidemenu_web_url_not_empty")), false;
    return UserProfile::setWebURL(input_->getText()), true;
  });
  input_ = addInput(box, "", {400, 140, anchor::center, {780, 55}});
  FocusManager::ChangeFocus(input_);
  for (size_t i = 0; i < known.size(); ++i) {
    Tile* row = add(box, Tile::create(), {0, 180.f + 75 * i, anchor::bottomLeft, {800, 75}});
    Text* address = addText(row, known[i], 36, {400, 37.5});
    row->setLook([address](bool pressed) { address->setTextColor(pressed ? colors::green : Color::white); });
    row->addClickEventListener([this, address](Widget*) { input_->setText(address->getString()); });
    if (i == 0) FocusManager::ChangeFocus(row);
  }
  return true;
}
