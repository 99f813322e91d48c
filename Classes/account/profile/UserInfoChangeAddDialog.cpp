/*
 * Leads the user through entering a delivery address: contact, province and city, area, detailed
 * address, confirmation. All pages are built at the start from the given config, and each next
 * button runs a method that checks its page, prepares the following one and shows it. Going back
 * reuses some of these methods, so they must also work when run again. The wheels hold only row
 * numbers, so cities_ and areas_ must be the very lists that their wheels were filled with.
 * detailOf_ remembers the place to which the typed detail belongs.
 */
#include "account/profile/UserInfoChangeAddDialog.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/AccountRules.h"
#include "account/widgets/Wheel.h"
#include "core/entries/Input.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "ui/Keys.h"
#include "ui/controls/TextInput.h"

namespace {

// The middle of the bar behind the wheels, which starts at 302 and is 67 high: 302 + 33.5.
constexpr float wheelsY = 335.5;

// The common form of provinces, cities and areas. The overloads of regionOf let the templates
// below work on all three record types.
struct Region {
  int64_t id;
  std::string name;
};
Region regionOf(const ptc::ProvinceEntity& province) {
  return {province.get_provinceid(), province.get_province()};
}
Region regionOf(const ptc::CityEntity& city) {
  return {city.get_cityid(), city.get_city()};
}
Region regionOf(const ptc::AreaEntity& area) {
  return {area.get_areaid(), area.get_area()};
}

/// Turned to the one with this id, or else to the first.
template <class Record>
void fill(Wheel* wheel, const std::vector<Record>& records, int64_t id) {
  std::vector<std::string> names;
  int chosen = 0;
  for (const Record& record : records) {
    // The number of names so far is the index of the row about to be added: for ids 5, 8, 9 and a
    // wanted 8, one name is there, so row 1 is chosen.
    if (regionOf(record).id == id) chosen = static_cast<int>(names.size());
    names.push_back(regionOf(record).name);
  }
  wheel->setRows(names, chosen);
}

template <class Record>
Region chosenOf(const Wheel* wheel, const std::vector<Record>& records) {
  // The records must be those in the wheel, in the same order. An empty list yields id -1 and no
  // name, and the wheel's row is not used as an index.
  return records.empty() ? Region{-1, ""} : regionOf(records[wheel->chosen()]);
}

// Keeps the records whose father is this region, in their order. The list comes by value, so the
// config's full list survives for the next choice.
template <class Record>
std::vector<Record> within(const Region& region, std::vector<Record> all) {
  std::erase_if(all, [&](const Record& record) { return record.get_father() != region.id; });
  return all;
}

void addBackHint(Node* page, float y = 49) {
  addText(page, tr("userinfo_press_back_tips"), 26, {550, y}, colors::grey);
}

}  // namespace

std::array<Text*, 3> addAddressLines(Node* parent, Point labelsEnd) {
  constexpr float lineHeight = 60;
  const auto [x, y] = labelsEnd;
  addText(parent, tr("userinfo_consignee_name_lab"), 36, {x, y, anchor::right}, colors::grey);
  addText(parent, tr("userinfo_consigneephone_lab"), 36, {x, y - lineHeight, anchor::right}, colors::grey);
  const Text* label =
      addText(parent, tr("userinfo_consigneeaddress_lab"), 36, {x, y - 2 * lineHeight, anchor::right}, colors::grey);
  // The values start 16 to the right of where the labels end. Name and phone are cut to one line,
  // while the address starts at the top of its label and may wrap downwards. Callers rely on the
  // order name, phone, address.
  return {addText(parent, "", 36, {x + 16, y, anchor::left})->setOneLine(626),
          addText(parent, "", 36, {x + 16, y - lineHeight, anchor::left})->setOneLine(626),
          addText(parent, "", 36, {x + 16, label->getBoundingBox().top(), anchor::topLeft, {626, 160}}, Color::white,
                  HorizontalAlignment::left, VerticalAlignment::top)};
}

// detailOf_ is read from the member, as the parameter has been moved from; config_ must therefore
// be declared before it. Starting with the stored ids ties the stored detail text to its place.
UserInfoChangeAddDialog::UserInfoChangeAddDialog(Node* parent, Config config)
    : StepDialog(parent, tr("userinfo_nodify_add_lab")),
      config_(std::move(config)),
      detailOf_{config_.get_user().get_province_id(), config_.get_user().get_city_id(),
                config_.get_user().get_area_id()} {}

