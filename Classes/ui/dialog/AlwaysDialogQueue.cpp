#include "ui/dialog/AlwaysDialogQueue.h"

namespace {
AlwaysDialogQueue* instance = nullptr;
const std::string timer = "AlwaysDialogQueue";
}  // namespace

AlwaysDialogQueue* AlwaysDialogQueue::getInstance() {
  if (!instance) instance = new AlwaysDialogQueue;
  return instance;
}

void AlwaysDialogQueue::Destroy() {
  delete std::exchange(instance, nullptr);
}

void AlwaysDialogQueue::start() {
  const auto look = [this](float) { showNext(); };
  if (Node* root = Director::getInstance().getRunningScene()) root->schedule(timer, look, 0.5f);
}

void AlwaysDialogQueue::stop() {
  if (Node* root = Director::getInstance().getRunningScene()) root->unschedule(timer);
}

void AlwaysDialogQueue::showNext() {
  if (shown_ && shown_->isRunning()) return;
  shown_.reset();
  if (waiting_.tryPop(shown_)) shown_->show();
}
