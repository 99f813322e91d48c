/*
 * Sends reports that nobody waits for, through a request owner that lives as long as the process.
 * A flag that the service sets by its answer decides whether user actions are reported; shares and
 * info ads go out regardless of it.
 */
#include "core/Analytics.h"

#include "core/Global.h"
#include "core/Utils.h"
#include "core/text/Encoding.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "protocol/WebProtocol5.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol7.h"

Lifetime& clientRequests() {
  // Never destroyed, so no request is cut off by the order in which statics end.
  static auto& requests = *new Lifetime;
  return requests;
}

void NorvaAnalytics(int action, const std::string& content) {
  constexpr int limitedSteps = 100;  // of a new installation's
  // Comes before the counters, so an action that isn't reported uses up no step.
  if (!Utils::CanReportNorvaAnalytics) return;
  ptc::NorvaStatistics request;
  static int _NorvaStatisticsStep = 0;
  request.set_action_step(++_NorvaStatisticsStep);
  request.set_action_id(action);
  request.set_ver(Global::getVersionCode());
  request.set_open_time(UserProfile::GetClientStartCount());
  if (!content.empty()) request.set_action_content(UrlEncode(content));
  if (MyUser::getAccountID() > 0) request.set_account_id(MyUser::getAccountID());
  // The saved count rises with each report up to the limit: at 99 the report carries 100, and from
  // then on none has this field.
  if (const int count = UserProfile::GetLimitStepCount(); count < limitedSteps) {
    UserProfile::SetLimitStepCount(count + 1);
    request.set_limit_step(count + 1);
  }
  sendReport(request);
}

void CanReportNorvaAnalytics() {
  ptc::GetCanReportNorvaAnalytics request;
  request.set_pid(Global::getChannelName());
  ptc::send(clientRequests(), request, [](int code, const std::string&, const auto* reply) {
    // A failed request leaves the flag as it was.
    if (code == 0) Utils::CanReportNorvaAnalytics = reply->get_ret() != 0;
  });
}

void ShareContentSuccess(const std::string& type, const std::string& id) {
  ptc::ShareSuccessHttp request;
  request.set_type(UrlEncode(type));
  request.set_id(UrlEncode(id));
  sendReport(request);
}

void InfoAdAnalytics(int source) {
  ptc::ReportInfoStatistics request;
  request.set_source(source);
  sendReport(request);
}
