#pragma once
// Must equal the option with which the system's library was built.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <httplib.h>

#include <string>
#include <thread>

// A web server on this machine that ends with the object.
//   WebServer server;
//   server.Get("/news", [](const httplib::Request& request, httplib::Response& answer) { … });
//   AskWeb({.Address = server.Address("/news")})
class WebServer final : public httplib::Server {
 public:
  WebServer() : port_(bind_to_any_port("127.0.0.1")), thread_([this] { listen_after_bind(); }) {
    set_keep_alive_max_count(1);  // else the destructor waits for connections that are kept alive
  }
  ~WebServer() override {
    while (!is_running()) std::this_thread::yield();  // stop() has no effect before the server runs
    stop();
    thread_.join();
  }
  int Port() const { return port_; }
  std::string Address(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }

 private:
  int port_;
  std::thread thread_;
};
