#pragma once
#include <string>
#include <string_view>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Lets data name this function. Called in the register_types of its folder: nothing else can be run by name.
void NameStaticFunction(std::string_view assemblyName, std::string_view className, std::string_view functionName,
                        void (*function)());

// A function as data names it.
class StaticFunctionSerializedReference {
 public:
  static void Describe(TypeBuilder<StaticFunctionSerializedReference>& type);

  using Action = void (*)();
  Action Function() const;  // null, with an error in the log, when there is none of that name

 private:
  std::string AssemblyName_;  // the program's part that has it
  std::string StaticClassName_;  // with its namespace
  std::string FunctionName_;
};

// What an invisible trigger on the track does.
class TriggerFunctionAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TriggerFunctionAsset>& type);

  StaticFunctionSerializedReference Wrapper;  // called when the runner passes
};

}  // namespace Ostrel::Nembra::Utilities
