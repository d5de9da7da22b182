#pragma once
#include <optional>

#include "services/backend/connection.h"
#include "services/local/database.h"

namespace services {

// Where no platform knows who plays, several devices become one player by a code: one shows it, the other enters it.
// Each proves itself by its secret. Whoever calls holds a transaction.
class Codes {
 public:
  explicit Codes(Database& database);

  // A new code for the player of this device, in place of earlier ones: {"code": "K7PMWX2R", "ends": Unix seconds}
  Json Show(const std::string& player, const std::string& secret, std::int64_t now);
  // From now on the device belongs to the player who was shown the code. Good for one device; 404 for any other.
  void Enter(const std::string& code, const std::string& secret, std::int64_t now);
  // The device stays with whoever it belonged to, and another one may enter the code.
  void GiveBack(const std::string& code, const std::string& secret);
  std::string PlayerOf(const std::string& secret);  // empty when the device belongs to none
  std::int64_t DevicesOf(const std::string& player);
  void Forget(const std::string& player);  // his account is gone; other devices of his begin the next one together

 private:
  void Add(const std::string& player, const std::string& secret);
  Database& database_;
};

}  // namespace services
