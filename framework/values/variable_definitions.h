#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

enum class BasicGameValueTypes { Error, Unspecified, Integer, Float, String };
EnumNames<BasicGameValueTypes> NamesOf(BasicGameValueTypes);

// A float variable. Its name must contain no blanks and none of !"#$%'()+,-./;=@[]^, which have a meaning in formulas.
struct SerializedNumberVariableDefinition {
  std::string Name;
  float BaseValue = 0;  // the value with which each run starts
  static constexpr BasicGameValueTypes ValueType = BasicGameValueTypes::Float;

  static void Describe(TypeBuilder<SerializedNumberVariableDefinition>& type);
  void CreateGlobalVariableWithThisDefinition() const;
};

// A variable of any type. Only the initial value of DataType is used.
struct SerializedGameVariableDefinition {
  std::string Name;
  BasicGameValueTypes DataType = BasicGameValueTypes::Unspecified;
  float InitialValueFloat = 0;
  int InitialValueInt = 0;
  std::string InitialValueString;

  static void Describe(TypeBuilder<SerializedGameVariableDefinition>& type);
  void CreateGlobalVariableWithThisDefinition() const;
};

// Describes the first fault of the name; empty when it is valid.
std::string ValidateVariableNameRules(std::string_view name);

// A list of variables that are created at the start.
template <class Definition>
class VariableCollection final : public DataAsset {
 public:
  static void Describe(TypeBuilder<VariableCollection>& type) {
    type.Field("Vars", &VariableCollection::Vars).Field("IsGlobal", &VariableCollection::IsGlobal);
  }
  void CheckContent(const Reader& reader) const {
    for (const Definition& definition : Vars) {
      const std::string complaint = ValidateVariableNameRules(definition.Name);
      if (!complaint.empty()) reader.Complain("\"" + definition.Name + "\": " + complaint);
    }
  }
  void CreateGlobalVariables() const {
    for (const Definition& definition : Vars) definition.CreateGlobalVariableWithThisDefinition();
  }

  std::vector<Definition> Vars;
  bool IsGlobal = true;  // without effect: the whole game sees all variables
};
using NamedNumberVariableCollectionAsset = VariableCollection<SerializedNumberVariableDefinition>;
using NamedVariableCollectionAsset = VariableCollection<SerializedGameVariableDefinition>;

}  // namespace Ostrel::Nembra::GameCore
