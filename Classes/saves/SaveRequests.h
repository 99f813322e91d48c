#pragma once

// What the screens of saves ask of the service, and hear from it.

#include "saves/SaveRules.h"
#include "ui/Spending.h"

/// A failure can be tried again.
template <class R, class F>
void askAboutSaves(Node* owner, const R& request, F onReply, OnFailure onFailure = {}) {
  askServer(owner, request, std::move(onReply), FAILURE_RETRY, std::move(onFailure));
}

/// The same for what a page shows.
template <class R, class F>
void loadSaves(Node* page, const R& request, F onReply) {
  askServer(page, request, std::move(onReply), FAILURE_RETRY_ON_PAGE);
}

void loadSerials(Node* page, int game, std::function<void(const std::vector<Serial>&)> onSerials);
/// `action` says whether it is a regular save or a temporary one. The list is read anew whatever comes of it: without
/// an answer the save may be gone, too.
void deleteSave(Node* owner, const std::string& action, int game, const Save& save, std::function<void()> readAnew);

/// For a screen that copies saves by copySave(): when the answer was lost, the saves are read anew, and the function
/// called if a save has come to the serial that the last copy went to, beyond those that the game had `before`.
void whenCopyArrives(Node* screen, int game, std::function<int()> target, const std::vector<Serial>& before,
                     std::function<void()> copied);
/// Once, or a repetition would make a second copy. A refusal can be tried again; `refused` may be empty.
template <class R>
void copySave(Node* screen, const R& request, std::function<void()> copied, OnFailure refused = {}) {
  spend(
      screen, request, [copied](const typename R::response&) { copied(); }, FAILURE_RETRY, std::move(refused));
}

/// The lobby says that the account's saves have changed, or a screen does in its place.
void onSavesChanged(Node* node, std::function<void()> function);
void announceSavesChanged();

/// False, and the user is told, while the save is still on its way to the service.
bool checkUploaded(const Save& save);
// The options' dialog closes with a yes.
void askToDelete(Node* owner, class Dialog* options, std::function<void()> yes);
void askToCopy(Node* owner, class Dialog* options, std::function<void()> yes);
