#include "server/desks.h"

#include "engine/log/log.h"
#include "services/backend/backend_error.h"

namespace services {

static constexpr int MostTries = 4;
static constexpr std::chrono::seconds LongestWait{5};  // longest time that a request waits for a free desk

struct Desks::Desk {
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

Desks::Desks(Connect connect, Settings settings) : connect_(std::move(connect)), settings_(settings) {
  for (int i = 0; i < settings_.Count; ++i) free_.push_back(std::make_unique<Desk>());
  free_.back()->Open(connect_, catalogue_);  // connects one now, to find out whether the database works
}
Desks::~Desks() = default;

std::unique_ptr<Desks::Desk> Desks::Take() {
  std::unique_lock lock(mutex_);
  if (!freed_.wait_for(lock, LongestWait, [this] { return !free_.empty(); }))
    throw Unreachable("The service has too much to do");
  std::unique_ptr<Desk> desk = std::move(free_.back());
  free_.pop_back();
  return desk;
}
void Desks::GiveBack(std::unique_ptr<Desk> desk) {
  {
    const std::lock_guard lock(mutex_);
    free_.push_back(std::move(desk));
  }
  freed_.notify_one();
}

template <class Work>
auto Desks::AtFreeDesk(const std::string& name, bool writes, Work work) {
  struct Sitting {
    Desks& Room;
    std::unique_ptr<Desk> Place = Room.Take();
    ~Sitting() { Room.GiveBack(std::move(Place)); }
  } const sitting{*this};
  Desk& desk = *sitting.Place;
  std::unique_lock writer(writing_, std::defer_lock);
  if (settings_.OneWriter && writes) writer.lock();
  for (int tries = 1;; ++tries) {
    try {
      if (!desk.Procedures) desk.Open(connect_, catalogue_);
      return work(*desk.Procedures);
    } catch (const DatabaseError& error) {
      // Conflicts with another device's request and lost connections are worth another try. If the first try was booked
      // without an answer, its request id keeps it from being booked twice.
      const bool isLost = error.What == DatabaseError::Other || error.What == DatabaseError::Damaged;
      if (isLost) desk.Close();
      if (tries < MostTries) continue;
      // Only the first line: the others may quote players' data.
      const std::string text = error.what();
      engine::LogError(name + ": " + text.substr(0, text.find('\n')));
      throw Unreachable("The service cannot keep anything now");
    }
  }
}

Caller Desks::WhoAsks(const std::string& token, std::int64_t now) {
  if (token.empty()) return {};
  return AtFreeDesk("Who asks", false, [&](Procedures& desk) { return desk.WhoAsks(token, now); });
}

Json Desks::Answer(const std::string& procedure, const Json& arguments, const Caller& caller, std::int64_t now) {
  return AtFreeDesk(procedure, !Procedures::OnlyReads(procedure),
                    [&](Procedures& desk) { return desk.Answer(procedure, arguments, caller, now); });
}

}  // namespace services
