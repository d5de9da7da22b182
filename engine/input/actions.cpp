/*
 * Builds maps of actions from their description in data and connects them with their bindings. The
 * texts read from data stay in texts_, and OnLoad makes the maps and actions from them. Bind then
 * fills in the bindings that the mask and the devices admit, and does so anew whenever either
 * changes. Actions must therefore exist before Bind runs, since it looks them up by name.
 */
#include "engine/input/actions.h"

#include <algorithm>

#include "engine/data/json_parser.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"

namespace engine {

void InputActions::ActionText::Describe(TypeBuilder<ActionText>& type) {
  type.Field("name", &ActionText::Name)
      .Field("type", &ActionText::Type)
      .Field("id", &ActionText::Id)
      .Field("expectedControlType", &ActionText::ExpectedControlType)
      .Field("processors", &ActionText::Processors)
      .Field("interactions", &ActionText::Interactions)
      .Field("initialStateCheck", &ActionText::InitialStateCheck);
}

void InputActions::MapText::Describe(TypeBuilder<MapText>& type) {
  type.Field("name", &MapText::Name)
      .Field("id", &MapText::Id)
      .Field("actions", &MapText::Actions)
      .Field("bindings", &MapText::Bindings);
}

void InputActions::SchemeText::Describe(TypeBuilder<SchemeText>& type) {
  type.Field("name", &SchemeText::Name)
      .Field("bindingGroup", &SchemeText::BindingGroup)
      .Field("devices", &SchemeText::Devices);
}

void InputActions::Describe(TypeBuilder<InputActions>& type) {
  // Only the texts and schemes come from data. Maps, mask and devices are state of the running
  // game.
  type.Field("maps", &InputActions::texts_).Field("controlSchemes", &InputActions::schemes_);
}

Owned<InputActions> InputActions::FromText(std::string_view text) {
  std::vector<std::string> complaints;
  // The parser and the field reader below add to the same list, so that one check covers both.
  const auto json = ParseAuthored(text, [&](const std::string& what) { complaints.push_back(what); });
  Owned<InputActions> actions = Make<InputActions>(json.value("name", ""));
  ReadFields(TypeOf<InputActions>(), actions.get(), DataNode(&json), Reader(complaints, actions->Name()));
  // Thrown before OnLoad, so no actions are made from a text with complaints. Only the first
  // complaint reaches the caller.
  if (!complaints.empty()) throw FormatError(complaints.front());
  actions->OnLoad();
  return actions;
}

void InputActions::OnLoad() {
  // Loading again replaces the maps, so references obtained from Map do not outlast it.
  maps_.clear();
  for (const MapText& text : texts_) {
    InputActionMap& map = *maps_.emplace_back(MakeOwned<InputActionMap>(text.Name));
    for (const ActionText& action : text.Actions) {
      // Any type other than "Button" is treated as a value.
      const auto kind = action.Type == "Button" ? InputAction::Kind::Button : InputAction::Kind::Value;
      map.actions_.push_back(MakeOwned<InputAction>(action.Name, action.Id, kind, action.InitialStateCheck));
    }
  }
  Bind();
}

// ---- bindings ----

void InputActions::Bind() {
  for (const MapText& text : texts_) {
    InputActionMap& map = Map(text.Name);
    // Remembered because the map has to be off while its bindings are exchanged. Disabling comes
    // before Unbind, so that listeners of Canceled still find the old sources.
    const bool on = map.Enabled();
    map.Disable();  // releases what is pressed
    for (const auto& action : map.actions_) action->Unbind();
    for (const InputBinding& binding : text.Bindings) {
      // Bindings are passed on in the order of the text, which keeps parts behind their composite.
      // An admitted binding whose action the map lacks ends in NotFound.
      if (Admits(binding)) map.Action(binding.Action).Bind(binding);
    }
    if (on) map.Enable();
  }
}

bool InputActions::Admits(const InputBinding& binding) const {
  if (binding.IsComposite) return true;  // its parts may be left out
  // The brackets make the whole name count: "Key" does not admit "<Keyboard>/a".
  const auto isOn = [&](const std::string& device) { return binding.Path.starts_with("<" + device + ">"); };
  return binding.Fits(mask_) && (devices_.empty() || std::ranges::any_of(devices_, isOn));
}

void InputActions::SetBindingMask(InputBinding mask) {
  mask_ = std::move(mask);
  // Takes effect at once: what is pressed in enabled maps is canceled, even if its binding stays
  // admitted.
  Bind();
}
void InputActions::SetDevices(std::vector<std::string> devices) {
  devices_ = std::move(devices);
  Bind();
}

// ---- maps ----

void InputActions::Enable() {
  for (const auto& map : maps_) map->Enable();
}
void InputActions::Disable() {
  for (const auto& map : maps_) map->Disable();
}

template <class T>
static T& Named(const std::vector<Owned<T>>& all, std::string_view name, const char* kind) {
  // Names must match exactly, and the first of several equal ones is found. The kind serves only
  // the message, as in: There is no input map "Menu".
  for (const auto& one : all) {
    if (one->Name() == name) return *one;
  }
  throw NotFound("There is no input " + std::string(kind) + " \"" + std::string(name) + "\"");
}
InputActionMap& InputActions::Map(std::string_view name) const { return Named(maps_, name, "map"); }
InputAction& InputActionMap::Action(std::string_view name) const { return Named(actions_, name, "action"); }

void InputActionMap::SetEnabled(bool on) {
  // Set before the actions change, so that listeners of Canceled already see the new state of the
  // map. Actions already in that state ignore the call.
  enabled_ = on;
  for (const auto& action : actions_) action->SetEnabled(on);
}

}  // namespace engine
