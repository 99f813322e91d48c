#pragma once

#include "account/AccountRules.h"
#include "account/register/RegisterBaseLayer.h"

class PhoneAreaPicker;

/// The first step: the phone number or address that is to be registered or bound.
class RegisterBindLayer : public RegisterBaseLayer {
 public:
  explicit RegisterBindLayer(RegisterScene* scene);
  ~RegisterBindLayer() override;
  bool init() override;

 private:
  bool isEmailAllowed() const;
  void requestCode();
  void offerLogin(const CheckedAccount& existing);

  TextInput* account_ = nullptr;
  std::unique_ptr<PhoneAreaPicker> areas_;
};
