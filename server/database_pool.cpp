#include "server/database_pool.h"

#include "engine/log/log.h"
#include "services/backend/backend_error.h"

namespace services {

static constexpr int MostTries = 4;
static constexpr std::chrono::seconds LongestWait{5};  // for a free database, or for the turn to read a bag
static constexpr const char* TooMuch = "The service has too much to do";

struct DatabasePool::Place {
  std::unique_ptr<services::Database> Database;
  std::unique_ptr<services::Procedures> Procedures;  // null until it is connected

  void Open(const Connect& connect, const Catalogue& catalogue) {
    Database = connect();
    Procedures = std::make_unique<services::Procedures>(*Database, catalogue, services::Procedures::For::Everybody);
  }
  void Close() {
    Procedures.reset();
    Database.reset();
  }
};

DatabasePool::DatabasePool(Connect connect, Settings settings) : connect_(std::move(connect)), settings_(settings) {
  for (int i = 0; i < settings_.Count; ++i) free_.push_back(std::make_unique<Place>());
  free_.back()->Open(connect_, catalogue_);  // connects one now, to find out whether the database works
}
DatabasePool::~DatabasePool() = default;

std::unique_ptr<DatabasePool::Place> DatabasePool::Take() {
  std::unique_lock lock(mutex_);
  if (!freed_.wait_for(lock, LongestWait, [this] { return !free_.empty(); })) throw Unreachable(TooMuch);
  std::unique_ptr<Place> place = std::move(free_.back());
  free_.pop_back();
  return place;
}
void DatabasePool::GiveBack(std::unique_ptr<Place> place) {
  {
    const std::lock_guard lock(mutex_);
    free_.push_back(std::move(place));
  }
  freed_.notify_one();
}

template <class Work>
auto DatabasePool::WithFreeDatabase(const std::string& name, bool writes, Work work) {
  struct Lease {
    DatabasePool& Pool;
    std::unique_ptr<Place> Taken = Pool.Take();
    ~Lease() { Pool.GiveBack(std::move(Taken)); }
  } const lease{*this};
  Place& place = *lease.Taken;
  std::unique_lock writer(writing_, std::defer_lock);
  if (settings_.OneWriter && writes) writer.lock();
  for (int tries = 1;; ++tries) {
    try {
      if (!place.Procedures) place.Open(connect_, catalogue_);
      return work(*place.Procedures);
    } catch (const DatabaseError& error) {
      // Conflicts with another device's request and lost connections are worth another try. If the first try was booked
      // without an answer, its request id keeps it from being booked twice.
      const bool isLost = error.What == DatabaseError::Other || error.What == DatabaseError::Damaged;
      if (isLost) place.Close();
      if (tries < MostTries) continue;
      // Only the first line: the others may quote players' data.
      const std::string text = error.what();
      engine::LogError(name + ": " + text.substr(0, text.find('\n')));
      throw Unreachable("The service cannot keep anything now");
    }
  }
}

Caller DatabasePool::WhoAsks(const std::string& token, std::int64_t now) {
  if (token.empty()) return {};
  return WithFreeDatabase("Who asks", false, [&](Procedures& procedures) { return procedures.WhoAsks(token, now); });
}

bool DatabasePool::HasAccount(const Json& signIn) {
  return WithFreeDatabase("signIn", false, [&](Procedures& procedures) { return procedures.HasAccount(signIn); });
}

Json DatabasePool::Answer(const std::string& procedure, const Json& arguments, const Caller& caller, std::int64_t now) {
  const auto answer = [&](bool mayReadBags) {
    return WithFreeDatabase(procedure, !Procedures::OnlyReads(procedure), [&](Procedures& procedures) {
      procedures.SetMayReadBags(mayReadBags);
      return procedures.Answer(procedure, arguments, caller, now);
    });
  };
  try {
    return answer(false);
  } catch (const Belongings::MustWait&) {  // waits below, without a database
  }
  if (!bags_.try_acquire_for(LongestWait)) throw Unreachable(TooMuch);
  const struct Turn {
    std::counting_semaphore<>& Bags;
    ~Turn() { Bags.release(); }
  } turn{bags_};
  return answer(true);
}

}  // namespace services
