#pragma once
#include "engine/storage/preferences.h"
#include "engine/text/text.h"
#include "tools/console/console_command.h"

namespace Vantor::Tools {

// A command that chooses one of several named modes. Modes that IsKept accepts are kept on this device.
template <class Mode>
class ModeCommand : public ConsoleCommand {
 public:
  ModeCommand(std::string name, std::string key) : ConsoleCommand(std::move(name)), key_(std::move(key)) {}

  std::string GetHelp() const final {
    return Join(Arguments(), ", ") + ". " + Explanation() + " Current value = " + std::string(NameOfEnum(mode_));
  }

  void Awake() final {
    const auto kept = ModeNamed(preferences->GetText(key_));
    if (kept && IsKept(*kept)) Choose(*kept);
  }

 protected:
  Mode Chosen() const { return mode_; }
  virtual std::string Explanation() const = 0;  // sentences for GetHelp
  virtual bool IsKept(Mode mode) const = 0;
  virtual void Apply() {}  // called once for a new mode; override Update for changes in every frame

  std::vector<std::string> Arguments() const final {
    std::vector<std::string> names;
    for (const auto& [name, mode] : EnumNames<Mode>(NamesOf(Mode()))) names.emplace_back(name);
    return names;
  }

  void Run(std::string_view arguments) final {
    const auto mode = ModeNamed(arguments);
    if (!mode) return Refuse();
    if (*mode == mode_) return;
    if (IsKept(*mode)) {
      preferences->SetText(key_, NameOfEnum(*mode));
    } else {
      preferences->Delete(key_);
    }
    Choose(*mode);
  }

 private:
  static std::optional<Mode> ModeNamed(std::string_view wanted) {
    for (const auto& [name, mode] : EnumNames<Mode>(NamesOf(Mode()))) {
      if (EqualsIgnoringCase(name, wanted)) return mode;
    }
    return {};
  }
  void Choose(Mode mode) {
    mode_ = mode;
    Apply();
  }

  std::string key_;  // name in the device's preferences
  Mode mode_{};
};

}  // namespace Vantor::Tools
