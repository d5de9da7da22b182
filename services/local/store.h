#pragma once
#include <memory>

#include "services/local/accounts.h"
#include "services/local/achievements.h"
#include "services/local/belongings.h"
#include "services/local/nest.h"
#include "services/local/sales.h"

namespace services {

// The service's answers, and the file that it keeps everything in. Lives on a thread of its own.
// The file must never be lost: a change is on the disk before it is answered, and done whole or not at all. A copy
// stands beside it; when the file turns out to be damaged, it is set aside and the copy takes its place.
class Store {
 public:
  explicit Store(std::filesystem::path folder);

  Json Answer(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now);
  // At which anything was done; 0 before that. None while the file cannot be read.
  std::optional<std::int64_t> LatestTime();
  bool WantsCopy() const;
  void Copy();
  bool ServesDevelopers = false;  // answers their tools, too

 private:
  struct Opened {
    Opened(const std::filesystem::path& file, const Catalogue& catalogue);
    Database Data;
    Accounts Who;
    Belongings Owned;
    Rewards Gifts;
    Achievements Reached;
    Sales Sold;
    Nest Hatching;
  };
  void Open();
  void Repair();
  void NoteTime(std::int64_t now);
  Json Carry(const std::string& procedure, const Json& arguments, const std::string& token, std::int64_t now);

  std::filesystem::path file_, copy_;
  Catalogue catalogue_;
  std::unique_ptr<Opened> opened_;
  bool changed_ = false;  // since the last copy
  std::int64_t noted_ = 0;  // the time that the file knows
};

}  // namespace services
