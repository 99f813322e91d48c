#include <set>

#include "demo/Actions.h"
#include "demo/world/Account.h"
#include "protocol/WebProtocol4.h"
#include "protocol/WebProtocol5.h"

// What makes and secures an account: codes, passwords, bindings, devices.

namespace demo {

namespace {

constexpr const char* kCode = "1234";

struct Codes {
  std::set<std::string> sentTo;
};
struct WeChatScan {
  int pollsLeft = 0;
};

bool isRightCode(const Query& query, const State& state, const std::string& receiver) {
  return query.text("verify_code") == kCode && state.part<Codes>().sentTo.contains(receiver);
}

bool isRightAnswer(const Query& query, const Account& account) {
  return !account.question.empty() && query.text("safe_question") == account.question &&
         account.answer.is(query.text("answer"));
}

template <class Reply>
void refuseCode(Reply& reply) {
  refuse(reply, -110, "验证码不正确");
}

template <class Reply>
void sendCodeToNew(const std::string& name, State& state, Reply& reply) {
  if (findAccount(state, name)) return refuse(reply, -107, "该账号已被注册");
  state.part<Codes>().sentTo.insert(name);
}

template <class Reply>
void answerWithLogin(const State& state, Reply& reply) {
  typename Reply::user_info user;
  describeLogin(state, user);
  reply.set_user_info(user);
}

void sendCode(const Query& query, State& state, ptc::GetVerifyCode::response& reply) {
  constexpr int registration = 1, binding = 4;
  const std::string name = query.text("username");
  if (query.number("type") == registration || query.number("type") == binding) return sendCodeToNew(name, state, reply);
  const Account* account = findAccount(state, name);
  if (!account) return refuse(reply, -109, "账号不存在");
  if (!refuseBanned(*account, reply)) state.part<Codes>().sentTo.insert(name);
}

void sendCodeAfterProof(const Query& query, State& state, ptc::getverifycodeex::response& reply) {
  if (query.fields.contains("answer")) {
    if (!isRightAnswer(query, currentAccount(state))) return refuse(reply, -111, "密保答案不正确");
  } else if (!isRightCode(query, state, query.text("username_for5"))) {
    return refuseCode(reply);
  }
  sendCodeToNew(query.text("username"), state, reply);
}

void checkCode(const Query& query, State& state, ptc::verifypeq::response& reply) {
  if (!isRightCode(query, state, query.text("username"))) refuseCode(reply);
}

void bindContact(const Query& query, State& state, ptc::VerifyVerifyCode::response& reply) {
  const std::string name = query.text("username");
  if (!isRightCode(query, state, name)) return refuseCode(reply);
  if (query.action == "User/reg")
    switchAccount(state, addAccount(state));
  else if (query.text("logintoken").empty())
    return refuse(reply, -1024, "请先登录");
  Account& account = currentAccount(state);
  (name.find('@') == std::string::npos ? state.phone : account.email) = name;
  if (query.fields.contains("password")) account.password.set(query.text("password"));
  answerWithLogin(state, reply);
}

void setPassword(const Query& query, State& state, ptc::VerifyVerifyCode::response& reply) {
  Account* account = findAccount(state, query.text("username"));
  if (!account) return refuse(reply, -109, "账号不存在");
  if (query.fields.contains("old_pass")) {
    if (!account->password.is(query.text("old_pass"))) return refuse(reply, -107, "原密码不正确");
  } else if (query.fields.contains("answer")) {
    if (!isRightAnswer(query, *account)) return refuse(reply, -111, "密保答案不正确");
  } else if (!isRightCode(query, state, query.text("username"))) {
    return refuseCode(reply);
  }
  account->password.set(query.text("password"));
  switchAccount(state, *account);
  reply.set_msg("密码已重置");
  answerWithLogin(state, reply);
}

void listQuestions(const Query&, State&, ptc::GetQuestionList::response& reply) {
  int id = 0;
  for (const char* text :
       {"你最喜欢的游戏是什么？", "你的小学叫什么名字？", "你的第一只宠物叫什么？", "你出生在哪座城市？"}) {
    auto& question = reply.get_all_safe_question().emplace_back();
    question.set_id(++id);
    question.set_safe_question(text);
  }
}

// --- WeChat: somebody scans the code a few seconds after it is shown

void showWeChatCode(const Query&, State& state, ptc::get_bind_wxcode::response& reply) {
  state.part<WeChatScan>().pollsLeft = 3;
  ptc::get_bind_wxcode::response::qrcode_info code;
  code.set_qrcode_image_url(state.picture("account/wechat"));
  reply.set_qrcode_info(code);
}

void tellWeChatResult(const Query&, State& state, ptc::get_bind_wx_result::response& reply) {
  if (state.part<WeChatScan>().pollsLeft-- > 0) return refuse(reply, -1, "等待扫码…");
  ptc::get_bind_wx_result::response::info result;
  result.set_wechat_nickname(currentAccount(state).weChatName = kWeChatName);
  reply.set_data(result);
}

void bindWeChatApp(const Query&, State& state) {
  state.part<WeChatScan>().pollsLeft = 0;
}

void unbindWeChat(const Query&, State& state) {
  currentAccount(state).weChatName.clear();
}

// --- Devices

void listDevices(const Query&, State& state, ptc::device_list::response& reply) {
  for (const Account::Device& known : currentAccount(state).devices) {
    auto& device = reply.get_devices().emplace_back();
    device.set_id(known.id);
    device.set_name(known.name);
    device.set_client_type(known.type);
    device.set_last_login_time(std::time(nullptr) - known.daysAgo * 24 * 3600);
  }
}

void renameDevice(const Query& query, State& state) {
  for (Account::Device& device : currentAccount(state).devices)
    if (device.id == query.number("targetdeviceid")) device.name = query.text("newname");
}

void unbindDevice(const Query& query, State& state) {
  std::erase_if(currentAccount(state).devices,
                [&](const Account::Device& device) { return device.id == query.number("unbinddeviceid"); });
}

}  // namespace

void addSafetyActions(Actions& actions) {
  actions.add("User/get_verify_code", replying(sendCode));
  actions.add("User/get_verify_code_ex", replying(sendCodeAfterProof));
  actions.add("User/check_verify_code", replying(checkCode));
  actions.add("User/reg", replying(bindContact));
  actions.add("User/Bind", replying(bindContact));
  actions.add("User/set_password", replying(setPassword));
  actions.add("User/all_safe_question", replying(listQuestions));
  actions.add("Wechat/get_qrcode", replying(showWeChatCode));
  actions.add("WechatInfo/get_bind_wechat_res", replying(tellWeChatResult));
  actions.add("WechatInfo/wechat_bind_app", doing(bindWeChatApp));
  actions.add("WechatInfo/unbind_wechat", doing(unbindWeChat));
  actions.add("Client/device_list", replying(listDevices));
  actions.add("Client/device_rename", doing(renameDevice));
  actions.add("Client/device_unbind", doing(unbindDevice));
  // Success means that a change needs a proof.
  actions.acknowledge({"User/check_is_verify", "Banned/appeal"});
}

}  // namespace demo
