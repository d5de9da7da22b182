#pragma once
#include "services/backend/inventory_item.h"

namespace services {

// What a player earns, pays and alters at once: the backend does all of it or nothing. It refuses ids that it does not
// know, a balance below 0, and the use of more than is owned.
struct Change {
  Amounts Currencies;  // by code; below 0: paid
  Amounts GrantItems;  // by item id
  Amounts ConsumeItems;  // by item id, from whichever copies
  Amounts ConsumeInstances;  // by instance id
  Entries<ItemProperties> Updates;  // by instance id; keys that are not named stay as they are
  Entries<std::string> NameGranted;  // by instance id: the text property that becomes the id of the first granted piece

  // The backend books a change with the same id only once. Made up when empty; give one to what may be sent again in a
  // later session.
  std::string RequestId;
};

struct ChangeResult {
  std::vector<std::string> GrantedInstances;  // ids, in the order of GrantItems
};

}  // namespace services
