#pragma once
#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <semaphore>
#include <vector>

#include "services/local/procedures.h"

namespace services {

// Answers the requests of many players at once. Each place of the pool has its own connection to the database; requests
// wait for a free one.
class DatabasePool {
 public:
  using Connect = std::function<std::unique_ptr<Database>()>;
  struct Settings {
    int Count = 8;
    bool OneWriter = false;  // one write at a time, for databases in which waiting writers try again and again
  };
  // Connects at once, and throws DatabaseError if the database cannot be used, and NotFound without assets/services/:
  // the shop would be empty, and players would get no gifts.
  DatabasePool(Connect connect, Settings settings);
  ~DatabasePool();
  int Count() const { return settings_.Count; }

  // All can be called from any thread, and throw Unreachable if the database fails. HasAccount and Answer throw
  // BackendError if the request is refused.
  Caller WhoAsks(const std::string& token, std::int64_t now);
  bool HasAccount(const Json& signIn);
  Json Answer(const std::string& procedure, const Json& arguments, const Caller& caller, std::int64_t now);

 private:
  struct Place;  // a connection with its Procedures
  std::unique_ptr<Place> Take();
  void GiveBack(std::unique_ptr<Place> place);
  // Calls `work` with the Procedures of a free place, and again if the database fails. `name` is for the log.
  template <class Work>
  auto WithFreeDatabase(const std::string& name, bool writes, Work work);

  const Catalogue catalogue_{true};
  Connect connect_;
  Settings settings_;
  std::mutex mutex_, writing_;
  std::counting_semaphore<> bags_{3};  // how many may be read at a time: full ones would keep all processors busy
  std::condition_variable freed_;
  std::vector<std::unique_ptr<Place>> free_;
};

}  // namespace services
