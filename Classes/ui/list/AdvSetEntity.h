/*
 * Carries one setting's texts, choices, two choice indexes and two callbacks as plain data.
 * Nothing here acts on them: the setters store and the getters return copies, so changing a
 * returned list does not change the entity.
 */
#pragma once

#include "core/Base.h"

// A declaration is enough, since the callback type mentions just a pointer to it.
class CHorizRollLayer;

/// A setting with its choices, as a row shows it.
class AdvSetEntity {
 public:
  using PageCallback = std::function<void(int page, CHorizRollLayer*)>;

  AdvSetEntity() = default;
  AdvSetEntity(std::string title, std::string description, std::vector<std::string> choices)
      : title_(std::move(title)), description_(std::move(description)), choices_(std::move(choices)) {}

  void setTitle(const std::string& title) { title_ = title; }
  std::string getTitle() const { return title_; }
  void setDesc(const std::string& description) { description_ = description; }
  std::string getDesc() const { return description_; }
  void setData(const std::vector<std::string>& choices) { choices_ = choices; }
  std::vector<std::string> getData() const { return choices_; }

  /// The choice that it starts with.
  void setDefaultPage(int page) { defaultPage_ = page; }
  int getDafaultPage() const { return defaultPage_; }
  /// The choice that a reset goes back to.
  void setDefaultSetPostion(int page) { defaultSetPosition_ = page; }
  int getDefaultSetPostion() const { return defaultSetPosition_; }

  void setPageChangeCallback(PageCallback callback) { pageChanged_ = std::move(callback); }
  // Empty until one is set, so test it before calling.
  PageCallback getPageCallBack() const { return pageChanged_; }
  void addClickEventListener(Widget::ClickHandler listener) { clicked_ = std::move(listener); }
  Widget::ClickHandler getClickEvenListener() const { return clicked_; }

 private:
  std::string title_, description_;
  std::vector<std::string> choices_;
  PageCallback pageChanged_;
  // Independent of defaultSetPosition_: setting one leaves the other alone, and both start at the
  // first choice.
  int defaultPage_ = 0;
  int defaultSetPosition_ = 0;
  Widget::ClickHandler clicked_;
};
