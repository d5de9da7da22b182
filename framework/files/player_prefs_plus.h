#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/routines/task.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// The game's settings: texts by name in one file of the data folder, which is written at once with every change, also
// while a slider moves. What does not parse is set aside and the settings start empty. A disk that refuses throws
// FileError: nothing is lost, it is tried again every second and at the end of the game.
class PlayerPrefsPlus {
 public:
  using KeyValueStore = std::map<std::string, std::optional<std::string>, std::less<>>;

  static void SetInt(std::string_view key, int value);
  static void SetFloat(std::string_view key, float value);  // keeps 7 significant digits
  static void SetString(std::string_view key, std::optional<std::string> value);
  // For whoever has more to do than this: a disk that refuses is only logged.
  static void TrySetString(std::string_view key, std::optional<std::string> value);

  // The default when nothing is stored; FormatError when what is stored is no number.
  static int GetInt(std::string_view key, int defaultValue = 0);
  static float GetFloat(std::string_view key, float defaultValue = 0);
  static std::optional<std::string> GetString(std::string_view key, std::optional<std::string> defaultValue = "");

  static bool HasKey(std::string_view key);
  static void DeleteKey(std::string_view key);
  static void DeleteAll();  // the file too, and what was set aside of it

  static const KeyValueStore* GetKeyValueStore();  // null when nothing has ever been stored
  static void WriteKeyValueStore(std::optional<KeyValueStore> store);  // in place of all; none deletes the file

  static void Forget();  // what is in memory: the next start of the game reads the file again

 private:
  static KeyValueStore* Loaded();
  static void Save();
  static void Write();
  static engine::Task<> WriteLater();
  static void Drop();

  inline static constinit KeyValueStore* store_ = nullptr;  // null: not read yet, or nothing there
  inline static constinit KeyValueStore* changed_ = nullptr;  // until the file could be read
  inline static constinit bool unwritten_ = false;
};

}  // namespace Ostrel::Nembra::Utilities
