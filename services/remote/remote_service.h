#pragma once
#include <set>

#include "services/backend/connection.h"

namespace services {

// The backend at a web address, shared by several devices. Requests are sent one after the other, to keep their order.
// Only changes of purse or bag that got no answer are tried again after the others.
class RemoteService final : public Connection {
 public:
  explicit RemoteService(std::string address);  // "https://play.example.org"; plain http only on this machine
  const std::string& Name() const override;

  engine::Task<Json> Ask(std::string procedure, Json arguments, std::string token) override;
  bool Online() const override { return online_; }  // false once the service answers nothing any more
  bool IsShared() const override { return true; }
  engine::Task<> CheckConnection() override;

 private:
  engine::Task<Json> Send(std::string procedure, std::string body, std::string token);
  engine::Task<bool> IsThere();
  engine::Task<> GoOffline();  // checks again and again until the service is back
  void ReadTime(const Json& answer);

  std::string address_;
  bool online_ = true;
  std::int64_t last_ = 0;
  std::set<std::int64_t> open_;  // ids of requests that are not answered yet
};

}  // namespace services
