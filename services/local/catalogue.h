#pragma once
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <string>

#include "services/backend/connection.h"

namespace services {

// A file below assets/services/. What has a fault is told, and costs what it describes, not the player's account.
Json ReadAuthored(const std::string& name, Json otherwise);
// The same for each of its entries, which `read` takes or throws on.
void ReadEach(const std::string& where, const Json& entries,
              const std::function<void(const std::string& name, const Json& entry)>& read);

// All that can be owned, as it is authored below assets/services/.
class Catalogue {
 public:
  Catalogue();  // reads the files

  struct Item {
    Json Card;  // as it goes to the player: id, category, name, description, sets, consumable, strings, numbers
    Json Granted;  // numbers that each copy starts with
    Json Again;  // currencies that a gift brings in place of a second one; null: it brings that
    bool Stackable = false;  // one entry with a count, instead of pieces
  };
  const Item* Find(const std::string& id) const;
  bool HasCurrency(const std::string& code) const;

  const std::vector<Json>& Cards() const { return cards_; }
  // What a new player has. Amounts by id, the currencies with those at 0.
  const Json& StartWallet() const { return startWallet_; }
  const Json& StartItems() const { return startItems_; }
  const Json& StartStats() const { return startStats_; }  // {"public": {…}, "private": {…}}
  const Json& Flags() const { return flags_; }  // texts by name
  const Json& Placements() const { return placements_; }  // settings by place
  // What is tried out, by name: which variants there are, and their shares of all players.
  const Json& Experiments() const { return experiments_; }

 private:
  void Add(const std::string& category, const Json& kind, const Json& item);

  std::map<std::string, Item, std::less<>> items_;
  std::vector<Json> cards_;
  Json startWallet_ = Json::object(), startItems_ = Json::object(), startStats_, flags_ = Json::object(),
       placements_ = Json::object(), experiments_ = Json::object();
};

}  // namespace services
