/*
 * Builds two dialogs with QR codes for the phone's app: one leads to its download page, the other
 * adds this client's address, port and name. Both get their frame and focused button from
 * addPanel() and their code from genQRCode().
 */
#include "input/phone/HelperDialogs.h"

#include "core/Global.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/QrCode.h"

namespace {

constexpr Place codePlace{572, 352, anchor::center, {370, 370}};

Layout* addPanel(Dialog* dialog, const std::string& title) {
  Layout* panel = addInsetFrame(dialog, title);
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("common_sure"), {572, 92}, [dialog] { dialog->dismiss(); }));
  return panel;
}

void genQRCode(Layout* panel, const std::string& text) {
  showQrCode(add(panel, ImageView::create(), codePlace), text, 5);
}

}  // namespace

std::string helperDownloadPage() {
  // The fixed page stands in where the build names none; the query is added to either.
  const std::string page = Global::getBuildSetting("HelperDownloadURL");
  return (page.empty() ? "https://norva.example/helper" : page) + "?p=NorvaGame";
}

std::string helperQrText(const std::string& address, int port, const std::string& deviceName) {
  std::vector<std::string> numbers;
  splitString(address, ".", numbers);
  // Missing parts become empty texts, which atoi() reads as 0, so the four indices below exist for
  // a damaged address too.
  numbers.resize(4);
  const auto number = [&](int index) { return std::atoi(numbers[index].c_str()); };
  // An empty address with port 8000 and the name TV gives "#0_0_0_0#8000#TV" after the page. The
  // name is encoded, so a "#" in it can't be taken for a separator.
  return helperDownloadPage() + sf("#%d_%d_%d_%d#%d#", number(0), number(1), number(2), number(3), port) +
         UrlEncode(deviceName.empty() ? "NorvaClient2.0" : deviceName);
}

bool NorvaTaoBaoDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addPanel(this, tr("helper_down_helper_title2"));
  addText(panel, tr("helper_taobaodialog_content"), 30, {572, 635, anchor::top});
  genQRCode(panel, helperDownloadPage());
  return true;
}

bool HelperQRDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addPanel(this, tr("helper_helperqrdialog_title"));
  for (float y = 632; const std::string& tip : {tr("helper_helperqrdialog_tip0"), tr("helper_helperqrdialog_tip1")}) {
    const ImageView* bullet = addPicture(panel, "helperqrdialog_greenpoint.png", {220, y});
    addText(panel, tip, 30, {bullet->getBoundingBox().right() + 10, y, anchor::left});
    y -= 50;
  }
  genQRCode(panel, helperQrText(Global::getHelperAddress(), Global::getHelperPort(), Global::getDeviceName()));
  return true;
}
