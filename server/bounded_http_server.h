#pragma once
// As the system's library was built.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <httplib.h>

namespace services {

// The library limits the pause between two bytes, and the length of a body. This server also limits how long a whole
// request takes to arrive, and the length of its headers. It answers one request on each connection.
class BoundedHttpServer final : public httplib::Server {
 private:
  bool process_and_close_socket(int socket) override;
};

}  // namespace services
