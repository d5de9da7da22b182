#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/names.h"

namespace Vantor::Tools {

// What one word at the console does. Each command is a short class under commands/, which also has their table.
class ConsoleCommand {
 public:
  explicit ConsoleCommand(std::string name) : name_(std::move(name)) {}
  virtual ~ConsoleCommand() = default;

  const std::string& Name() const { return name_; }  // typed in any letter case
  virtual std::string GetHelp() const = 0;  // one line, which may tell the present state
  std::vector<std::string> GetAutocompleteOptions() const;  // whole lines

  void Execute(std::string_view arguments);  // "Help" says what the command does

  virtual void Awake() {}  // once, when it is registered
  virtual void Update() {}  // once a frame

 protected:
  virtual std::vector<std::string> Arguments() const { return {""}; }  // that are offered, besides "Help"
  virtual void Run(std::string_view arguments) = 0;

  void Say(std::string_view text) const;  // in the console
  void Refuse() const;  // the arguments: says which ones there are
  void Confirm(std::string_view arguments) const;

 private:
  std::string name_;
};

// On or Off.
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
