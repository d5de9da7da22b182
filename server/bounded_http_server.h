#pragma once
#include <semaphore>

#include "server/http_library.h"

namespace services {

// An HTTP server that also limits how long a whole request may take to arrive, and the size of its headers. The library
// itself only limits the pause between two bytes and the size of a body. Answers one request for each connection.
class BoundedHttpServer final : public httplib::Server {
 private:
  bool process_and_close_socket(int socket) override;
};

// Takes in a connection only when a thread is free for it. The library's own queue takes in all, each with an open
// file, until there are no more; here the others wait in the system, which refuses those that are too many.
class BoundedThreads final : public httplib::TaskQueue {
 public:
  explicit BoundedThreads(int count) : threads_(count), free_(count) {}
  void enqueue(std::function<void()> answer) override {
    free_.acquire();
    threads_.enqueue([this, answer = std::move(answer)] {
      answer();
      free_.release();
    });
  }
  void shutdown() override { threads_.shutdown(); }

 private:
  httplib::ThreadPool threads_;
  std::counting_semaphore<> free_;
};

}  // namespace services
