/*
 * Links several devices to one player by means of short-lived codes. Show registers the device and
 * issues a code, Enter claims it for another device, and GiveBack undoes that claim. Both tables
 * hold fingerprints instead of the secrets and codes themselves, so each lookup hashes its input
 * first.
 */
#include "services/local/codes.h"

#include <nlohmann/json.hpp>
#include <random>

#include "services/backend/backend_error.h"
#include "services/backend/secret.h"

namespace services {

static constexpr std::int64_t CodeLasts = 600;  // seconds
static constexpr std::string_view CodeSigns = "ACDEFGHJKLMNPQRTVWXY34679";  // without signs that look alike

static std::string NewCode() {
  std::random_device device;  // the system's own source
  std::string code;
  // Eight picks from 25 signs give 25^8, about 152 billion codes.
  for (int i = 0; i < 8; ++i) code += CodeSigns[device() % CodeSigns.size()];
  return code;
}

Codes::Codes(Database& database) : database_(database) {
  database_.MakeTables({"devices (proof TEXT PRIMARY KEY, player TEXT)",
                        "codes (proof TEXT PRIMARY KEY, player TEXT, expires INTEGER, taker TEXT)"});
  database_.MakeIndexes({"devices_of_player ON devices (player)"});
}

// A device has one row, so adding it again moves it to the new player.
void Codes::Add(const std::string& player, const std::string& secret) {
  database_.Do(
      "INSERT INTO devices (proof, player) VALUES (?, ?) ON CONFLICT (proof) DO UPDATE SET player = excluded.player",
      Fingerprint(secret), player);
}

Json Codes::Show(const std::string& player, const std::string& secret, std::int64_t now) {
  Add(player, secret);
  // Leaves each player one code at most, and clears out everyone's expired ones. A code shown at
  // 1000 works until 1599 and is gone from 1600.
  database_.Do("DELETE FROM codes WHERE player = ? OR expires <= ?", player, now);
  const std::string code = NewCode();
  database_.Do("INSERT INTO codes (proof, player, expires, taker) VALUES (?, ?, ?, '')", Fingerprint(code), player,
               now + CodeLasts);
  return {{"code", code}, {"ends", now + CodeLasts}};
}

// Checking and claiming are one UPDATE. No changed row means that the code is unknown, expired or
// taken by another device.
void Codes::Enter(const std::string& code, const std::string& secret, std::int64_t now) {
  const std::string proof = Fingerprint(code), taker = Fingerprint(secret);
  // The same device may enter the code again, since the first answer may have got lost.
  if (database_.Do("UPDATE codes SET taker = ? WHERE proof = ? AND expires > ? AND (taker = '' OR taker = ?)", taker,
                   proof, now, taker) == 0)
    throw BackendError(404, "This code is not good any more");
  Rows row = database_.Ask("SELECT player FROM codes WHERE proof = ?", proof);
  row.Next();
  Add(row.Text(0), secret);
}

// Only the device that took the code can return it. Its link is deleted, not set back to an
// earlier player.
void Codes::GiveBack(const std::string& code, const std::string& secret) {
  const std::string taker = Fingerprint(secret);
  if (database_.Do("UPDATE codes SET taker = '' WHERE proof = ? AND taker = ?", Fingerprint(code), taker) > 0)
    database_.Do("DELETE FROM devices WHERE proof = ?", taker);
}

std::string Codes::PlayerOf(const std::string& secret) {
  Rows row = database_.Ask("SELECT player FROM devices WHERE proof = ?", Fingerprint(secret));
  return row.Next() ? row.Text(0) : std::string();
}

std::int64_t Codes::DevicesOf(const std::string& player) {
  Rows row = database_.Ask("SELECT COUNT(*) FROM devices WHERE player = ?", player);
  return row.Next() ? row.Int(0) : 0;
}

void Codes::Forget(const std::string& player) {
  database_.Do("DELETE FROM codes WHERE player = ?", player);
  // With two or more devices all links stay; only a last one is removed.
  if (DevicesOf(player) < 2) database_.Do("DELETE FROM devices WHERE player = ?", player);
}

}  // namespace services
