/*
 * Keeps named values in memory and exchanges them with a JSON file that other games may share.
 * Setters only change values_ and note the name in changed_. Exchange, run by the constructor, by
 * Save, or by a lookup before the first successful read, reads the file anew, lays the noted names
 * over it and writes the result. A refused exchange leaves changed_ as it was, so a later one
 * carries the same changes.
 */
#include "engine/storage/preferences.h"

#include <utility>

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"

namespace engine {

static constexpr double PauseAfterRefusal = 10;  // seconds

Preferences::Preferences() : file_(DataFolder() / "preferences.json") { Exchange(); }

void Preferences::Save() {
  // Until a read has succeeded, this goes on even without changes, to fetch the file's values.
  if (read_ && changed_.empty()) return;
  if (Time::Real() >= nextTry_) Exchange();
}

// Another game may have written to the same file since: its values are kept, except for the names that changed here.
void Preferences::Exchange() {
  try {
    Read();
    if (!changed_.empty()) Write();
    changed_.clear();
    refused_ = false;
  } catch (const FileError& error) {
    if (!std::exchange(refused_, true)) LogError(error.what());
    nextTry_ = Time::Real() + PauseAfterRefusal;
  }
}

void Preferences::Read() {
  ReadFileOrSpare(file_, [this](const std::string& content) {
    const nlohmann::json stored = ParseMessage(content);
    decltype(values_) values;
    // Content that is not an object throws here, so ReadFileOrSpare rejects the text.
    for (const auto& [name, value] : stored.get_ref<const nlohmann::json::object_t&>()) {
      if (value.is_null() || changed_.contains(name)) continue;  // null: a float that was not a number
      if (value.is_number_integer()) {
        values[name] = value.get<int>();
      } else if (value.is_number()) {
        values[name] = value.get<float>();
      } else {
        values[name] = value.get<std::string>();
      }
    }
    // Deleted names are in changed_ but not in values_, so they stay out. With a=1 and b=2 in the
    // file, a deleted and b set to 5 here, only b=5 remains.
    for (const std::string& name : changed_) {
      if (const auto mine = values_.find(name); mine != values_.end()) values.insert(*mine);
    }
    // Assigned last, so a text that throws leaves values_ untouched for the next call with the
    // spare.
    values_ = std::move(values);
  });
  read_ = true;
}

void Preferences::Write() const {
  nlohmann::json content = nlohmann::json::object();
  for (const auto& [name, value] : values_) std::visit([&](const auto& v) { content[name] = v; }, value);
  // Replaces bytes that are not valid UTF-8; by default dump would throw on them.
  const std::string text = content.dump(2, ' ', false, nlohmann::json::error_handler_t::replace);
  WriteFile(file_, text);
  KeepSpare(file_, text);
}

Preferences::~Preferences() {
  // Lifts the pause after a refusal, as no later frame will try again.
  nextTry_ = 0;
  Save();
}

int Preferences::GetInt(std::string_view name, int otherwise) {
  const int* value = std::get_if<int>(Find(name));
  return value ? *value : otherwise;
}

float Preferences::GetFloat(std::string_view name, float otherwise) {
  const Value* const value = Find(name);
  // A file edited by hand may say 1 for 1.0.
  if (const int* whole = std::get_if<int>(value)) return static_cast<float>(*whole);
  const float* number = std::get_if<float>(value);
  return number ? *number : otherwise;
}

std::string Preferences::GetText(std::string_view name, std::string_view otherwise) {
  const std::string* value = std::get_if<std::string>(Find(name));
  return value ? *value : std::string(otherwise);
}

bool Preferences::Has(std::string_view name) { return Find(name) != nullptr; }

void Preferences::SetInt(std::string_view name, int value) { Set(name, value); }
void Preferences::SetFloat(std::string_view name, float value) { Set(name, value); }
void Preferences::SetText(std::string_view name, std::string_view value) { Set(name, std::string(value)); }

void Preferences::Delete(std::string_view name) {
  const auto found = values_.find(name);
  if (found != values_.end()) values_.erase(found);
  // Noted even if not found here, since the file may hold the name.
  changed_.emplace(name);
}

void Preferences::DeleteAll() {
  DeleteFile(file_);
  values_.clear();
  changed_.clear();
  read_ = true;
}

void Preferences::Set(std::string_view name, Value value) {
  const auto found = values_.find(name);
  // The variant compares types too: a float 1.0 set over an int 1 is a change.
  if (found != values_.end() && found->second == value) return;
  values_.insert_or_assign(std::string(name), std::move(value));
  changed_.emplace(name);
}

const Preferences::Value* Preferences::Find(std::string_view name) {
  if (!read_) Exchange();
  const auto found = values_.find(name);
  return found == values_.end() ? nullptr : &found->second;
}

}  // namespace engine
