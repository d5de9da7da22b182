#include "server/bounded_http_server.h"

#include <chrono>

namespace services {

using std::chrono::steady_clock;

static constexpr std::chrono::seconds LongestArrival{10};  // for a whole request
static constexpr std::size_t LongestHeaders = 16 * 1024;  // bytes, including the request line

namespace {

// Stops reading when a limit is reached, which makes the library give up the request.
class BoundedStream final : public httplib::Stream {
 public:
  explicit BoundedStream(httplib::Stream& connection) : connection_(connection) {}
  void BeginBody() { inHeaders_ = false; }

  ssize_t read(char* to, std::size_t size) override {
    if (steady_clock::now() >= end_ || (inHeaders_ && headerBytes_ >= LongestHeaders)) return -1;
    const ssize_t count = connection_.read(to, size);
    if (count > 0) headerBytes_ += count;
    return count;
  }

  bool is_readable() const override { return connection_.is_readable(); }
  bool is_writable() const override { return connection_.is_writable(); }
  ssize_t write(const char* from, std::size_t size) override { return connection_.write(from, size); }
  void get_remote_ip_and_port(std::string& ip, int& port) const override {
    connection_.get_remote_ip_and_port(ip, port);
  }
  void get_local_ip_and_port(std::string& ip, int& port) const override { connection_.get_local_ip_and_port(ip, port); }
  socket_t socket() const override { return connection_.socket(); }

 private:
  httplib::Stream& connection_;
  const steady_clock::time_point end_ = steady_clock::now() + LongestArrival;
  bool inHeaders_ = true;
  std::size_t headerBytes_ = 0;
};

}  // namespace

bool BoundedHttpServer::process_and_close_socket(int socket) {
  const bool isAnswered = httplib::detail::process_client_socket(
      socket, read_timeout_sec_, read_timeout_usec_, write_timeout_sec_, write_timeout_usec_,
      [this](httplib::Stream& connection) {
        BoundedStream stream(connection);
        bool isClosed = false;
        return process_request(stream, true, isClosed, [&stream](httplib::Request& request) {
          stream.BeginBody();
          request.ranges.clear();  // the library would answer each of thousands of ranges with a copy of the whole
          request.headers.erase("Accept-Encoding");  // packing an answer costs fifty times as much as making it
        });
      });
  ::shutdown(socket, SHUT_RDWR);
  ::close(socket);
  return isAnswered;
}

}  // namespace services
