/*
 * Holds the secrets as one map in memory and writes the whole map as JSON when a value changes.
 * Writes go to a file until UseKeyring creates the late writer, and from then on to the keyring,
 * with the file as fallback while the keyring refuses. DeviceSecret keeps the device's secret both
 * in the map and in a file of its own, and fills either one from the other.
 */
#include "services/backend/credentials.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/late_writer.h"
#include "engine/storage/paths.h"
#include "engine/system/keyring.h"
#include "services/backend/secret.h"

namespace services {

static constexpr std::string_view DeviceSecretKey = "device.Secret";
static std::filesystem::path FilePath() { return engine::DataFolder() / "credentials.json"; }
static std::filesystem::path DeviceSecretPath() { return engine::DataFolder() / "device.secret"; }

Credentials::Credentials() {
  engine::ReadOrSetAside(FilePath(), [this](const std::string& text) { values_ = ValuesFrom(text); });
}
Credentials::~Credentials() = default;

Credentials::Values Credentials::ValuesFrom(const std::string& text) {
  try {
    return engine::ParseMessage(text).get<Values>();
  } catch (const std::exception&) {
    throw engine::FormatError("it is damaged");  // the parser's message would quote secrets
  }
}

// ---- in the keyring ----

std::string Credentials::NameInKeyring() { return std::filesystem::absolute(engine::DataFolder()).string(); }

// The file stays in use while the keyring is locked, so it is always newer than what the keyring holds.
static void WriteToKeyring(const std::string& name, const std::string& text) {
  try {
    // The file is deleted only after the keyring has taken the text, so an interruption between
    // the two steps leaves both copies, not none.
    if (engine::keyring->Write(name, text)) return engine::DeleteFile(FilePath());
    engine::WriteFile(FilePath(), text, engine::Readers::OwnerOnly);
  } catch (const engine::FileError& error) {
    engine::LogError(error.what());
  }
}

void Credentials::UseKeyring(const std::string& held) {
  const bool hasFile = !values_.empty();
  try {
    // merge() adds only missing keys, so a value from the file wins: if the file has "b" and the
    // keyring "a" under one key, "b" stays.
    if (!held.empty()) values_.merge(ValuesFrom(held));
  } catch (const engine::FormatError& error) {
    engine::LogError(std::string("What the keyring holds cannot be read: ") + error.what());
  }
  keyring_ = std::make_unique<engine::LateWriter>(
      [name = NameInKeyring()](const std::string& text) { WriteToKeyring(name, text); });
  if (hasFile) Write();
}

// ---- the values ----

std::string Credentials::Get(std::string_view key) const {
  const auto found = values_.find(key);
  return found == values_.end() ? std::string() : found->second;
}

void Credentials::Set(const std::map<std::string_view, std::string>& values) {
  // After a refused write even unchanged values count as a change, so the next call tries the disk
  // again.
  bool isChanged = !isWritten_;
  // The |= does not short-circuit, so each value is stored even after a difference has been found.
  for (const auto& [key, value] : values) isChanged |= std::exchange(values_[std::string(key)], value) != value;
  if (isChanged) Write();
}

void Credentials::Delete(const std::initializer_list<std::string_view>& keys) {
  // They become empty: an older value in a keyring that is locked now would come back in place of a missing one.
  std::map<std::string_view, std::string> empty;
  for (const std::string_view key : keys)
    if (!Get(key).empty()) empty[key];
  Set(empty);
}

void Credentials::DeleteAll() {
  values_.clear();
  if (keyring_) Write();
  // With no values and this flag set, Restore returns early and does not bring the deleted files
  // back.
  isWritten_ = true;
  engine::DeleteFile(FilePath());
  engine::DeleteFile(DeviceSecretPath());
}

std::string Credentials::DeviceSecret() {
  std::string spare;
  const auto readSpare = [&spare] {
    engine::ReadOrSetAside(DeviceSecretPath(), [&spare](const std::string& text) {
      if (text.size() != SecretLength) throw engine::FormatError("it is damaged");
      spare = text;
    });
  };
  // The map's secret wins over the spare file, and a disk error is only logged because the secret
  // is at hand. Further down, where a new secret may be made, errors in reading or writing the
  // spare file reach the caller.
  if (std::string secret = Get(DeviceSecretKey); !secret.empty()) {
    try {
      readSpare();
      if (spare != secret) engine::WriteFile(DeviceSecretPath(), secret, engine::Readers::OwnerOnly);
    } catch (const engine::FileError& error) {
      engine::LogError(error.what());
    }
    return secret;
  }
  readSpare();
  if (spare.empty()) {
    engine::WriteNewFile(DeviceSecretPath(), NewSecret(), engine::Readers::OwnerOnly);
    readSpare();  // another game may have written the file first
  }
  Set(DeviceSecretKey, spare);
  return spare;
}

void Credentials::Restore() {
  if (isWritten_ && (values_.empty() || std::filesystem::exists(FilePath()))) return;
  Write();
  // Called for its side effect: it rewrites the spare file if that is missing or differs.
  if (!Get(DeviceSecretKey).empty()) DeviceSecret();
}

void Credentials::Write() {
  const std::string text = nlohmann::json(values_).dump(2);
  if (keyring_) return keyring_->Write(text);
  try {
    engine::WriteFile(FilePath(), text, engine::Readers::OwnerOnly);
    isWritten_ = true;
  } catch (const engine::FileError& error) {
    isWritten_ = false;
    engine::LogError(error.what());
  }
}

}  // namespace services
