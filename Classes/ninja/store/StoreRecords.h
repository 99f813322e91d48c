#pragma once

// What the store's parts hand to each other, and how they ask the service.

#include "core/Global.h"
#include "core/events/Ninja.h"
#include "ninja/cards/NinjaRules.h"
#include "pay/Buy.h"
#include "protocol/AllProtocols.h"

/// What the user got from a draw or a scroll, with the pictures of the buttons below it.
using DrawResult = ptc::NinjaStoreChouTenTime::response::data;
using Prize = DrawResult::info;
using BoardPrize = ptc::NinjaStoreInfo1::prize;
using SoulOffer = ptc::NinjaStoreInfo2::soul;
using ScrollOffer = ptc::NinjaStoreInfo3::scroll;
using OwnScroll = ptc::NinjaStoreInfo4::scroll;

namespace events {

/// Asks for the store as the service has it now; the function is called once it is on show.
inline constexpr EventOf<std::function<void()>> readNinjaStore{"readNinjaStore"};
/// Asks for so many draws: 1 or 10.
inline constexpr EventOf<int> NINJASTORETRUN_CHOU{"NINJASTORETRUN_CHOU"};
inline constexpr EventOf<> NINJASTORE_DAILYLUCK_TRUE_CHOU_START{"NINJASTORE_DAILYLUCK_TRUE_CHOU_START"};
inline constexpr EventOf<> NINJASTORE_DAILYLUCK_TRUE_CHOU_END{"NINJASTORE_DAILYLUCK_TRUE_CHOU_END"};
/// What the next draw costs.
inline constexpr EventOf<ptc::NinjaStoreButton> NINJASTORE_DAILYLUCK_CHOU_ONE_REFRESH{
    "NINJASTORE_DAILYLUCK_CHOU_ONE_REFRESH"};
inline constexpr EventOf<ptc::NinjaStoreButton> NINJASTORE_DAILYLUCK_CHOU_TEN_REFRESH{
    "NINJASTORE_DAILYLUCK_CHOU_TEN_REFRESH"};
/// Asks for a board with other prizes.
inline constexpr EventOf<> NINJASTORE_DAILYLUCK_REFRESH{"NINJASTORE_DAILYLUCK_REFRESH"};
inline constexpr EventOf<ptc::NinjaStoreRefresh::response> NINJASTORE_DAILYLUCK_REFRESH_END{
    "NINJASTORE_DAILYLUCK_REFRESH_END"};
inline constexpr EventOf<ptc::NinjaStoreBuySoul::response> NINJASTORE_BUY_CHIP_SUCCESS{"NINJASTORE_BUY_CHIP_SUCCESS"};
/// The scroll's place among the user's.
inline constexpr EventOf<int> NINJASTOREOPEN_SCROLL_SUCCESS{"NINJASTOREOPEN_SCROLL_SUCCESS"};

}  // namespace events

/// With what all requests of the store say of the client.
template <class Request>
Request storeRequest() {
  Request request;
  request.set_version(Global::getVersionCode());
  request.set_pid(Global::getChannelName());
  if constexpr (requires { request.set_odditional_info({}); }) request.set_odditional_info(actionScene());
  return request;
}

/// Several records describe a prize by the same fields.
template <class Record>
Prize prizeOf(const Record& record) {
  Prize prize;
  if constexpr (requires { record.get_position(); }) prize.set_position(record.get_position());
  prize.set_type(record.get_type());
  prize.set_star(record.get_star());
  prize.set_chip(record.get_chip());
  prize.set_pic(record.get_pic());
  prize.set_name(record.get_name());
  return prize;
}
