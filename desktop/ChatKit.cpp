/*
 * Answers the client's calls to the Java messaging kit from conversations held in memory, and
 * calls the client's native functions as the kit would. A call runs from the Java table through a
 * weak pointer into the service, which changes the conversations of the account in user_ and posts
 * the reply to the main thread. Work that waits carries the account it was posted for and is
 * dropped if another is logged in by then. A login has to come first, since 0 in user_ means
 * nobody.
 */
#include "desktop/ChatKit.h"

#include <cmath>
#include <numbers>

#include "Android/Im.h"
#include "cn_norva_client_im_ImCore.h"
#include "core/Base.h"
#include "core/threads/Timing.h"
#include "demo/world/Players.h"
#include "java/JavaHost.h"
#include "protocol/WebProtocol1.h"
#include "streaming/demo/DemoService.h"
#include "voice/LocalEngine.h"

namespace {

using Message = ptc::ChatMessageEntity;

/// A Java text for the length of one call.
struct JavaText {
  explicit JavaText(const std::string& text) : handle(toJavaString(javaEnv(), text)) {}
  // A copy would delete the same local reference twice.
  JavaText(const JavaText&) = delete;
  ~JavaText() { javaEnv()->DeleteLocalRef(handle); }
  operator jstring() const { return handle; }
  const jstring handle;
};

Message said(const std::string& text) {
  Message message;
  message.set_type("Text");
  message.set_text(text);
  return message;
}

Message hummed(const std::string& transcript) {
  constexpr int seconds = 3, rate = gcloud_voice::kSpeechRate;
  constexpr double tune[] = {392, 440, 523, 440, 587, 523};
  gcloud_voice::Speech speech(seconds * rate);
  for (int i = 0; i < seconds * rate; ++i) {
    const double time = static_cast<double>(i) / rate;
    // The tune index moves on every half second: at 1.25 s it is 2, the note of 523 Hz. The first
    // sine falls to zero at those same moments, so that no note starts or ends with a click.
    speech[i] = static_cast<int16_t>(6000 * std::abs(std::sin(2 * std::numbers::pi * time)) *
                                     std::sin(2 * std::numbers::pi * tune[2 * i / rate] * time));
  }
  Message message = said(transcript);
  message.set_type("Voice");
  message.set_duration(seconds);
  message.set_uuid(gcloud_voice::LocalEngine::getInstance().publish(speech, transcript));
  return message;
}

Message invitationTo(const DiriziDara::NlsRoomInfo& info) {
  Message message = said("[房间邀请]快来和我一起玩《" + info.room.game.gameName + "》");
  message.set_isInvite(1);
  message.set_game_id(info.room.game.gameId);
  message.set_game_name(info.room.game.gameName);
  message.set_short_game_name(info.room.game.gameName);
  message.set_title_pic(info.room.game.titlePic);
  message.set_region_id(info.room.regionId);
  message.set_room_id(info.roomId);
  message.set_room_name(info.room.roomName);
  message.set_roompwd(info.roomPassword);
  return message;
}

Message advice(const std::string& text) {
  Message message = said(text);
  message.set_action_title("欢迎来到 Norva");
  message.set_action_tip("去找朋友");
  message.set_action_type(52);
  message.set_action_param(R"({"social_type":4})");
  return message;
}

}  // namespace

// Shared, so that the Java handlers and the posted work can hold it weakly and find out that it
// has gone.
class ChatKit::Service : public std::enable_shared_from_this<Service> {
 public:
  Service(std::string url, DiriziDara::DemoService& lobby) : url_(std::move(url)), lobby_(lobby) {}

  // An account's first login fills in its opening conversations; later ones find them as they were
  // left. user_ is set before that because keep() files messages under it.
  void logIn(int account) {
    user_ = account;
    if (!accounts_.contains(account)) {
      const int64_t now = getCurrentTime();
      keep(demo::assistant().id, advice("和朋友一起玩更开心。看看有哪些玩家值得关注吧！"), now - 2 * 24 * 3600);
      keep(demo::players()[0].id, said("昨天那一关你过了吗？"), now - 3600);
      keep(demo::players()[0].id, said("我卡在灯塔顶上了，求带！"), now - 3590);
      for (auto& [partner, conversation] : conversations()) conversation.unread = 0;
    }
    after(0, [] { Java_cn_norva_client_im_ImCore_LoginSuccess(javaEnv(), nullptr); });
  }
  void logOut() { user_ = 0; }

  void send(int partner, const std::string& json, const std::string& id) {
    Message message;
    // Not being logged in is tested first, so it gives 6014 even if the message is bad too. 6011
    // covers a partner id below 1 and JSON that can't be read; 0 lets the message through.
    const int status = user_ == 0 ? 6014 : partner <= 0 || !message.from_json(json) ? 6011 : 0;
    after(0, [=] {
      Java_cn_norva_client_im_ImCore_UpdateSendMsgStatus(javaEnv(), nullptr, JavaText(id), status,
                                                         JavaText(status ? "not sent" : ""));
    });
    if (status != 0) return;
    message.set_isSelf(1);
    message.set_send_status(0);
    message.set_timestamp(getCurrentTime());
    conversations()[partner].messages.push_back(message);
    // The answer is worked out when the 1.5 seconds are over, so a block made in the meantime
    // still stops it.
    if (demo::anyPlayer(partner).doing != demo::Doing::offline) after(1500, [this, partner] { answer(partner); });
  }

