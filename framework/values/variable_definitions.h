#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

enum class BasicGameValueTypes { Error, Unspecified, Integer, Float, String };
EnumNames<BasicGameValueTypes> NamesOf(BasicGameValueTypes);

// A float variable. A name has no blanks and none of !"#$%'()+,-./;=@[]^, which have a meaning in formulas.
struct SerializedNumberVariableDefinition {
  std::string Name;
  float BaseValue = 0;  // what each run starts with

  static void Describe(TypeBuilder<SerializedNumberVariableDefinition>& type);
  void CreateGlobalVariableWithThisDefinition() const;
};

// A variable of any type; only the initial value of that type counts.
struct SerializedGameVariableDefinition {
  std::string Name;
  BasicGameValueTypes DataType = BasicGameValueTypes::Unspecified;
  float InitialValueFloat = 0;
  int InitialValueInt = 0;
  std::string InitialValueString;

  static void Describe(TypeBuilder<SerializedGameVariableDefinition>& type);
  void CreateGlobalVariableWithThisDefinition() const;
};

// What is wrong with the name; empty when nothing is.
std::string ValidateVariableNameRules(std::string_view name);

// Lists of variables to create at start-up.
template <class Definition>
class VariableCollection final : public DataAsset {
 public:
  static void Describe(TypeBuilder<VariableCollection>& type) { type.Field("Vars", &VariableCollection::Vars); }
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
};
using NamedNumberVariableCollectionAsset = VariableCollection<SerializedNumberVariableDefinition>;
using NamedVariableCollectionAsset = VariableCollection<SerializedGameVariableDefinition>;

}  // namespace Ostrel::Nembra::GameCore
