#pragma once
#include "services/backend/inventory_item.h"

namespace services {

// What a player earns, pays and alters in one step: the backend does all of it or nothing. It refuses unknown ids,
// balances below 0, and the use of more items than the player owns.
struct Change {
  Amounts Currencies;  // by code; negative amounts are paid
  Amounts GrantItems;  // by item id
  Amounts ConsumeItems;  // by item id; the backend chooses the copies
  Amounts ConsumeInstances;  // by instance id
  Entries<ItemProperties> Updates;  // by instance id; properties that are not listed keep their values
  // By instance id: properties that the change is based on. If another game has altered one meanwhile, the backend
  // refuses the change. An empty text or 0 also stands for a missing property.
  Entries<ItemProperties> Was;
  Entries<std::string> NameGranted;  // by instance id: the text property that gets the id of the first granted piece

  // The backend books a change with the same id only once. Left empty, a random id is made; set it if a later session
  // may send the same change again.
  std::string RequestId;
};

struct ChangeResult {
  std::vector<std::string> GrantedInstances;  // ids, in the order of GrantItems
};

}  // namespace services
