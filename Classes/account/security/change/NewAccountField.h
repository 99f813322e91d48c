#pragma once

#include "account/security/Proof.h"
#include "core/Base.h"

class PhoneAreaPicker;
class TextInput;

/// The box for the phone number or address that is to be bound, with the picker of areas in editions that have one.
class NewAccountField {
 public:
  /// The service has sent a code to this account.
  using OnAccepted = std::function<void(const std::string& account)>;

  struct Texts {
    const char *tip, *hint, *missing;
  };

  NewAccountField(Node* form, TextInput* box, Change change, const Texts& texts);
  ~NewAccountField();

  /// As the service wants it. Nothing, and a toast, when it can't be right.
  std::optional<std::string> read(bool spacesAllowed) const;
  bool hasAreas() const { return areas_ != nullptr; }

 private:
  TextInput* const box_;
  const Change change_;
  const char* const missing_;
  std::unique_ptr<PhoneAreaPicker> areas_;
};
