#include "account/profile/UserInfoChangeGenderBirthdayDialog.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/profile/ProfileRules.h"
#include "account/widgets/Wheel.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/events/Account.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol3.h"
#include "ui/controls/Tile.h"

namespace {

constexpr int years = 80, usualAge = 20;

std::vector<std::string> numbers(int first, int count, const std::string& unit) {
  const std::string suffix = IsEnglishClient() || IsTibrexo() ? unit : "";
  std::vector<std::string> texts;
  for (int i = 0; i < count; ++i) texts.push_back(std::to_string(first + i) + suffix);
  return texts;
}

}  // namespace

UserInfoChangeGenderBirthdayDialog::UserInfoChangeGenderBirthdayDialog(Node* parent)
    : StepDialog(parent, tr("userinfo_userinfochangegenderbirthdaydialog_title")) {}

bool UserInfoChangeGenderBirthdayDialog::init() {
  if (!StepDialog::init()) return false;
  setDismissOnTouchOutside(false);
  addMarks(tr("userinfo_userinfochangegenderbirthdaydialog_signgender"),
           tr("userinfo_userinfochangegenderbirthdaydialog_signbirthday"),
           tr("userinfo_userinfochangegenderbirthdaydialog_confirminfo"), 550);
  addGenderPage();
  addBirthdayPage();
  addConfirmationPage();
  showPage(genderPage, maleCard_);
  return true;
}

void UserInfoChangeGenderBirthdayDialog::addGenderPage() {
  Layout* page = addPage(genderPage, 22);
  maleCard_ = addGenderCard(page, 366, male, "userinfochangegenderbirthdaydialog_male_normal.png",
                            "userinfochangegenderbirthdaydialog_male_press.png");
  addGenderCard(page, 734, female, "userinfochangegenderbirthdaydialog_female_normal.png",
                "userinfochangegenderbirthdaydialog_female_press.png");
}

Widget* UserInfoChangeGenderBirthdayDialog::addGenderCard(Node* page, float x, Gender gender, const char* icon,
                                                          const char* focusedIcon) {
  constexpr Size card{290, 320};
  Tile* tile = add(page, Tile::create(), {x, 280, anchor::center, card});
  const auto ground = pictures(addNineSlice(tile, "", {145, 160, anchor::center, card}),
                               "userinfochangegenderbirthdaydialog_gender_normal.png",
                               "userinfochangegenderbirthdaydialog_gender_press.png");
  const auto sign = pictures(addPicture(tile, "", {145, 190}), icon, focusedIcon);
  addText(tile, gender == female ? tr("common_female") : tr("common_male"), 36, {145, 56});
  ImageView* frame = addNineSlice(tile, "userinfochangegenderbirthdaydialog_gender_frame.png",
                                  {145, 160, anchor::center, {360, 390}}, Rect{44, 44, 12, 12});
  tile->setLook([=](bool pressed) {
    ground(pressed);
    sign(pressed);
    frame->setVisible(pressed);
  });
  tile->addClickEventListener([this, gender](Widget*) {
    gender_ = gender;
    showPage(birthdayPage, year_->button());
  });
  return tile;
}

void UserInfoChangeGenderBirthdayDialog::addBirthdayPage() {
  constexpr float y = 315;
  constexpr Size button{220, 75};
  Layout* page = addPage(birthdayPage, 22);
  addNineSlice(page, "userinfochangegenderbirthdaydialog_birthday_bg.png", {400, y, anchor::center, {680, 67}});
  year_ = addWheel(page, {170, y}, 200, button);
  month_ = addWheel(page, {400, y}, 200, button);
  day_ = addWheel(page, {630, y}, 200, button);
  addButton(page, plainButton, tr("common_sure"), {920, y}, [this] { confirmInfo(); });

  firstYear_ = std::stoi(LongTime2Year(getCurrentTime())) - years + 1;
  year_->setRows(numbers(firstYear_, years, tr("common_year")), years - 1 - usualAge);
  month_->setRows(numbers(1, 12, tr("common_month")), 5);
  day_->setRows(numbers(1, 30, tr("common_day")), 14);
  for (Wheel* wheel : {year_, month_}) wheel->setOnChange([this] { reloadMonthDay(); });
}

void UserInfoChangeGenderBirthdayDialog::addConfirmationPage() {
  Layout* page = addPage(confirmationPage, 22);
  genderLine_ = addText(page, "", 36, {360, 440, anchor::left});
  birthdayLine_ = addText(page, "", 36, {360, 380, anchor::left});
  addButton(page, plainButton, tr("userinfo_userinfochangegenderbirthdaydialog_info_backtochange"),
            {550 - 183, 72, anchor::bottom}, [this] { showPage(genderPage, maleCard_); });
  confirm_ = addButton(page, plainButton, tr("userinfo_userinfochangegenderbirthdaydialog_info_confirminfo"),
                       {550 + 183, 72, anchor::bottom}, [this] { send(); });
}

void UserInfoChangeGenderBirthdayDialog::reloadMonthDay() {
  const int days = daysOfMonth(firstYear_ + year_->chosen(), month_->chosen() + 1);
  if (days != day_->getItemCount()) day_->setRows(numbers(1, days, tr("common_day")), day_->chosen());
}

std::string UserInfoChangeGenderBirthdayDialog::birthday() const {
  return sf("%d-%02d-%02d", firstYear_ + year_->chosen(), month_->chosen() + 1, day_->chosen() + 1);
}

void UserInfoChangeGenderBirthdayDialog::confirmInfo() {
  genderLine_->setString(tr("userinfo_userinfochangegenderbirthdaydialog_info_gender_title") +
                         (gender_ == female ? tr("common_female") : tr("common_male")));
  birthdayLine_->setString(tr("userinfo_userinfochangegenderbirthdaydialog_info_birthday_title") + birthday());
  showPage(confirmationPage, confirm_);
}

void UserInfoChangeGenderBirthdayDialog::send() {
  constexpr int genderChanged = 59;
  ptc::changegenderbirthday request;
  request.set_gender(std::to_string(gender_));
  request.set_birthday(birthday());
  const auto changed = [gender = gender_, birthday = birthday()](const auto&) {
    MyUser::BeginSet();
    MyUser::setGender(gender);
    MyUser::setBirthday(birthday);
    MyUser::EndSet();
    NorvaAnalytics(genderChanged);
    PopToast(tr("userinfo_change_sex_success_tips"));
    emit(events::userinfochangegenderbirthday_event_changeok);
  };
  askInBackground(loginRequests(), request, changed, readAnewIfLost);
  dismiss();
}
