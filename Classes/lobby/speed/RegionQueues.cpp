/*
 * Polls the lobby for the state of all regions and gives each listener its own region's entry from
 * every answer.
 */
#include "lobby/speed/RegionQueues.h"

#include "lobby/NLS.h"

using namespace DiriziDara;

void pollRegionQueues(Node* node) {
  const auto ask = [](float) { NLS::getInstance()->RequestAllRegionStatus(); };
  node->schedule("region queues", ask, 1);
  ask(0);
}

void onRegionQueue(Node* node, int region, std::function<void(const NlsRegionStatus*)> function) {
  on<I_NlsNotify::kAllRegionStatus>(node, [region, function = std::move(function)](const NlsAllRegionStatus& all) {
    const auto status = std::ranges::find(all.regions, region, &NlsRegionStatus::regionId);
    // The pointer leads into the answer, so don't keep it after the call.
    function(status == all.regions.end() ? nullptr : &*status);
  });
}
