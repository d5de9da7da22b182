/*
 * Keeps the settings in static memory and writes the whole set as one JSON object at every change.
 * A setter puts its entry into changed_; Save calls Write, which merges the entry into store_,
 * reading the file first if that has not happened yet. When a write fails, a routine repeats it
 * every second until one succeeds. Getters go through HasKey, which loads the file on demand.
 */
#include "framework/files/player_prefs_plus.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "engine/data/json_parser.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/late_file.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"

namespace Ostrel::Nembra::Utilities {

namespace {

std::filesystem::path FilePath() { return DataFolder() / "PlayerPrefsPlus.json"; }

// Older files hold numbers as they are written in the player's country: "0,75" is three quarters, "1,234.5" has groups
// of thousands.
std::string WithPoint(std::string_view number) {
  // One comma and no point means a decimal comma: "0,75" becomes "0.75". Otherwise commas separate
  // groups and are removed: "1,234.5" becomes "1234.5" and "1,234,567" becomes "1234567". A lone
  // "1,234" therefore reads as 1.234.
  std::string text(number);
  if (std::ranges::count(text, ',') == 1 && text.find('.') == text.npos) {
    std::ranges::replace(text, ',', '.');
  } else {
    std::erase(text, ',');
  }
  return text;
}

template <class T>
T Parsed(const std::optional<std::string>& text, std::string_view key) {
  std::optional<T> value;
  // Only floating-point types accept a comma this way; the text of an integer is just trimmed. A
  // key stored as null leaves `value` empty and ends in the same FormatError as a text that is no
  // number.
  if (text) value = ParseNumber<T>(std::is_floating_point_v<T> ? WithPoint(Trim(*text)) : std::string(Trim(*text)));
  if (!value) throw FormatError("Failed to parse json value to desired type for key " + std::string(key));
  return *value;
}

}  // namespace

void PlayerPrefsPlus::SetInt(std::string_view key, int value) { SetString(key, Format("{0}", value)); }
void PlayerPrefsPlus::SetFloat(std::string_view key, float value) { SetString(key, Format("{0}", value)); }

void PlayerPrefsPlus::SetString(std::string_view key, std::optional<std::string> value) {
  if (!changed_) changed_ = new KeyValueStore;
  // The entry does not go to store_ directly, since reading the file may fail. It then waits here
  // for the next attempt, and a later change of the same key replaces it.
  changed_->insert_or_assign(std::string(key), std::move(value));
  Save();
}

void PlayerPrefsPlus::TrySetString(std::string_view key, std::optional<std::string> value) {
  try {
    SetString(key, std::move(value));
  } catch (const FileError& error) {
    LogError(error.what());
  }
}

int PlayerPrefsPlus::GetInt(std::string_view key, int defaultValue) {
  // HasKey has loaded store_ by the time it is used here, so the pointer is not null.
  return HasKey(key) ? Parsed<int>(store_->find(key)->second, key) : defaultValue;
}

float PlayerPrefsPlus::GetFloat(std::string_view key, float defaultValue) {
  return HasKey(key) ? Parsed<float>(store_->find(key)->second, key) : defaultValue;
}

std::optional<std::string> PlayerPrefsPlus::GetString(std::string_view key, std::optional<std::string> defaultValue) {
  // A key that is stored as null gives null, not the default.
  return HasKey(key) ? store_->find(key)->second : std::move(defaultValue);
}

bool PlayerPrefsPlus::HasKey(std::string_view key) { return Loaded() && store_->contains(key); }

void PlayerPrefsPlus::DeleteKey(std::string_view key) {
  if (!Loaded()) return;
  if (const auto found = store_->find(key); found != store_->end()) store_->erase(found);
  Save();
}

void PlayerPrefsPlus::DeleteAll() {
  // With store_ and changed_ both null, Write deletes the file instead of writing an empty object.
  Drop();
  Save();
}

const PlayerPrefsPlus::KeyValueStore* PlayerPrefsPlus::GetKeyValueStore() { return Loaded(); }

void PlayerPrefsPlus::WriteKeyValueStore(std::optional<KeyValueStore> store) {
  // Waiting changes must go as well, or Write would merge them into the new settings.
  Drop();
  if (store) store_ = new KeyValueStore(std::move(*store));
  Save();
}

void PlayerPrefsPlus::Drop() {
  delete std::exchange(spare_, nullptr);  // waits for its last write: DeleteAll deletes the file next
  delete std::exchange(store_, nullptr);
  delete std::exchange(changed_, nullptr);
}

void PlayerPrefsPlus::Forget() {
  try {
    // The last attempt has to come before Drop, which frees the data. Clearing the flag also lets
    // a waiting WriteLater end without another write.
    if (std::exchange(unwritten_, false)) Write();
  } catch (const FileError& error) {
    LogError(error.what());
  }
  Drop();
}

PlayerPrefsPlus::KeyValueStore* PlayerPrefsPlus::Loaded() {
  if (store_) return store_;
  ReadFileOrSpare(FilePath(), [](const std::string& text) {
    const nlohmann::json json = engine::ParseMessage(text);
    if (json.is_null()) return;
    // Filled apart from store_, so that a value that is neither text nor null throws before store_
    // is set.
    KeyValueStore store;
    for (const auto& [key, value] : json.get_ref<const nlohmann::json::object_t&>()) {
      store[key] = value.is_null() ? std::nullopt : std::optional(value.get<std::string>());
    }
    store_ = new KeyValueStore(std::move(store));
  });
  return store_;
}

void PlayerPrefsPlus::Save() {
  try {
    Write();
    unwritten_ = false;
  } catch (const FileError&) {
    // Only the first failure in a row starts the routine; while the flag is set, one is waiting
    // already.
    if (!std::exchange(unwritten_, true)) WriteLater();
    throw;
  }
}

Task<> PlayerPrefsPlus::WriteLater() {
  while (unwritten_) {
    co_await RealSeconds(1);
    try {
      // A later Save or Forget may have cleared the flag during the wait, and then there is
      // nothing left to write.
      if (unwritten_) Write();
      unwritten_ = false;
    } catch (const FileError&) {
      // SetString has thrown this error to its caller already
    }
  }
}

void PlayerPrefsPlus::Write() {
  if (changed_) {
    // The old settings must be read before the merge, or the file would be replaced by the few
    // changed entries alone. If reading throws, changed_ is still whole.
    if (!Loaded()) store_ = new KeyValueStore;
    for (auto& [key, value] : *changed_) store_->insert_or_assign(key, std::move(value));
    delete std::exchange(changed_, nullptr);
  }
  if (!store_) return DeleteFile(FilePath());
  nlohmann::json json = nlohmann::json::object();
  for (const auto& [key, value] : *store_) json[key] = value ? nlohmann::json(*value) : nlohmann::json();
  // With the default handler, one text of invalid UTF-8 would make dump throw, and no setting
  // could be saved any more. Here the bad bytes are replaced.
  std::string text = json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
  WriteFileOften(FilePath(), text);
  // A power cut may damage a file that is not flushed yet, so the spare is flushed, on a thread of its own.
  if (!spare_) spare_ = new engine::LateFile(SpareOf(FilePath()));
  spare_->Write(std::move(text));
}

}  // namespace Ostrel::Nembra::Utilities
