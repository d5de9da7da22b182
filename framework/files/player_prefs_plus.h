#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/routines/task.h"
#include "framework/names.h"

namespace engine {
class LateFile;
}

namespace Ostrel::Nembra::Utilities {

// The game's settings: texts by name in one file of the data folder. Every change is written at once, also while a
// slider moves. For a missing or damaged file its spare is read; without one the settings start empty. When the disk
// refuses, FileError is thrown, but nothing is lost: the game tries again every second and when it ends.
class PlayerPrefsPlus {
 public:
  using KeyValueStore = std::map<std::string, std::optional<std::string>, std::less<>>;

  static void SetInt(std::string_view key, int value);
  static void SetFloat(std::string_view key, float value);  // keeps 7 significant digits
  static void SetString(std::string_view key, std::optional<std::string> value);
  // For callers that cannot handle errors: a refusal of the disk is only logged.
  static void TrySetString(std::string_view key, std::optional<std::string> value);

  // Return the default when nothing is stored, and throw FormatError when the stored text is no number.
  static int GetInt(std::string_view key, int defaultValue = 0);
  static float GetFloat(std::string_view key, float defaultValue = 0);
  static std::optional<std::string> GetString(std::string_view key, std::optional<std::string> defaultValue = "");

  static bool HasKey(std::string_view key);
  static void DeleteKey(std::string_view key);
  static void DeleteAll();  // deletes the file, its spare and "….unreadable" copies, too

  static const KeyValueStore* GetKeyValueStore();  // null when nothing was ever stored
  static void WriteKeyValueStore(std::optional<KeyValueStore> store);  // replaces all settings; none deletes the file

  static void Forget();  // forgets what is in memory, so that the next start of the game reads the file again

 private:
  static KeyValueStore* Loaded();
  static void Save();
  static void Write();
  static engine::Task<> WriteLater();
  static void Drop();

  inline static constinit KeyValueStore* store_ = nullptr;  // null: not read yet, or the file does not exist
  inline static constinit KeyValueStore* changed_ = nullptr;  // changes made before the file could be read
  inline static constinit engine::LateFile* spare_ = nullptr;  // null until the first write
  inline static constinit bool unwritten_ = false;  // the latest changes are not in the file yet
};

}  // namespace Ostrel::Nembra::Utilities
