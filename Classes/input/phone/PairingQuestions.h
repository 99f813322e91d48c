#pragma once

#include <deque>
#include <map>

#include "ui/dialog/Dialog.h"

/// Asks the user which phones may have the login: one after the other, one for each address, and after a "no" not again
/// for a while. Closing the question is a "no".
class PairingQuestions {
 public:
  using Answer = std::function<void(bool agreed)>;

  /// `prepare` runs before each question shows.
  explicit PairingQuestions(std::function<void()> prepare) : prepare_(std::move(prepare)) {}

  void ask(int phone, const std::string& address, const std::string& name, Answer answer);
  /// The phone has gone, and hears no answer.
  void withdraw(int phone);
  /// Whether one can be answered now: it waits below what is urgent.
  bool isOpen() const;

 private:
  struct Question {
    int phone;
    std::string address, name;
    Answer answer;
  };

  void showNext();
  void answerFirst(bool agreed);

  const std::function<void()> prepare_;
  std::deque<Question> waiting_;  // the first shows, unless something urgent does
  std::map<std::string, int64_t> refusedUntil_;
  RefPtr<Dialog> dialog_;
};
