#pragma once

#include "account/AccountRules.h"
#include "account/register/RegisterBaseLayer.h"

class PhoneAreaPicker;

/// The last step: the user may bind what the account lacks, a phone or an address.
class RegisterBindOtherLayer : public RegisterBaseLayer {
 public:
  explicit RegisterBindOtherLayer(RegisterScene* scene);
  ~RegisterBindOtherLayer() override;
  bool init() override;

 private:
  void requestCode();
  void bind();

  const Contact lacking_;
  std::string account_;  // that the code was sent to
  TextInput* input_ = nullptr;
  TextInput* code_ = nullptr;
  ResendButton* getCode_ = nullptr;
  std::unique_ptr<PhoneAreaPicker> areas_;
};
