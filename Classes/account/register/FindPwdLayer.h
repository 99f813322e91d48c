#pragma once

#include "account/register/RegisterBaseLayer.h"

class PhoneAreaPicker;

/// The first step of a recovery: whose password was forgotten.
class FindPwdLayer : public RegisterBaseLayer {
 public:
  explicit FindPwdLayer(RegisterScene* scene);
  ~FindPwdLayer() override;
  bool init() override;

 private:
  void requestCode();

  TextInput* account_ = nullptr;
  std::unique_ptr<PhoneAreaPicker> areas_;
};