bool UserInfoChangeAddDialog::init() {
  if (!StepDialog::init()) return false;
  addMarks(tr("userinfo_userinfochange_add_dialog_contact"), tr("userinfo_userinfochange_add_dialog_add"),
           tr("userinfo_userinfochange_add_dialog_confirminfo"), 574);
  addContactPage();
  addRegionPage();
  addAreaPage();
  addDetailPage();
  addConfirmationPage();
  // Shown only after every page is built, since the steps fill widgets of later pages.
  showPage(contactPage, contactNext_);
  onKey(this, keys::back | BUTTON_SELECT, [this](int key) {
    // On the first page BackFunction has nowhere to go and returns false. The back key then closes
    // the dialog, while the select button does nothing.
    if (!BackFunction() && key != BUTTON_SELECT) dismiss();
  });
  return true;
}

// --- The pages

void UserInfoChangeAddDialog::addContactPage() {
  Layout* page = addPage(0, 22);
  name_ = addInput(page, tr("userinfo_modify_addname_lab"), {550, 423, anchor::bottom, {797, 66}});
  name_->setText(config_.get_user().get_name());
  phone_ = addInput(page, tr("userinfo_modify_input_phone_lab"), {550, 279, anchor::bottom, {797, 66}});
  phone_->setText(config_.get_user().get_phone());
  contactNext_ =
      addButton(page, plainButton, tr("common_next"), {550, 92, anchor::bottom}, [this] { setAddressPart1(); });
}

Layout* UserInfoChangeAddDialog::addWheelPage(OnClick next) {
  Layout* page = addPage(1, 0);
  addText(page, tr("userinfo_select_location_tips"), 26, {550, 494}, colors::grey);
  addNineSlice(page, "userinfochangegenderbirthdaydialog_birthday_bg.png", {96, 302, anchor::bottomLeft, {670, 67}});
  addButton(page, plainButton, tr("common_next"), {920, wheelsY}, std::move(next));
  addBackHint(page, 71);
  return page;
}

void UserInfoChangeAddDialog::addRegionPage() {
  Layout* page = addWheelPage([this] { setAddressPart2(); });
  province_ = addWheel(page, {209.5, wheelsY}, 227, {227, 71});
  city_ = addWheel(page, {577, wheelsY}, 376, {376, 71});
  fill(province_, config_.get_province(), detailOf_.province);
  loadCities();
  province_->setOnChange([this] {
    // Loading again turns the city wheel back, so it happens only when the province really differs
    // from the one whose cities are shown.
    if (province_->chosen() != provinceOfCities_) loadCities();
  });
}

void UserInfoChangeAddDialog::addAreaPage() {
  // The wheel stays empty until setAddressPart2 knows the city and fills it.
  area_ = addWheel(addWheelPage([this] { setAddressPart3(); }), {431, wheelsY}, 670, {674, 71});
}

void UserInfoChangeAddDialog::addDetailPage() {
  Layout* page = addPage(1, 0);
  place_ = addText(page, "", 36, {550, 529, anchor::top});
  detail_ = addInput(page, tr("userinfo_detailaddress_hint"), {550, 416, anchor::top, {797, 151}}, {.multiline = true});
  // The stored text is kept until setAddressPart3 finds that another place was chosen.
  detail_->setText(config_.get_user().get_detail());
  detailNext_ = addButton(page, plainButton, tr("common_next"), {550, 94, anchor::bottom}, [this] { confirmInfo(); });
  addBackHint(page, 71);
}

void UserInfoChangeAddDialog::addConfirmationPage() {
  Layout* page = addPage(2, 22);
  const auto lines = addAddressLines(page, {339, 466});
  std::tie(nameLine_, phoneLine_, addressLine_) = std::tuple_cat(lines);
  addButton(page, plainButton, tr("common_cancel"), {550 - 183, 72, anchor::bottom}, [this] { dismiss(); });
  submit_ = addButton(page, plainButton, tr("common_submit"), {550 + 183, 72, anchor::bottom}, [this] { save(); });
  addBackHint(page);
}

// --- The place

