#pragma once
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "services/local/procedures.h"

namespace services {

// Answers many players at once. Each desk has its own way to the database; who finds none free waits.
class Desks {
 public:
  using Connect = std::function<std::unique_ptr<Database>()>;
  struct Settings {
    int Count = 8;
    bool OneWriter = false;  // for a database that lets others wait by letting them try again and again
  };
  // Connects at once: fails with DatabaseError when the database cannot be used.
  Desks(Connect connect, Settings settings);
  ~Desks();

  // From any thread. BackendError when it is refused, Unreachable when the database is in trouble.
  Json Answer(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now);

 private:
  struct Desk;
  std::unique_ptr<Desk> Take();
  void GiveBack(std::unique_ptr<Desk> desk);
  Json AnswerAt(Desk& desk, const std::string& procedure, const Json& arguments, const std::string& token,
                std::int64_t now);

  const Catalogue catalogue_;
  Connect connect_;
  Settings settings_;
  std::mutex mutex_, writing_;
  std::condition_variable freed_;
  std::vector<std::unique_ptr<Desk>> free_;
};

}  // namespace services
