#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

class AdvertFetch;

/// Fills the places that the service leaves for adverts in a page of videos, and drops those for which there is none.
/// One page at a time.
class ListAdverts : public Node {
 public:
  using Page = std::vector<ptc::GameShortVideoEntity>;
  static ListAdverts* create() { return make<ListAdverts>(); }
  bool init() override;

  /// A phone fetches adverts first, for a few seconds at most. `shownAt` tells the statistics which list it is.
  void fill(Page page, int shownAt, std::function<void(const Page&)> done);

 private:
  AdvertFetch* fetch_ = nullptr;
};

inline bool isAdvert(const ptc::GameShortVideoEntity& entry) {
  return entry.get_id() < 1;
}
