/*
 * Serves HTTP or HTTPS on the loopback address from a thread of its own, with a handler from the
 * test to decide each reply. libevent takes the connections, and every request is noted under a
 * lock before the handler sees it, so a test can read the list at any time. With a certificate
 * wanted, one is made on the spot and written to a file for the client. runUntil() is the other
 * half: it keeps the calling thread's posted work going while a test waits.
 */
#include "support/LocalServer.h"

#include <event2/buffer.h>
#include <event2/bufferevent.h>
#include <event2/bufferevent_ssl.h>
#include <event2/event.h>
#include <event2/http.h>
#include <event2/thread.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>

#include <chrono>
#include <csignal>
#include <cstdio>

#include "base/MainThread.h"

namespace {
constexpr long day = 24 * 60 * 60;

// Makes a certificate signed with its own key, issuer and subject being the same, so a client
// accepts it only if it is given the file written here.
void makeCertificate(SSL_CTX* context, const LocalServer::Certificate& wanted) {
  EVP_PKEY* key = EVP_RSA_gen(2048);
  X509* certificate = X509_new();
  // The field counts from zero: 2 means version 3, which extensions require.
  X509_set_version(certificate, 2);
  ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
  // Begins two days back so that an expired one, which ended a day ago, still has a start before
  // its end.
  X509_gmtime_adj(X509_getm_notBefore(certificate), -2 * day);
  X509_gmtime_adj(X509_getm_notAfter(certificate), wanted.isExpired ? -day : day);
  X509_set_pubkey(certificate, key);
  X509_NAME* name = X509_get_subject_name(certificate);
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
  X509_set_issuer_name(certificate, name);
  // Clients look for an address among the IP entries and for a name among the DNS ones, so the
  // first character decides: "localhost" becomes "DNS:localhost".
  const std::string host = (std::isdigit(wanted.host[0]) ? "IP:" : "DNS:") + wanted.host;
  X509_EXTENSION* hosts = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, host.c_str());
  X509_add_ext(certificate, hosts, -1);
  X509_sign(certificate, key, EVP_sha256());

  SSL_CTX_use_certificate(context, certificate);
  SSL_CTX_use_PrivateKey(context, key);
  if (FILE* file = std::fopen(wanted.file.c_str(), "w")) {
    PEM_write_X509(file, certificate);
    std::fclose(file);
  }
  // The context holds references of its own, and the certificate has copied the extension, so
  // these can go.
  X509_EXTENSION_free(hosts);
  X509_free(certificate);
  EVP_PKEY_free(key);
}
}  // namespace

struct LocalServer::Engine {
  Handler handler;
  event_base* loop = nullptr;
  evhttp* http = nullptr;
  SSL_CTX* tls = nullptr;
  mutable std::mutex mutex;
  std::vector<Request> requests;

  // Runs on the server's thread, and so does the handler: while it works, no other request is
  // answered.
  static void answer(evhttp_request* request, void* engine) {
    auto* self = static_cast<Engine*>(engine);
    evbuffer* input = evhttp_request_get_input_buffer(request);
    std::string body(evbuffer_get_length(input), '\0');
    evbuffer_remove(input, body.data(), body.size());
    const char* range = evhttp_find_header(evhttp_request_get_input_headers(request), "Range");
    const char* version = evhttp_find_header(evhttp_request_get_input_headers(request), "If-Range");
    char* address = nullptr;
    uint16_t port = 0;
    evhttp_connection_get_peer(evhttp_request_get_connection(request), &address, &port);
    size_t from = 0;
    // Only the start counts: "bytes=500-" gives 500, and without the header it stays 0.
    if (range) std::sscanf(range, "bytes=%zu", &from);
    const Request received{evhttp_request_get_uri(request), std::move(body), from, version ? version : "", port};
    {
      // Held just for the entry, so the handler may call requests() without a deadlock.
      std::lock_guard lock(self->mutex);
      self->requests.push_back(received);
    }
    const Reply reply = self->handler(received);
    if (reply.hangsUp)
      shutdown(bufferevent_getfd(evhttp_connection_get_bufferevent(evhttp_request_get_connection(request))), SHUT_RDWR);
    // Without a reply the request stays open, so the client waits, or sees the connection end if
    // it was shut down above.
    if (reply.never || reply.hangsUp) return;
    for (const auto& [name, value] : reply.headers)
      evhttp_add_header(evhttp_request_get_output_headers(request), name.c_str(), value.c_str());
    evbuffer_add(evhttp_request_get_output_buffer(request), reply.body.data(), reply.body.size());
    evhttp_send_reply(request, reply.status, "reply", nullptr);
  }

  static bufferevent* accept(event_base* loop, void* tls) {
    return bufferevent_openssl_socket_new(loop, -1, SSL_new(static_cast<SSL_CTX*>(tls)), BUFFEREVENT_SSL_ACCEPTING,
                                          BEV_OPT_CLOSE_ON_FREE);
  }
};

LocalServer::LocalServer(Handler handler, const Certificate* certificate) : engine_(new Engine) {
  // Must come before event_base_new(): only a base made afterwards has the locks that let the
  // destructor end the loop from another thread.
  evthread_use_pthreads();
  engine_->handler = std::move(handler);
  engine_->loop = event_base_new();
  engine_->http = evhttp_new(engine_->loop);
  if (certificate) {
    engine_->tls = SSL_CTX_new(TLS_server_method());
    makeCertificate(engine_->tls, *certificate);
    evhttp_set_bevcb(engine_->http, &Engine::accept, engine_->tls);
  }
  evhttp_set_gencb(engine_->http, &Engine::answer, engine_.get());
  evhttp_set_allowed_methods(engine_->http, EVHTTP_REQ_GET | EVHTTP_REQ_POST | EVHTTP_REQ_HEAD | EVHTTP_REQ_CONNECT);
  // Port 0 lets the system choose a free one, which getsockname() then tells for the URL.
  evhttp_bound_socket* socket = evhttp_bind_socket_with_handle(engine_->http, "127.0.0.1", 0);
  sockaddr_in address{};
  socklen_t size = sizeof(address);
  getsockname(evhttp_bound_socket_get_fd(socket), reinterpret_cast<sockaddr*>(&address), &size);
  url_ = (certificate ? "https://127.0.0.1:" : "http://127.0.0.1:") + std::to_string(ntohs(address.sin_port));
  thread_ = std::thread([this] {
    sigset_t brokenPipe;  // a client that hangs up is no reason to end
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
    event_base_loop(engine_->loop, EVLOOP_NO_EXIT_ON_EMPTY);
  });
}

LocalServer::~LocalServer() {
  event_base_loopexit(engine_->loop, nullptr);  // works, too, when the thread has not come to its loop yet
  thread_.join();
  // Only after the join, since the loop uses all of this until it returns. For plain HTTP `tls` is
  // null, which SSL_CTX_free() accepts.
  evhttp_free(engine_->http);
  event_base_free(engine_->loop);
  SSL_CTX_free(engine_->tls);
}

std::vector<LocalServer::Request> LocalServer::requests() const {
  std::lock_guard lock(engine_->mutex);
  return engine_->requests;
}

// Checks the condition before anything else, then runs posted work between checks. After 20
// seconds it returns false, so callers must look at the result.
bool runUntil(const std::function<bool()>& condition) {
  using namespace std::chrono;
  const auto end = steady_clock::now() + seconds(20);
  while (!condition()) {
    if (steady_clock::now() > end) return false;
    engine::runPosted();
    std::this_thread::sleep_for(microseconds(200));
  }
  return true;
}
