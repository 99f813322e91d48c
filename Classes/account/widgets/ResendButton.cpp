/*
 * Disables a button for a number of seconds and shows the rest in its title. startCountdown()
 * schedules a tick each second, and showLeft() ends the schedule at 0, which is why
 * stopCountdown() needs nothing else.
 */
#include "account/widgets/ResendButton.h"

#include "ui/focus/FocusManager.h"

static constexpr char timer[] = "resendtick";

void ResendButton::startCountdown() {
  unschedule(timer);
  showLeft(seconds_);
  // By the clock, for users leave the client to read the code.
  const auto tick = [this, start = Clock::milliseconds()](float) {
    // Adding 500 rounds to the nearest second: a tick at 990 ms counts as 1, where plain division
    // would give 0 and repeat a number.
    const auto passed = static_cast<int>((Clock::milliseconds() - start + 500) / 1000);
    showLeft(std::max(0, seconds_ - passed));
  };
  schedule(timer, tick, 1);
}

void ResendButton::showLeft(int seconds) {
  setTitleText(title_(seconds));
  setEnabled(seconds == 0);
  if (seconds == 0)
    unschedule(timer);
  else
    FocusManager::ClearFocus(this);
}

ResendButton* addResendButton(Node* parent, const Place& place, float fontSize, int seconds, ResendButton::Title title,
                              OnClick onClick) {
  // Taken before title is moved into the button.
  const std::string text = title(0);
  auto* button = make<ResendButton>(seconds, std::move(title));
  dressButton(button, {plainButton.normal, plainButton.pressed, "button_disenable.png", fontSize}, text, place);
  button->addClickEventListener(onClick);
  return add(parent, button, place);
}
