#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/assets.h"
#include "engine/input/action.h"

namespace engine {

// Actions that are enabled and disabled together. Disabled at first.
class InputActionMap final : public Object {
 public:
  explicit InputActionMap(std::string name) : name_(std::move(name)) {}
  const std::string& Name() const override { return name_; }

  void Enable() { SetEnabled(true); }
  void Disable() { SetEnabled(false); }
  bool Enabled() const { return enabled_; }

  InputAction& Action(std::string_view name) const;  // throws NotFound
  const std::vector<Owned<InputAction>>& Actions() const { return actions_; }

 private:
  friend class InputActions;
  void SetEnabled(bool on);

  std::string name_;
  bool enabled_ = false;
  std::vector<Owned<InputAction>> actions_;
};

// All actions of one part of the game with their bindings: a data file, or a text that a class brings along.
class InputActions final : public DataAsset {
 public:
  static void Describe(TypeBuilder<InputActions>& type);
  static Owned<InputActions> FromText(std::string_view json);  // throws FormatError
  void OnLoad() override;

  void Enable();
  void Disable();
  InputActionMap& Map(std::string_view name) const;  // throws NotFound
  const std::vector<Owned<InputActionMap>>& Maps() const { return maps_; }

  struct ActionText {
    static void Describe(TypeBuilder<ActionText>& type);
    std::string Name, Id, ExpectedControlType, Processors, Interactions;
    std::string Type = "Button";  // "Button": performed once a press. "Value": performed with every change
    bool InitialStateCheck = false;  // a control that is held while the action is enabled counts as a press
  };
  struct MapText {
    static void Describe(TypeBuilder<MapText>& type);
    std::string Name, Id;
    std::vector<ActionText> Actions;
    std::vector<InputBinding> Bindings;
  };
  struct SchemeText {
    static void Describe(TypeBuilder<SchemeText>& type);
    std::string Name, BindingGroup;
    std::vector<std::string> Devices;
  };
  const std::vector<SchemeText>& ControlSchemes() const { return schemes_; }

  // Only bindings that fit the mask and belong to one of the devices, such as "Keyboard", are in effect. An empty mask
  // and an empty list admit all.
  void SetBindingMask(InputBinding mask);
  void SetDevices(std::vector<std::string> devices);
  const InputBinding& BindingMask() const { return mask_; }
  const std::vector<std::string>& Devices() const { return devices_; }

 private:
  void Bind();
  bool Admits(const InputBinding& binding) const;

  std::vector<MapText> texts_;
  std::vector<SchemeText> schemes_;
  std::vector<Owned<InputActionMap>> maps_;
  InputBinding mask_;
  std::vector<std::string> devices_;
};

}  // namespace engine
