#pragma once

#include <map>
#include <set>

#include "ui/Build.h"

/// Stands in the place of a list, grid or page that the service fills: a spinner while it loads, a hint when it is
/// empty, and after a failure what went wrong with a button that asks again. Nothing once it is there. A failed refresh
/// leaves what is there.
///
/// ui/ServerRequest leads it; a screen makes one only to say where it stands or what it says of an empty list
/// (addEmptyHint).
class LoadState : public Layout {
 public:
  /// Without a text it has the usual one for an empty list; with an empty one no hint.
  static LoadState* create();
  static LoadState* create(const std::string& emptyText) { return make<LoadState>(emptyText); }
  explicit LoadState(std::string emptyText) : emptyText_(std::move(emptyText)) {}
  bool init() override;
  /// The one on this node or on one of its children; else a new one in the node's middle.
  static LoadState* of(Node* place);

  /// The hint shows while nothing is on its way and nothing has failed.
  void setEmpty(bool empty);
  /// Hidden while something is missing after a failure, and when there is nothing.
  void standFor(Node* content);
  /// Whether there is something that a failure leaves alone. Unless set: whether the same request had a good reply.
  void setHasContent(std::function<bool()> hasContent) { hasContent_ = std::move(hasContent); }
  /// What the list does when the button had the focus and the list is there. Unless set the nearest widget gets it; in
  /// an empty list it goes back to where it came from.
  void setTakeFocus(std::function<void()> takeFocus) { takeFocus_ = std::move(takeFocus); }
  /// Hears of every failure.
  void setOnFailure(std::function<void()> onFailure) { onFailure_ = std::move(onFailure); }
  /// What is there makes room for something else, which has yet to come.
  void startAnew();

  // --- A page may ask for several things, each with a name of its own

  void begins(const std::string& request, bool showsSpinner);
  void arrived(const std::string& request);
  /// False when something is there, which stays. Without a text others tell the user.
  bool failed(const std::string& request, const std::string& text, std::function<void()> retry);
  /// For one more request of this name: whether its answer, when it comes, is newer than all before it.
  std::function<bool()> newest(const std::string& request);
  /// Asks again for all that has failed.
  void retry();

  bool isLoading() const { return !spinning_.empty(); }
  bool hasFailed() const { return !failures_.empty(); }

 private:
  struct Failure {
    std::string text;
    std::function<void()> retry;
  };
  void showState();
  void comeToFront();
  void offerFocus();
  void returnFocus();

  const std::string emptyText_;
  std::map<std::string, Failure> failures_;
  std::set<std::string> underWay_, spinning_, there_;
  std::function<bool()> hasContent_;
  std::function<void()> takeFocus_, onFailure_;
  RefPtr<Node> content_;
  Node *spinner_ = nullptr, *emptyHint_ = nullptr, *failure_ = nullptr;
  Text* failureText_ = nullptr;
  Button* retry_ = nullptr;
  Widget* cameFrom_ = nullptr;  // had the focus before the button; it may hold this node
  std::shared_ptr<const bool> cameFromAlive_;
  bool empty_ = false;
  bool hadFocus_ = false;  // the button, when it was clicked
};
