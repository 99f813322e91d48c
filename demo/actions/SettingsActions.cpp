/*
 * Answers the help, feedback and version requests, mostly from fixed texts. The questions also
 * become small web pages that the state serves, and the version reply depends on the account and
 * on whether Installation has a channel. What is sent as feedback is not kept.
 */
#include "demo/Actions.h"
#include "demo/world/Account.h"
#include "demo/world/Installation.h"
#include "demo/world/Package.h"

namespace demo {

namespace {

struct Question {
  const char *category, *title, *answer;
};
// Questions of one category must stand together, because listQuestions compares each with the
// category it opened last; a stray one would open a second group of the same title.
constexpr Question kQuestions[] = {
    {"开始游戏", "需要什么样的网络？", "建议使用 5 GHz 的无线网络或网线，带宽不低于 10 Mbps。"},
    {"开始游戏", "为什么要排队？", "游戏服务器都在使用中时需要排队，会员可以优先进入。"},
    {"开始游戏", "可以用手柄吗？", "连接后即可使用，也可以把手机当作手柄。"},
    {"存档", "进度会保存吗？", "退出游戏时，进度会自动存到云端。"},
    {"付费", "金币和云币有什么区别？", "金币通过充值获得，云币通过签到和任务获得。"}};

void listQuestions(const Query&, State& state, ptc::faqlist::response& reply) {
  auto& categories = reply.get_question();
  int id = 0;
  for (const Question& question : kQuestions) {
    if (categories.empty() || categories.back().get_title() != question.category)
      categories.emplace_back().set_title(question.category);
    auto& record = categories.back().get_question_detail().emplace_back();
    // Counts on across categories, so the question about saves is 4 and its page is /questions/4.
    // Starting again in each category would give several questions the same path.
    record.set_id(std::to_string(++id));
    record.set_title(question.title);
    record.set_desc(question.answer);
    record.set_link_url(
        state.serve("/questions/" + record.get_id(), "text/html; charset=utf-8",
                    std::string("<title>") + question.title + "</title><p>" + question.answer + "</p>"));
  }
}

void listFeedbackKinds(const Query&, State&, ptc::GetFeedBackList::response& reply) {
  for (const char* kind : {"游戏问题", "画面与网络", "充值与购买", "功能建议"}) {
    reply.get_feedback_type().emplace_back().set_content(kind);
    // The size after adding gives ids from 1 to 4, so the selected 1 below is the first kind.
    reply.get_feedback_type().back().set_id(static_cast<int>(reply.get_feedback_type().size()));
  }
  reply.set_selected(1);
}

void takeFeedback(const Query&, State&, ptc::submitadvise::response& reply) {
  reply.set_msg("已收到，感谢你的反馈");
}

/// The client that asks is the latest, except for the user who has been away.
void showVersions(const Query& query, State& state, ptc::updateinfo::response& reply) {
  ptc::updateinfo::response::version::verinfo own;
  own.set_ver(query.number("ver"));
  own.set_desc("1. 存档可以添加备注\n2. 串流更流畅");
  ptc::updateinfo::response::version versions;
  versions.set_current(own);
  // Starts as a copy, so both versions are usually equal. If the condition below holds, a client
  // that sends 120 is told of 121 and where to fetch it.
  auto latest = own;
  if (state.accountId == kReturningAccount && !state.part<Installation>().channel.empty()) {
    latest.set_ver(own.get_ver() + 1);
    latest.set_name("新版本");
    latest.set_desc("1. 好友可以互赠游戏时间\n2. 旧版本即将停止服务");
    latest.set_url(servePackage(state));
    latest.set_force_update(2);
  }
  versions.set_latest(latest);
  reply.set_ver(versions);
}

}  // namespace

void addSettingsActions(Actions& actions) {
  actions.add("Question/get_all_question_v20", replying(listQuestions));
  actions.add("UserFeedback/get_feedback_type", replying(listFeedbackKinds));
  actions.add("UserFeedback/user_feedback", replying(takeFeedback));
  actions.add("Anony/client_ver", replying(showVersions));
  actions.acknowledge({"question/is_useful_v20"});
}

}  // namespace demo
