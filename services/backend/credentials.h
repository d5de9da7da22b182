#pragma once
#include <map>
#include <string>
#include <string_view>

namespace services {

// What proves who the player is, by name. Kept in one file that only its owner can read; it never reaches a log.
class Credentials {
 public:
  Credentials();

  std::string Get(std::string_view key) const;  // empty when there is none
  void Set(std::string_view key, std::string value);  // on the disk when this returns
  void Delete(const std::initializer_list<std::string_view>& keys);
  void DeleteAll();  // the files too

  // Opens this device's account, so that nothing may lose it: it has a second file of its own. Made when first asked;
  // of several games that start at once on a new device, all get the same.
  std::string DeviceSecret();

  void Restore();  // the files, when somebody has deleted them while the game runs

 private:
  void Write() const;
  std::map<std::string, std::string, std::less<>> values_;
};

}  // namespace services
