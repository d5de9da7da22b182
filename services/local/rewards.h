#pragma once
#include "services/local/catalogue.h"

namespace services {

// What chests and gifts hold. A gift is a list of ids with amounts: currencies, items, and chests, which are opened.
class Rewards {
 public:
  explicit Rewards(const Catalogue& catalogue);  // reads what is authored

  // Draws where chance has a say. Gives {"currencies": {…}, "grant": {…}}, as a change has them.
  Json Draw(const Json& gift) const;

 private:
  void Add(const Json& gift, int depth, Json& drawn) const;
  void AddFromSet(const Json& set, Json& drawn) const;  // items that belong to all of its sets
  void Open(const Json& chest, int depth, Json& drawn) const;  // at that depth within others

  const Catalogue& catalogue_;
  Json chests_;
};

}  // namespace services
