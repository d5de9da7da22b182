#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/names.h"

namespace Vantor::Tools {

enum class ConsoleCommandPriority { NEMBRA };

// One command of the console. Each is a short class in a file under commands/, and listed at the end of that file.
class ConsoleCommand {
 public:
  explicit ConsoleCommand(std::string name) : name_(std::move(name)) {}
  virtual ~ConsoleCommand() = default;

  const std::string& Name() const { return name_; }  // found in any letter case
  virtual std::string GetHelp() const = 0;  // one line; may contain the current value
  virtual std::vector<std::string> GetCategories() const { return {"Nembra"}; }
  virtual ConsoleCommandPriority GetPriority() const { return ConsoleCommandPriority::NEMBRA; }
  std::vector<std::string> GetAutocompleteOptions() const;  // complete lines: the name with each argument

  void Execute(std::string_view arguments);  // "Help" as the argument prints GetHelp

  virtual void Awake() {}  // once, when it is registered
  virtual void Update() {}  // once a frame

 protected:
  // The arguments that completion offers besides "Help".
  virtual std::vector<std::string> Arguments() const { return {""}; }
  virtual void Run(std::string_view arguments) = 0;

  void Say(std::string_view text) const;  // prints in the console
  void Refuse() const;  // prints which arguments there are
  void Confirm(std::string_view arguments) const;

 private:
  std::string name_;
};

// A command with the arguments On and Off.
class SwitchCommand : public ConsoleCommand {
 public:
  using ConsoleCommand::ConsoleCommand;
  std::string GetHelp() const override { return IsOn() ? "(On), Off" : "On, (Off)"; }

 protected:
  virtual bool IsOn() const = 0;
  virtual void Switch(bool on) = 0;
  std::vector<std::string> Arguments() const final { return {"On", "Off"}; }
  void Run(std::string_view arguments) final;
};

class NumberCommand : public ConsoleCommand {
 public:
  using ConsoleCommand::ConsoleCommand;

 protected:
  virtual float Current() const = 0;
  virtual void Set(float number) = 0;
  std::vector<std::string> Arguments() const override;
  void Run(std::string_view arguments) final;
};

}  // namespace Vantor::Tools
