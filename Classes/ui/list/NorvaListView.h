#pragma once

#include "core/Base.h"

/// A list that calls for more when it is scrolled to its end, and shows that it is loading until LoadFinish().
class NorvaListView : public ListView {
 public:
  static NorvaListView* create() { return make<NorvaListView>(); }
  bool init() override;

  void SetLoadMoreCallback(std::function<void()> loadMore) { loadMore_ = std::move(loadMore); }
  /// True takes effect after a while, so that a fresh page isn't at its end before the user has scrolled.
  void setCanLoadMore(bool can);
  void DelaySetCanLoadMore(float seconds);
  void ShowLoadMore();
  void LoadFinish();

  void onEnter() override;
  void onExit() override;
  void update(float seconds) override;

 protected:
  Widget* createCloneInstance() const override { return create(); }

 private:
  void showEndWith(const Node* focused);

  bool wanted_ = false;
  RefPtr<Widget> footer_;
  Handler<> loadMore_;
  bool armed_ = false;
};

/// "Loading" with a picture and dots that come and go.
class LoadMoreLayout : public Layout {
 public:
  static LoadMoreLayout* create() { return make<LoadMoreLayout>(); }
  bool init() override;
  void UpdateTips(float seconds);

 private:
  std::vector<std::string> tips_;
  size_t next_ = 0;
  Text* label_ = nullptr;
};