void UserInfoChangeAddDialog::loadCities() {
  // The remembered province, the city list and the city wheel change together. If the new province
  // lacks the remembered city, the wheel starts at its first one.
  provinceOfCities_ = province_->chosen();
  cities_ = within(chosenOf(province_, config_.get_province()), config_.get_city());
  fill(city_, cities_, detailOf_.city);
}

UserInfoChangeAddDialog::PlaceIds UserInfoChangeAddDialog::place() const {
  return {chosenOf(province_, config_.get_province()).id, chosenOf(city_, cities_).id, chosenOf(area_, areas_).id};
}

std::string UserInfoChangeAddDialog::placeName() const {
  return chosenOf(province_, config_.get_province()).name + " " + chosenOf(city_, cities_).name + " " +
         chosenOf(area_, areas_).name;
}

// --- From step to step

void UserInfoChangeAddDialog::setAddressPart1() {
  constexpr size_t phoneLength = 11;
  if (isBlank(name_->getText())) return PopToast(tr("userinfo_modify_addname_lab"));
  // Exactly 11 digits are accepted. This is also why save() can send the phone without encoding
  // it.
  if (phone_->getText().size() != phoneLength || !hasOnlyDigits(phone_->getText()))
    return PopToast(tr("changebinding_changebindinginputphonelayout_inputcorrectphone"));
  // Without provinces there is nothing to choose, so the user stays on the contact page.
  if (config_.get_province().empty()) return PopToast(tr("userinfo_address_not_support_tips"));
  showPage(regionPage, province_->button());
}

void UserInfoChangeAddDialog::setAddressPart2() {
  // The areas are worked out anew on each pass, because the city may have changed. A city without
  // areas keeps the user on the region page.
  areas_ = within(chosenOf(city_, cities_), config_.get_area());
  if (cities_.empty() || areas_.empty()) return PopToast(tr("userinfo_address_not_support_tips"));
  // Coming back from the detail page, detailOf_ holds the area chosen last, so the wheel returns
  // to it.
  fill(area_, areas_, detailOf_.area);
  showPage(areaPage, area_->button());
}

void UserInfoChangeAddDialog::setAddressPart3() {
  // A street belongs to its area, so another place clears the text. If the stored ids are 3, 31,
  // 310 and the user picks area 311, the text goes; returning later with 311 still chosen keeps
  // what was typed since. The comparison has to come before detailOf_ is updated.
  if (place() != detailOf_) detail_->setText("");
  detailOf_ = place();
  place_->setString(placeName());
  showPage(detailPage, detailNext_);
}

void UserInfoChangeAddDialog::confirmInfo() {
  if (isBlank(detail_->getText())) return PopToast(tr("userinfo_detail_address_empty_tips"));
  nameLine_->setString(name_->getText());
  phoneLine_->setString(phone_->getText());
  // Uses the same wheels that save() reads, so the user confirms the place that will be sent.
  addressLine_->setString(placeName() + " " + detail_->getText());
  showPage(confirmationPage, submit_);
}

bool UserInfoChangeAddDialog::BackFunction() {
  switch (shownPage()) {
    case regionPage:
      showPage(contactPage, contactNext_);
      break;
    case areaPage:
      // Shown directly, without loading anything, so both wheels stand as the user left them.
      showPage(regionPage, province_->button());
      break;
    case detailPage:
      // From the detail page the way back is the step that leads to the area page, and from the
      // confirmation likewise the step to the detail page. The place is unchanged there, so the
      // typed detail survives.
      setAddressPart2();
      break;
    case confirmationPage:
      setAddressPart3();
      break;
    default:
      return false;
  }
  return true;
}

void UserInfoChangeAddDialog::save() {
  // A refused press ends here, before a request is built.
  if (screens::refusesPress()) return;
  ptc::SaveAddressConfig request;
  request.set_name(UrlEncode(name_->getText()));
  request.set_phone(phone_->getText());
  request.set_province_id(place().province);
  request.set_city_id(place().city);
  request.set_area_id(place().area);
  request.set_detail(UrlEncode(detail_->getText()));
  const auto saved = [this](const ptc::SaveAddressConfig::response&) {
    PopToast(tr("usrinfo_save_consigneeaddress_success_tips"));
    dismiss();
  };
  // Only a successful reply closes the dialog from here; after a failure the entries remain for
  // another try.
  askServer(this, request, saved, FAILURE_MESSAGE);
}
