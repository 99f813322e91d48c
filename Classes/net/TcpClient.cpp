/*
 * Carries bytes between a connected socket and a subclass with two threads. The reader passes on
 * what arrives; write() only fills a buffer, which the writer empties into the socket. The mutex
 * guards that buffer and the condition wakes the writer. stop() clears the running flag, shuts the
 * socket down and joins both threads before it frees what they use.
 */
#include "net/TcpClient.h"

#include <sys/socket.h>
#include <unistd.h>

#include "net/Fifo.h"

namespace {
constexpr int bufferSize = 10'240;
constexpr int chunkSize = 4'096;
}  // namespace

TcpClient::~TcpClient() {
  if (socket_ > 0) stop();
}

bool TcpClient::start(int socket) {
  LOG(INFO) << "TcpClient::start";
  // Descriptor 0 counts as no socket. A refused socket isn't taken over.
  if (socket_ > 0 || socket < 1) {
    LOG(ERROR) << "TcpClient::start[error socket => " << socket_ << ", " << socket << "]";
    return false;
  }
  socket_ = socket;
  sendBuffer_ = fifo_alloc(bufferSize);
  // Set before the threads start, as both end when they find it false.
  running_ = true;
  reader_ = std::thread([this, socket] { readAll(socket); });
  writer_ = std::thread([this, socket] { writeAll(socket); });
  LOG(INFO) << "TcpClient::start success";
  return true;
}

void TcpClient::stop() {
  LOG(INFO) << "TcpClient::stop";
  if (socket_ <= 0) {
    LOG(WARNING) << "TcpClient::stop[error socket =>" << socket_ << "]";
    return;
  }
  {
    // Under the lock, so that the writer can't miss the wake-up between its check and its wait.
    std::lock_guard lock(sendMutex_);
    running_ = false;
  }
  sendWake_.notify_one();
  // Wakes a thread that blocks in recv() or send(); without it join() could wait forever.
  shutdown(socket_, SHUT_RDWR);
  LOG(INFO) << "TcpClient::stop[waiting for read thread stoped]";
  reader_.join();
  LOG(INFO) << "TcpClient::stop[read thread stoped]";
  LOG(INFO) << "TcpClient::stop[waiting for write thread stoped]";
  writer_.join();
  LOG(INFO) << "TcpClient::stop[write thread stoped]";
  close(socket_);
  socket_ = 0;
  fifo_free(sendBuffer_);
  sendBuffer_ = nullptr;
  LOG(INFO) << "TcpClient::stop[success]";
}

bool TcpClient::write(const char* data, int length) {
  {
    std::lock_guard lock(sendMutex_);
    // After stop() the flag is false, so the freed buffer isn't touched.
    if (!running_ || fifo_space(sendBuffer_) < length) return false;
    fifo_write(sendBuffer_, data, length);
  }
  sendWake_.notify_one();
  return true;
}

void TcpClient::readAll(int socket) {
  char chunk[chunkSize];
  while (running_) {
    const auto received = static_cast<int>(recv(socket, chunk, sizeof chunk, 0));
    if (received > 0) {
      onRead(chunk, received);
      continue;
    }
    shutdown(socket, SHUT_RDWR);  // stop() closes it: until then its number stays taken
    if (running_) onDisconnect(received);
    return;
  }
}

void TcpClient::writeAll(int socket) {
  char chunk[chunkSize];
  while (true) {
    int length = 0;
    {
      std::unique_lock lock(sendMutex_);
      sendWake_.wait(lock, [this] { return !running_ || fifo_size(sendBuffer_) > 0; });
      // What is still queued at a stop is dropped.
      if (!running_) return;
      // Copied out in pieces of up to 4096 bytes, so that write() needn't wait for the network.
      length = fifo_read(sendBuffer_, chunk, sizeof chunk);
    }
    for (int sent = 0; sent < length;) {
      // A closed peer gives an error here instead of a SIGPIPE, which would end the process.
      // send() may also take only a part, hence the loop.
      const auto result = static_cast<int>(send(socket, chunk + sent, length - sent, MSG_NOSIGNAL));
      if (result <= 0) return;  // the reader tells
      sent += result;
    }
  }
}
