#pragma once
#include <cstdint>
#include <memory>
#include <string>

namespace services {

class DatabasePool;

// The service over plain HTTP. A proxy in front of it adds TLS.
//   POST /ask   Authorization: Bearer TOKEN   {"procedure": "wallet", "arguments": {}, "id": "…"}
//   {"answer": {…}, "time": 1766470000.25}, or with the status of a refusal {"error": "Not enough coins", "time": …}
//   GET /time   {"time": …}: tells whether the service runs
// A request that is repeated with the same id, because its answer got lost, is booked once.
class HttpService {
 public:
  struct Settings {
    std::string Address = "127.0.0.1";
    int Port = 7350;  // 0: any free port
    int SignInsPerMinute = 60;  // limit for each address; a whole school may share one address
    int NewAccountsPerDay = 2000;  // limit for each address, as above
    int CodesPerTenMinutes = 10;  // limit for each address, and for each account
  };
  HttpService(DatabasePool& pool, const Settings& settings);  // throws InvalidOperation if the port is taken
  ~HttpService();  // finishes all requests first
  int Port() const;

 private:
  class Server;
  std::unique_ptr<Server> server_;
};

}  // namespace services
