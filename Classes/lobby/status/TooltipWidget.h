#pragma once

#include "core/Base.h"

/// What tells one tooltip from another.
struct TooltipKind {
  const char* NAME;
  const char* icon;
  const char* secondIcon;  ///< null for a single status
  bool showsPosition;
  void (*action)();
};
extern const TooltipKind GameTooltip, GameObverseTooltip, BattleMatchTooltip, GameQueueTooltip,
    ObverseGameAndQueueTooltip, ObverseGameAndMatchTooltip;

/// Says in a corner what the account does. It can be dragged away; a click or START leads there.
class TooltipWidget : public Layout {
 public:
  static TooltipWidget* create(const TooltipKind& kind) { return make<TooltipWidget>(kind); }
  explicit TooltipWidget(const TooltipKind& kind) : kind_(kind) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// The place in the queue counts for the kinds that show one.
  void Reset(const std::string& text, int position = 0);

 private:
  void addHint();
  void follow(TouchPhase phase);
  void start(Event& event);

  const TooltipKind& kind_;
  ImageView *background_ = nullptr, *positionIcon_ = nullptr, *hint_ = nullptr;
  Text *text_ = nullptr, *position_ = nullptr;
  Point draggedFrom_;
  RefPtr<KeyListener> keys_;
  RefPtr<ControllerListener> pads_;
};
