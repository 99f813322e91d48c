#pragma once

#include "ui/dialog/Dialog.h"

class TextInput;

/// Asks for a layout's name, and puts it in the store. Uploading is left to whoever hears the name.
class CustomVGCDialog : public Dialog {
 public:
  enum class Purpose {
    create,  ///< a copy of the default layout
    rename,
    saveAs,  ///< an empty place for the edited layout
  };
  using Named = std::function<void(const std::string& name)>;

  CustomVGCDialog(Purpose purpose, Named named, std::string oldName = "")
      : purpose_(purpose), named_(std::move(named)), oldName_(std::move(oldName)) {}
  bool init() override;

 private:
  void confirm();

  const Purpose purpose_;
  const Named named_;
  const std::string oldName_;
  TextInput* input_ = nullptr;
};
