#pragma once

#include "core/Base.h"

/// Comments that fly over a playing video. A view of the Java side draws them, above the window; this widget keeps it
/// in its own place.
class DanmakuView : public Widget {
 public:
  static DanmakuView* create() { return make<DanmakuView>(); }
  DanmakuView();
  ~DanmakuView() override;

  /// All comments of a video, in the Java view's format. An empty text clears them.
  void setDanmakuXmlConfig(const std::string& comments);
  void AddNewDanmaku(const std::string& comment);
  void setDanmakuUrl(const std::string&) {}
  void setDanmakuPath(const std::string&) {}
  void pauseDanmaku();
  void resumeDanmaku();
  void hideDanmaku();
  void showDanmaku();
  void SeekTo(int seconds);
  bool isPause() const;

  void setVisible(bool visible) override;
  void draw(Canvas& canvas, const Transform& world, uint32_t flags) override;

 protected:
  Widget* createCloneInstance() const override { return create(); }

 private:
  const int id_;  // of the Java view
};
