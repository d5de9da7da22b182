/*
 * Keeps a table of plain functions under three names, assembly, class and function, so that data
 * can pick one by text. NameStaticFunction fills the table and the lookups read it, so a function
 * must be named before it is asked for. An asset holds a reference with the three names, which
 * Function() turns into a pointer at each call.
 */
#include "framework/events/static_functions.h"

#include <map>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::Utilities {

// std::less<> lets find() take a string_view without building a std::string first.
template <class T>
using ByName = std::map<std::string, T, std::less<>>;

static ByName<ByName<ByName<void (*)()>>>& All() {
  // Made at the first use and never freed, so it works during static initialization and still
  // exists while other statics are destroyed.
  static auto& all = *new ByName<ByName<ByName<void (*)()>>>;
  return all;
}

void NameStaticFunction(std::string_view assemblyName, std::string_view className, std::string_view functionName,
                        void (*function)()) {
  // Using the same three names again replaces the earlier function.
  All()[std::string(assemblyName)][std::string(className)][std::string(functionName)] = function;
}

std::vector<void (*)()> StaticFunctionsOf(std::string_view assemblyName) {
  std::vector<void (*)()> functions;
  const auto assembly = All().find(assemblyName);
  if (assembly == All().end()) return functions;
  for (const auto& [className, named] : assembly->second) {
    for (const auto& [name, function] : named) functions.push_back(function);
  }
  return functions;
}

void (*FindStaticFunction(std::string_view className, std::string_view functionName))() {
  for (const auto& [assembly, classes] : All()) {
    const auto type = classes.find(className);
    // Two assemblies may have a class of the same name, so the search goes on when this one lacks
    // the class or the function. The first match in the order of assembly names wins.
    if (type == classes.end()) continue;
    if (const auto function = type->second.find(functionName); function != type->second.end()) return function->second;
  }
  return nullptr;
}

void StaticFunctionSerializedReference::Describe(TypeBuilder<StaticFunctionSerializedReference>& type) {
  type.Field("AssemblyName", &StaticFunctionSerializedReference::AssemblyName_)
      .Field("StaticClassName", &StaticFunctionSerializedReference::StaticClassName_)
      .Field("FunctionName", &StaticFunctionSerializedReference::FunctionName_);
}

// Goes down one level at a time; the first name that is missing decides the error text.
StaticFunctionSerializedReference::Action StaticFunctionSerializedReference::Function() const {
  std::string failure;
  const auto& assemblies = All();
  const auto assembly = assemblies.find(AssemblyName_);
  if (assembly == assemblies.end()) {
    failure = Format("Assembly with name '{0}' not found", AssemblyName_);
  } else if (const auto type = assembly->second.find(StaticClassName_); type == assembly->second.end()) {
    failure = Format("Class with name '{0}' not found in assembly '{1}'", StaticClassName_, AssemblyName_);
  } else if (const auto function = type->second.find(FunctionName_); function == type->second.end()) {
    failure = Format("Failed to find function named '{0}' in class '{1}", FunctionName_, StaticClassName_);
  } else {
    return function->second;
  }
  LogError(Format("Failed to call method '{0}' on type '{1}', error: {2}", FunctionName_, StaticClassName_, failure));
  return nullptr;
}

void TriggerFunctionAsset::Describe(TypeBuilder<TriggerFunctionAsset>& type) {
  type.Field("Wrapper", &TriggerFunctionAsset::Wrapper);
}

}  // namespace Ostrel::Nembra::Utilities
