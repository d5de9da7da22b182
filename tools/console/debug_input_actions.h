/*
 * Ties the console's three keys to whoever answers them. The base class gets the name of the key
 * data, Find looks up the three actions there, and DebugConsole pairs each with a method of
 * IDebugConsoleActions. A receiver implements that interface and is reached through Receivers.
 */
#pragma once
#include "game/names.h"
#include "game/runner/input/action_callbacks.h"
#include "game/runner/input/input_actions_instance.h"

namespace Vantor::Tools {

class IDebugConsoleActions {
 public:
  virtual ~IDebugConsoleActions() = default;
  virtual void OnToggleConsole(const ActionReading& reading) = 0;
  virtual void OnPasteLastCommand(const ActionReading& reading) = 0;
  virtual void OnExecuteAutocomplete(const ActionReading& reading) = 0;
};

// The console's own keys. They work while the open console switches off those of the game.
class DebugInputActions final : public InputActionsCollection {
 public:
  DebugInputActions() : InputActionsCollection("tools/console/keys") {}

  struct DebugConsoleActions {
    InputAction &ToggleConsole, &PasteLastCommand, &ExecuteAutocomplete;
    // Has to stay below the references, since members are initialised in the order of their
    // declaration and this one reads all three.
    ActionCallbacks<IDebugConsoleActions> Receivers{
        {ToggleConsole, &IDebugConsoleActions::OnToggleConsole},
        {PasteLastCommand, &IDebugConsoleActions::OnPasteLastCommand},
        {ExecuteAutocomplete, &IDebugConsoleActions::OnExecuteAutocomplete}};
  };
  // The order matches the references in DebugConsoleActions; swapped names would compile and
  // exchange the keys.
  DebugConsoleActions DebugConsole{Find("DebugConsole", "ToggleConsole"), Find("DebugConsole", "PasteLastCommand"),
                                   Find("DebugConsole", "ExecuteAutocomplete")};
};

}  // namespace Vantor::Tools
