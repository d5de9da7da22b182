#include "services/backend/credentials.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "services/backend/secret.h"

namespace services {

static constexpr std::string_view DeviceSecretKey = "device.Secret";
static std::filesystem::path FilePath() { return engine::DataFolder() / "credentials.json"; }
static std::filesystem::path DeviceSecretPath() { return engine::DataFolder() / "device.secret"; }

Credentials::Credentials() {
  engine::ReadOrSetAside(FilePath(), [this](const std::string& text) {
    try {
      values_ = engine::ParseMessage(text).get<decltype(values_)>();
    } catch (const std::exception&) {
      throw engine::FormatError("it is damaged");  // the parser's message would quote secrets
    }
  });
}

std::string Credentials::Get(std::string_view key) const {
  const auto found = values_.find(key);
  return found == values_.end() ? std::string() : found->second;
}

void Credentials::Set(const std::map<std::string_view, std::string>& values) {
  bool isChanged = !isWritten_;
  for (const auto& [key, value] : values) isChanged |= std::exchange(values_[std::string(key)], value) != value;
  if (isChanged) Write();
}

void Credentials::Delete(const std::initializer_list<std::string_view>& keys) {
  std::size_t gone = 0;
  for (const std::string_view key : keys) gone += values_.erase(std::string(key));
  if (gone > 0 || !isWritten_) Write();
}

void Credentials::DeleteAll() {
  values_.clear();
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
  if (!Get(DeviceSecretKey).empty()) DeviceSecret();
}

void Credentials::Write() {
  try {
    engine::WriteFile(FilePath(), nlohmann::json(values_).dump(2), engine::Readers::OwnerOnly);
    isWritten_ = true;
  } catch (const engine::FileError& error) {
    isWritten_ = false;
    engine::LogError(error.what());
  }
}

}  // namespace services
