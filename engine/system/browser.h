#pragma once
#include <functional>
#include <string>

namespace engine {

// Opens web pages beside the game.
class Browser {
 public:
  Browser();

  // Only http and https: other addresses could start any program of the device. False when the page does not open.
  bool Open(const std::string& address) const;

  std::function<bool(const std::string& address)> Start;  // opens the device's browser; tests replace it
};
inline constinit Browser* browser = nullptr;

}  // namespace engine
