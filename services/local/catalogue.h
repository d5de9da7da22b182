#pragma once
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <string>

#include "services/backend/connection.h"

namespace services {

// Reads assets/services/NAME.json. If the file is faulty, the error is logged and `otherwise` returned; if it is
// needed, NotFound is thrown.
Json ReadAuthored(const std::string& name, Json otherwise, bool isNeeded = false);
// Calls `read` for each entry. If it throws, the error is logged and the next entry follows.
void ReadEach(const std::string& where, const Json& entries,
              const std::function<void(const std::string& name, const Json& entry)>& read);

// All that is authored in assets/services/: read once, and shared by all connections.
class Catalogue {
 public:
  explicit Catalogue(bool needsAllFiles = false);  // otherwise the game goes on without a faulty one

  struct Item {
    Json Card;  // sent to the game: id, category, name, description, sets, consumable, strings, numbers
    Json Granted;  // numbers that each granted copy starts with
    Json Again;  // currencies that replace a second copy in a gift; null: the copy is granted
    bool Stackable = false;  // copies are counted in one entry, instead of being pieces of their own
  };
  const Item* Find(const std::string& id) const;
  bool HasCurrency(const std::string& code) const;

  const std::vector<Json>& Cards() const { return cards_; }
  // Belongings of a new player: amounts by id. The wallet has all currencies, also those at 0.
  const Json& StartWallet() const { return startWallet_; }
  const Json& StartItems() const { return startItems_; }
  const Json& StartStats() const { return startStats_; }  // {"public": {…}, "private": {…}}
  const Json& Flags() const { return flags_; }  // texts by name
  const Json& Placements() const { return placements_; }  // settings by place in the game
  // Experiments by name, each with its variants and their shares of all players.
  const Json& Experiments() const { return experiments_; }
  // The files that others read: achievements, live_events, progressions, rewards, store, unlockables.
  const Json& File(const std::string& name) const { return files_.at(name); }

 private:
  void Add(const std::string& category, const Json& kind, const Json& item);

  std::map<std::string, Item, std::less<>> items_;
  std::vector<Json> cards_;
  Json startWallet_ = Json::object(), startItems_ = Json::object(), startStats_, flags_ = Json::object(),
       placements_ = Json::object(), experiments_ = Json::object(), files_;
};

}  // namespace services