  /// Each conversation with its history; the last one says that the list is whole.
  void report() {
    after(0, [this] {
      size_t left = conversations().size();
      for (const auto& [partner, conversation] : conversations()) {
        ptc::userinfo user;
        demo::describePlayer(demo::anyPlayer(partner), url_, user);
        user.set_id(partner);
        user.set_unreadnum(conversation.unread);
        // back() needs a message: a conversation is made only where one is added at once.
        user.set_lastmsgtime(conversation.messages.back().get_timestamp());
        std::string history;
        for (const Message& message : conversation.messages)
          history += (history.empty() ? "" : ",") + message.to_json();
        Java_cn_norva_client_im_ImCore_ConverstionAndHistory(javaEnv(), nullptr, JavaText("[" + user.to_json() + "]"),
                                                             JavaText("[" + history + "]"), --left == 0);
      }
    });
  }

  void markRead(int partner) {
    // Indexing an unknown partner would make a conversation without messages, which report() can't
    // take.
    if (conversations().contains(partner)) conversations()[partner].unread = 0;
  }
  void erase(int partner) { conversations().erase(partner); }
  void block(int partner) {
    blocked_.emplace(user_, partner);
    erase(partner);
  }
  void unblock(int partner) { blocked_.erase({user_, partner}); }

 private:
  struct Conversation {
    std::vector<Message> messages;
    int unread = 0, answers = 0;
  };

  std::map<int, Conversation>& conversations() { return accounts_[user_]; }

  /// By the frame's clock; not for a user who has left.
  void after(int milliseconds, std::function<void()> work) {
    at(Clock::milliseconds() + milliseconds, user_, std::move(work));
  }
  void at(int64_t time, int user, std::function<void()> work) {
    // Posts itself again until the clock has reached the time: an answer asked for at 10000 ms
    // runs at the first turn that reads 11500 or more.
    postToMainThread([=, this, self = weak_from_this()] {
      // The expiry test has to come before user_ is read, as the service may be gone. An account
      // that left and came back in time still gets its work.
      if (self.expired() || user != user_) return;
      Clock::milliseconds() < time ? at(time, user, work) : work();
    });
  }

  // The reference points into the conversation's vector, so it holds only until the next message
  // is added or the conversation erased.
  const Message& keep(int partner, Message message, int64_t time) {
    message.set_from(partner);
    message.set_to(user_);
    message.set_isSelf(0);
    message.set_isread(0);
    message.set_timestamp(time);
    Conversation& conversation = conversations()[partner];
    ++conversation.unread;
    return conversation.messages.emplace_back(std::move(message));
  }

  Message nextAnswer(int partner) {
    if (partner == demo::assistant().id) return said("收到！也可以先到「常见问题」里找找答案。");
    // Counted per conversation: turns 0, 1 and 2 give text, voice and invitation, and the fourth
    // answer is text again. Erasing the conversation starts the count anew.
    const int turn = conversations()[partner].answers++ % 3;
    if (turn == 0) return said("在呢！刚打完一局。");
    if (turn == 1) return hummed("听听这段配乐，是不是很好听？");
    // A code other than 0 means there is no room to invite to, and a plain text goes out.
    const DiriziDara::NlsRoomInfo room = lobby_.roomOf(partner);
    return room.code == 0 ? invitationTo(room) : said("晚点一起玩吧。");
  }

  void answer(int partner) {
    if (blocked_.contains({user_, partner})) return;
    const std::string json = "[" + keep(partner, nextAnswer(partner), getCurrentTime()).to_json() + "]";
    Java_cn_norva_client_im_ImCore_MessageJson(javaEnv(), nullptr, JavaText(json));
  }

  const std::string url_;
  DiriziDara::DemoService& lobby_;
  int user_ = 0;
  std::map<int, std::map<int, Conversation>> accounts_;
  std::set<std::pair<int, int>> blocked_;
};

ChatKit::ChatKit(std::string url, DiriziDara::DemoService& lobby)
    : service_(std::make_shared<Service>(std::move(url), lobby)) {
  using Call = JavaHost::Call;
  // The handlers stay in the Java table after the kit has gone; lock() then fails and the call
  // does nothing. While one runs, it keeps the service alive.
  const auto offer = [this](const char* method, const std::string& arguments, auto work) {
    JavaHost::getInstance().set(java::im, method, "(" + arguments + ")V",
                                [work, weak = std::weak_ptr(service_)](const Call& call) {
                                  if (const auto service = weak.lock()) work(*service, call);
                                  return JavaHost::none();
                                });
  };
  const auto number = [](const Call& call, size_t index) { return std::atoi(call.text(index).c_str()); };
  const std::string text = "Ljava/lang/String;";
  offer("Login", "I" + text + text + text, [=](Service& kit, const Call& call) { kit.logIn(number(call, 2)); });
  offer("ImLogout", "", [](Service& kit, const Call&) { kit.logOut(); });
  offer("ImGetConversation", "", [](Service& kit, const Call&) { kit.report(); });
  offer("ImSendMessageToUser", text + text + text,
        [=](Service& kit, const Call& call) { kit.send(number(call, 0), call.text(1), call.text(2)); });
  for (const auto& [method, work] : {std::pair{"SetReadConverstation", &Service::markRead},
                                     {"DelConverstationById", &Service::erase},
                                     {"AddToBlackList", &Service::block},
                                     {"RemoveByBlackList", &Service::unblock}})
    offer(method, text, [=, work = work](Service& kit, const Call& call) { (kit.*work)(number(call, 0)); });
}

ChatKit::~ChatKit() = default;
