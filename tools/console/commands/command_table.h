#pragma once
#include <memory>
#include <vector>

#include "tools/console/console_command.h"

namespace Vantor::Tools {

// All commands of the console. A new one is a class in one of the files of this folder, and its name in the list at the
// end of that file.
class CommandTable {
 public:
  CommandTable();
  template <class... Commands>
  void Add() {
    (all_.push_back(std::make_unique<Commands>()), ...);
  }
  void Add(std::unique_ptr<ConsoleCommand> command) { all_.push_back(std::move(command)); }
  std::vector<std::unique_ptr<ConsoleCommand>> Take() { return std::move(all_); }

 private:
  std::vector<std::unique_ptr<ConsoleCommand>> all_;
};

void MakeConsole();  // makes the console with all commands; it outlives changes of scene

void AddConsoleCommands(CommandTable& table);
void AddMenuCommands(CommandTable& table);
void AddPictureCommands(CommandTable& table);
void AddPowerCommands(CommandTable& table);
void AddRoadCommands(CommandTable& table);
void AddRunCommands(CommandTable& table);

}  // namespace Vantor::Tools
