#pragma once
#include <set>

#include "services/backend/connection.h"

namespace services {

// A backend that several players and devices share, reached over the web. One request after another is on its way, so
// that none overtakes.
class RemoteService final : public Connection {
 public:
  explicit RemoteService(std::string address);  // "https://play.example.org", or http to this machine
  const std::string& Name() const override;

  engine::Task<Json> Ask(std::string procedure, Json arguments, std::string token) override;
  bool Online() const override { return online_; }  // until a request gets no answer
  bool IsShared() const override { return true; }
  engine::Task<> LookAgain() override;

 private:
  engine::Task<Json> Send(std::string procedure, std::string body, std::string token);
  engine::Task<> GoOffline();  // until it answers again
  void HearTime(const Json& answer);

  std::string address_;
  bool online_ = true;
  std::int64_t last_ = 0;
  std::set<std::int64_t> open_;  // requests without an answer
};

}  // namespace services
