#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/routines/task.h"

namespace engine {

// The desktop's keyring, which keeps secrets encrypted. Both functions may wait for the desktop, so that they belong on
// another thread. They are empty in a game whose frames are stepped, as no player could give the keyring's password;
// tests set them.
class Keyring {
 public:
  Keyring();

  // Returns an empty text if there is none of that name, and nothing if no keyring answers. A locked keyring asks for
  // its password if it has the text.
  std::function<std::optional<std::string>(const std::string& name)> Read;
  // Never asks for a password: returns false if the keyring is locked, or none answers.
  std::function<bool(const std::string& name, const std::string& text)> Write;
};
inline constinit Keyring* keyring = nullptr;

Task<std::optional<std::string>> ReadFromKeyring(std::string name);  // without making a frame wait

}  // namespace engine
