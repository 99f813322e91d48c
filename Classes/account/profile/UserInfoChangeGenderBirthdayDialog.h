#pragma once

#include "account/widgets/StepDialog.h"

class Wheel;

/// Gender, birthday, and a look at both before they are sent.
class UserInfoChangeGenderBirthdayDialog : public StepDialog {
 public:
  explicit UserInfoChangeGenderBirthdayDialog(Node* parent);
  bool init() override;

 private:
  enum Page { genderPage, birthdayPage, confirmationPage };
  enum Gender { female = 1, male = 2 };

  void addGenderPage();
  Widget* addGenderCard(Node* page, float x, Gender gender, const char* icon, const char* focusedIcon);
  void addBirthdayPage();
  void addConfirmationPage();

  void reloadMonthDay();
  std::string birthday() const;
  void confirmInfo();
  void send();

  Gender gender_ = male;
  int firstYear_ = 0;
  Widget* maleCard_ = nullptr;
  Wheel *year_ = nullptr, *month_ = nullptr, *day_ = nullptr;
  Text *genderLine_ = nullptr, *birthdayLine_ = nullptr;
  Button* confirm_ = nullptr;
};
