/*
 * Supplies the table of records with four kinds: payments by balance, exchanged codes, recharges
 * and activities. Each class gives its columns to the base class and, in ask(), a function that
 * turns a record into texts. load() does what they share: it requests a page, works out the page
 * count, converts the records and hands the result to the owner's showPage(). The texts have to be
 * in the order of the columns, as the table matches them by index.
 */
#include "pay/records/PayHistoryLayers.h"

#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol3.h"
#include "ui/ServerRequest.h"

namespace {

using Texts = std::vector<std::string>;

/// In place of the last request.
template <class Request, class Show>
void load(PayHistoryBaseLayer* owner, int page, Show show) {
  Request request;
  request.set_rows(HistoryPage::rows);
  request.set_page(page);
  const auto take = [=](const typename Request::response& reply) {
    const auto& result = reply.get_result();
    // The count is of records, not pages, and is rounded up: 24 give (24 - 1) / 12 + 1 = 2 pages,
    // 25 give 3. A count of 0 is raised to 1, so an empty list still has one page.
    HistoryPage shown{
        std::max(result.get_page(), 1), (std::max(result.get_count(), 1) - 1) / HistoryPage::rows + 1, {}};
    // Replies name their list in one of two ways; the branch that doesn't fit the request isn't
    // instantiated.
    if constexpr (requires { result.get_payments(); })
      std::ranges::transform(result.get_payments(), std::back_inserter(shown.records), show);
    else
      std::ranges::transform(result.get_record(), std::back_inserter(shown.records), show);
    owner->showPage(shown);
  };
  loadPage(owner, request, take);
}

std::string priceText(int gold, int bean, int coin) {
  // The first amount that isn't 0 wins, so 5 beans and 3 coins show the beans alone. With three
  // zeros the item is free.
  return gold != 0   ? sf(tr("gold_num_d"), gold)
         : bean != 0 ? sf(tr("bean_num_d"), bean)
         : coin != 0 ? sf(tr("coin_num_d"), coin)
                     : tr("free_lab");
}

}  // namespace

PayCoinHistoryLayer::PayCoinHistoryLayer(Widget* tab)
    : PayHistoryBaseLayer(tab, {{"chargepoing_type_lab", 0, 211},
                                {"chargepoint_name_lab", 213, 553},
                                {"charge_price_lab", 768, 210},
                                {"payment_time_lab", 980, 319}}) {}

void PayCoinHistoryLayer::ask(int page) {
  const auto show = [](const auto& r) {
    // A currency missing from the record counts as 0, which lets priceText() go on to the next.
    return Texts{
        r.get_chargepoint_type(), r.get_chargepoint_name(),
        priceText(r.has_gold() ? r.get_gold() : 0, r.has_bean() ? r.get_bean() : 0, r.has_coin() ? r.get_coin() : 0),
        LongTime2YMDHM(r.get_create_time())};
  };
  load<ptc::get_coin_payment_list>(this, page, show);
}

PayCardHistoryLayer::PayCardHistoryLayer(Widget* tab)
    : PayHistoryBaseLayer(tab, {{"exchange_code_lab", 0, 336},
                                {"exchange_item_lab", 336, 489},
                                {"exchange_type_lab", 823, 181},
                                {"exchange_time_lab", 1004, 295}}) {}

void PayCardHistoryLayer::ask(int page) {
  const auto show = [](const auto& r) {
    // The code itself comes first here, and the name stands before the type, unlike in the list of
    // payments by balance.
    return Texts{r.get_card_id(), r.get_chargepoint_name(), r.get_chargepoint_type(),
                 LongTime2YMDHM(r.get_charge_time())};
  };
  load<ptc::get_card_payment_list>(this, page, show);
}

PayRmbHistoryLayer::PayRmbHistoryLayer(Widget* tab)
    : PayHistoryBaseLayer(tab, {{"order_no_lab", 0, 336},
                                {"chargepoint_name_lab", 336, 306},
                                {"recharge_type_lab", 642, 181},
                                {"recharge_g_lab", 823, 181},
                                {"payment_time_lab", 1004, 295}}) {}

void PayRmbHistoryLayer::ask(int page) {
  const auto show = [](const auto& r) {
    // This list shows the gold even when it is 0 or missing, not the text for free items.
    return Texts{r.get_order_id(), r.get_good_name(), r.get_pay_channel(),
                 sf(tr("gold_num_d"), r.has_gold() ? r.get_gold() : 0), LongTime2YMDHM(r.get_payment_time())};
  };
  load<ptc::get_rmb_payment_list>(this, page, show);
}

PayActivityHistory::PayActivityHistory(Widget* tab)
    : PayHistoryBaseLayer(tab, {{"activity_name", 0, 382},
                                {"activity_pay", 384, 210},
                                {"activity_get", 596, 382},
                                {"activity_time", 980, 321}}) {}

void PayActivityHistory::ask(int page) {
  const auto show = [](const auto& r) {
    // Payment and income are passed on as the service words them; only the time is formatted here.
    return Texts{r.get_activity_name(), r.get_payment(), r.get_income(), LongTime2YMDHM(r.get_create_time())};
  };
  load<ptc::GetActivityHistoryList>(this, page, show);
}
