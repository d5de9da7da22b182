#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace engine {
class LateWriter;
}

namespace services {

// The player's secrets and tokens, by name. They lie in the desktop's keyring, or without one in a file that only its
// owner can read, and never reach a log.
class Credentials {
 public:
  Credentials();  // reads the file
  ~Credentials();  // waits until the keyring has the latest values
  static std::string NameInKeyring();
  // Adds what the keyring held, and stores all there from now on. Call it once a keyring has answered.
  void UseKeyring(const std::string& held);

  std::string Get(std::string_view key) const;  // returns an empty text if there is no such key
  // If the disk refuses a change, that is logged. The change counts all the same, and is written with the next one or
  // when the game ends.
  void Set(const std::map<std::string_view, std::string>& values);
  void Set(std::string_view key, const std::string& value) { Set({{key, value}}); }
  void Delete(const std::initializer_list<std::string_view>& keys);
  void DeleteAll();  // also deletes their files

  // Signs in to this device's account. A second file keeps a copy, since without this secret the account is lost. Made
  // at the first call; several games that start at once on a new device get the same one.
  std::string DeviceSecret();

  void Restore();  // writes the files again if they were deleted while the game ran, or if the disk has refused them

 private:
  using Values = std::map<std::string, std::string, std::less<>>;
  static Values ValuesFrom(const std::string& text);
  void Write();

  Values values_;
  bool isWritten_ = true;  // false after the disk has refused a change
  std::unique_ptr<engine::LateWriter> keyring_;  // null while no keyring has answered
};

}  // namespace services
