#pragma once

#include "account/widgets/StepDialog.h"
#include "protocol/WebProtocol7.h"

class TextInput;
class Wheel;

/// Where prizes are sent to. Each step starts from what the service has stored; the back key goes a step back.
class UserInfoChangeAddDialog : public StepDialog {
 public:
  using Config = ptc::getAddressConfig::response::ContentConfig;

  UserInfoChangeAddDialog(Node* parent, Config config);
  bool init() override;

 private:
  enum Page { contactPage, regionPage, areaPage, detailPage, confirmationPage };
  struct PlaceIds {
    int64_t province, city, area;
    bool operator==(const PlaceIds&) const = default;
  };

  void addContactPage();
  Layout* addWheelPage(OnClick next);
  void addRegionPage();
  void addAreaPage();
  void addDetailPage();
  void addConfirmationPage();

  void loadCities();
  PlaceIds place() const;
  std::string placeName() const;

  // Each checks the step before it.
  void setAddressPart1();
  void setAddressPart2();
  void setAddressPart3();
  void confirmInfo();
  bool BackFunction();
  void save();

  const Config config_;
  std::vector<ptc::CityEntity> cities_;  // of the chosen province
  std::vector<ptc::AreaEntity> areas_;   // of the chosen city
  int provinceOfCities_ = 0;
  PlaceIds detailOf_;  // the detail that was typed belongs there

  TextInput *name_ = nullptr, *phone_ = nullptr, *detail_ = nullptr;
  Wheel *province_ = nullptr, *city_ = nullptr, *area_ = nullptr;
  Text *place_ = nullptr, *nameLine_ = nullptr, *phoneLine_ = nullptr, *addressLine_ = nullptr;
  Button *contactNext_ = nullptr, *detailNext_ = nullptr, *submit_ = nullptr;
};

/// The three labelled lines of an address, the first at this height. Gives the texts for name, phone and address.
std::array<Text*, 3> addAddressLines(Node* parent, Point labelsEnd);
