/*
 * Turns variable definitions from data into global variables, and checks their names. Describe
 * lists the fields under which a definition is stored, and CreateGlobalVariableWithThisDefinition
 * passes the name and initial value to GlobalGameValues. Creation does not check the name;
 * ValidateVariableNameRules is a separate step that reports a complaint as text.
 */
#include "framework/values/variable_definitions.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/values/global_game_values.h"

namespace Ostrel::Nembra::GameCore {

EnumNames<BasicGameValueTypes> NamesOf(BasicGameValueTypes) {
  using enum BasicGameValueTypes;
  // Static, so the table outlives the call.
  static constexpr std::pair<std::string_view, BasicGameValueTypes> names[] = {
      {"Error", Error}, {"Unspecified", Unspecified}, {"Integer", Integer}, {"Float", Float}, {"String", String}};
  return names;
}

void SerializedNumberVariableDefinition::Describe(TypeBuilder<SerializedNumberVariableDefinition>& type) {
  using Self = SerializedNumberVariableDefinition;
  type.Field("Name", &Self::Name).Field("BaseValue", &Self::BaseValue);
}

void SerializedNumberVariableDefinition::CreateGlobalVariableWithThisDefinition() const {
  GlobalGameValues::Create<float>(Name, BaseValue);
}

void SerializedGameVariableDefinition::Describe(TypeBuilder<SerializedGameVariableDefinition>& type) {
  using Self = SerializedGameVariableDefinition;
  type.Field("Name", &Self::Name)
      .Field("DataType", &Self::DataType)
      .Field("InitialValueFloat", &Self::InitialValueFloat)
      .Field("InitialValueInt", &Self::InitialValueInt)
      .Field("InitialValueString", &Self::InitialValueString);
}

void SerializedGameVariableDefinition::CreateGlobalVariableWithThisDefinition() const {
  // The case fixes the type of the variable as well as which initial value is read. Each supported
  // type returns, so the error below is logged only for the others.
  switch (DataType) {
    case BasicGameValueTypes::Integer: GlobalGameValues::Create<int>(Name, InitialValueInt); return;
    case BasicGameValueTypes::Float: GlobalGameValues::Create<float>(Name, InitialValueFloat); return;
    case BasicGameValueTypes::String: GlobalGameValues::Create<std::string>(Name, InitialValueString); return;
    // Error and Unspecified end here. Unspecified is the default of DataType, so a definition
    // without a type creates nothing.
    default: break;
  }
  LogError(Format("[{0}] variable '{1}' was not created! type '{2}' not supported", "SerializedGameVariableDefinition",
                  Name, DataType));
}

// Stops at the first broken rule: "a b+c" is reported for its space, not for the plus.
std::string ValidateVariableNameRules(std::string_view name) {
  if (name.empty()) return "Missing name";
  if (name.find(' ') != std::string_view::npos) return "Name cannot have spaces";
  // Finds the earliest forbidden character of the name, so "a-b+c" names the minus.
  const std::size_t special = name.find_first_of("!\"#$%'()+,-./;=@[]^");
  return special == std::string_view::npos ? "" : Format("Name cannot have special characters: {0}", name[special]);
}

}  // namespace Ostrel::Nembra::GameCore
