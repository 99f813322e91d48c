#pragma once

#include "core/ControllerKeyButtons.h"

/// The base of all dialogs: lies above its parent, by default above everything, and takes all input that it doesn't
/// use, so that nothing below reacts. Goes on the back key, on a touch outside its content and on a combination of
/// gamepad keys, unless told otherwise.
///
/// A subclass builds its widgets in init() and gives them as the content node; whoever opens it calls show().
class Dialog : public Layer {
 public:
  enum BackgroundType {
    BACKGROUND_NONE = 0,
    BACKGROUND_BLUR = 1,   ///< what lies below, blurred
    BACKGROUND_SHADE = 2,  ///< what lies below, darker
    BACKGROUND_IMAGE = 3,
  };
  using Listener = std::function<bool(Dialog*)>;

  static Dialog* create(Node* parent = nullptr) { return make<Dialog>(parent); }
  /// On a screen the dialog goes with it. Without a parent it lies above all screens and outlives them, but not the
  /// user's login.
  explicit Dialog(Node* parent = nullptr);
  ~Dialog() override;
  bool init() override;

  /// For a dialog above all screens whose functions use a screen or widget: when that ends the dialog goes, without
  /// telling its dismiss listener, and is never shown again.
  Dialog* ownedBy(Node* owner);
  /// For what needs an answer in time or ends a game: lies above all screens and all other dialogs, later ones too, and
  /// has the keys. It still ends with the node that it was made for. Not urgent any more, it lies below what comes
  /// next.
  Dialog* setUrgent(bool urgent = true);
  bool isUrgent() const;

  /// The action, if any, brings the content in.
  void show(Action* enter = nullptr);
  /// Removes the dialog, after the dismiss action if there is one, unless the dismiss listener says no.
  void dismiss();
  /// Without the dismiss action.
  void dismissDialog();
  bool isShowing() const { return showing_; }

  /// The box that counts as inside, in the middle of the screen or of the given size.
  void setContentNode(Node* node) { setContentNode(node, Director::designSize); }
  void setContentNode(Node* node, Size size);
  Node* getContentNode() const { return content_.get(); }
  bool isOutside(Point world) const;

  void setDismissAction(Action* action) { dismissAction_ = action; }
  /// For the gamepad's combination too.
  Dialog* setDismissOnBackKey(bool dismiss);
  bool getDismissOnBackKey() const { return dismissOnBackKey_; }
  Dialog* setDismissOnTouchOutside(bool dismiss);
  bool getDismissOnTouchOutside() const { return dismissOnTouchOutside_; }
  /// Whichever key is pressed and released above it.
  Dialog* setDismissOnAnyKey();
  /// Exactly these keys together, when the first of them is released. None: no combination.
  void setDismissOnControllerKey(std::set<int> keys) { dismissKeys_ = std::move(keys); }
  /// A list ends at the first value that is no key.
  template <class... Keys>
  void setDismissOnControllerKey(int first, Keys... others) {
    setDismissOnControllerKey(controllerKeys({first, others...}));
  }
  std::set<int> getDismissOnControllerKey() const { return dismissKeys_; }

  /// Hear the keys that reach the dialog. A key of the keyboard that they stop doesn't dismiss it.
  void setOnKeyListener(KeyListener* listener) { keyListener_ = listener; }
  KeyListener* getOnKeyListener() const { return keyListener_.get(); }
  void setOnControllerListener(ControllerListener* listener) { controllerListener_ = listener; }
  ControllerListener* getOnControllerListener() const { return controllerListener_.get(); }

  /// Saying no keeps the dialog.
  void setOnDismissListener(Listener listener) { onDismiss_ = std::move(listener); }
  Listener getOnDismissListener() const { return onDismiss_; }
  /// Runs before the dialog is on stage: the time to lay it out. What it returns doesn't count.
  void setOnShowListener(Listener listener) { onShow_ = std::move(listener); }
  Listener getOnShowListener() const { return onShow_; }

  Dialog* setBackgroundType(BackgroundType type);
  void setBackgroundImage(const std::string& path) { backgroundImage_ = path; }

  void onEnter() override;
  void onExit() override;

 protected:
  /// Where show() puts the dialog; null when it has ended.
  Node* parentNode() const;

 private:
  void addBackground();
  void listenToTouches();
  void listenToKeys();
  void listenToControllers();
  void listenToCombination();
  void listenToMouse();
  void dismissByKey();
  void hangOn(Lifetime& owner);
  void ownerEnded();
  void leaveOwner();

  Node* parent_;
  std::shared_ptr<const bool> parentAlive_;
  Lifetime* ownerLifetime_ = nullptr;
  Lifetime::Id ownerEntry_ = 0;
  RefPtr<Layout> holder_;  // of backgrounds, always below the content
  RefPtr<Node> content_;
  RefPtr<Action> dismissAction_;
  BackgroundType backgroundType_ = BACKGROUND_NONE;
  std::string backgroundImage_;
  std::set<int> dismissKeys_;
  RefPtr<KeyListener> keyListener_;
  RefPtr<ControllerListener> controllerListener_;
  Listener onDismiss_, onShow_;
  bool touchBeganOutside_ = false;
  bool dismissOnBackKey_ = true;
  bool dismissOnTouchOutside_ = true;
  bool dismissOnAnyKey_ = false;
  bool showing_ = false;
  bool leaving_ = false;  // the dismiss action has begun
};

/// The one that is drawn last, below a node or anywhere; null while none is open.
Dialog* findTopDialog(const Node* root = Director::getInstance().getRunningScene());
