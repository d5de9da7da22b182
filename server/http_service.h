#pragma once
#include <cstdint>
#include <memory>
#include <string>

namespace services {

class Desks;

// The service as others reach it, in plain HTTP: whatever ends TLS stands before it.
//   POST /ask   Authorization: Bearer TOKEN   {"procedure": "wallet", "arguments": {}, "id": "…"}
//   {"answer": {…}, "time": 1766470000.25}, or with the status of a refusal {"error": "Not enough coins", "time": …}
//   GET /time   {"time": …}: whether it is there
// Who asks again under the same id, because the answer got lost, has the same done once.
class HttpService {
 public:
  struct Settings {
    std::string Address = "127.0.0.1";
    int Port = 7350;  // 0: any that is free
    int SignInsPerMinute = 60;  // from one address, behind which a whole school may sit
    int CodesPerTenMinutes = 10;  // that one address or one account may try
  };
  HttpService(Desks& desks, const Settings& settings);  // InvalidOperation when the port is taken
  ~HttpService();  // what was asked is still answered
  int Port() const;

 private:
  class Server;
  std::unique_ptr<Server> server_;
};

}  // namespace services
