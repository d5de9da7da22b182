#pragma once
#include "server/http_library.h"

namespace services {

// An HTTP server that also limits how long a whole request may take to arrive, and the size of its headers. The library
// itself only limits the pause between two bytes and the size of a body. Answers one request for each connection.
class BoundedHttpServer final : public httplib::Server {
 private:
  bool process_and_close_socket(int socket) override;
};

}  // namespace services
