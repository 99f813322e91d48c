#pragma once

#include "core/Base.h"

class CacheGifData;

/// A picture from the net, or a GIF that plays. Shows what it showed before until the new one is there; fetches nothing
/// while it can't be seen. A download that fails is tried again every 10 seconds; one that brings no picture, as the
/// login page of a hotel's network, after a minute and then later and later.
class AnyImageView : public ImageView {
 public:
  /// Called after each attempt to download, with 0 and the file or with another code.
  using Callback = std::function<void(int code, const std::string& path)>;

  /// With the usual stand-in for a picture that isn't there.
  static AnyImageView* create() { return create(true); }
  static AnyImageView* create(bool showsDefault) { return make<AnyImageView>(showsDefault); }
  explicit AnyImageView(bool showsDefault) : showsDefault_(showsDefault) {}
  ~AnyImageView() override;
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

  /// An empty address changes nothing. Without `keep` the file is deleted once it is shown. With the stand-in the
  /// picture comes in the view's width if its host can do that.
  void setImageURL(const std::string& url, Callback callback = nullptr, bool keep = true);
  /// For an address that a stranger has named: it may lead to the service's own servers only.
  void setOwnServersOnly() { ownServersOnly_ = true; }
  /// For a small picture that a stranger has named, wherever it lies: one that would take much memory isn't shown. The
  /// caller's stand-in stays in its place.
  void setSmall() { isSmall_ = true; }
  /// For a photo of the user's own, which may be larger than others'.
  void setOwn() { isOwn_ = true; }
  /// For a view that passes to another entry: nothing of the last one stays or comes late, also when the new one has no
  /// address. Until its picture is there the stand-in shows; "" for none. The same picture stays.
  void reuse(const std::string& standIn, const std::string& url);
  void LoadSpriteFrame(SpriteFrame* frame) { setSpriteFrame(frame); }

  enum class Progress { done, underWay, failed };
  /// Of the picture that was asked for last.
  Progress progress() const { return progress_; }

 protected:
  void onSizeChanged() override;

 private:
  /// A file that arrived. Temporary ones go with the last that holds them.
  using File = std::shared_ptr<const std::string>;
  static File hold(const std::string& path);

  void showDefault();
  std::string addressOf(const std::string& url) const;
  void download();
  /// Nothing more comes of what was asked for.
  void forget();
  void arrived(int code, const std::string& path);
  void decode();
  /// Fetches it anew, or the whole picture in place of one that has just come from the host's processing; when neither
  /// has helped, later.
  void dropDamaged(const File& file);
  void showStill(Texture* texture, const File& file);
  void showGif(CacheGifData* player, const File& file);
  void stopGif();
  /// Nothing once the view has ended or was given another address.
  template <class... Arguments>
  std::function<void(Arguments...)> ifStillWanted(std::function<void(Arguments...)> function);

  const bool showsDefault_;
  std::string nextUrl_;   // not begun yet
  std::string url_;       // on its way, or shown
  File file_;             // not decoded yet
  bool wasKept_ = false;  // it has been in the cache, maybe for months
  Callback callback_;
  Progress progress_ = Progress::done;
  bool keep_ = true;
  bool ownServersOnly_ = false;
  bool isSmall_ = false;
  bool isOwn_ = false;
  bool isGif_ = false;
  float retryIn_ = 0;  // seconds of being seen
  float pause_ = 0;    // the last one after what was no picture
  unsigned request_ = 0;
  RefPtr<Node> gif_;
  RefPtr<SpriteFrame> behindGif_;
};
