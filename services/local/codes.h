#pragma once
#include <optional>

#include "services/backend/connection.h"
#include "services/local/database.h"

namespace services {

// Links devices to one player where no platform knows the player: one device shows a code, the other enters it. Each
// device is known by its secret. The caller holds a transaction.
class Codes {
 public:
  explicit Codes(Database& database);

  // Makes a new code for this device's player, and drops earlier ones: {"code": "K7PMWX2R", "ends": Unix seconds}
  Json Show(const std::string& player, const std::string& secret, std::int64_t now);
  // Links the device to the player who was shown the code. BackendError 404 if another device has used the code, or it
  // has expired.
  void Enter(const std::string& code, const std::string& secret, std::int64_t now);
  // Undoes Enter: the device has no player again, and another device may enter the code.
  void GiveBack(const std::string& code, const std::string& secret);
  std::string PlayerOf(const std::string& secret);  // empty if the device has no player
  std::int64_t DevicesOf(const std::string& player);
  // Removes the codes of a deleted account; if the player has several devices, they stay linked.
  void Forget(const std::string& player);

 private:
  void Add(const std::string& player, const std::string& secret);
  Database& database_;
};

}  // namespace services
