/*
 * Reads, writes and calls what registered classes describe, starting from an object and a name.
 * The object's runtime class leads to its TypeInfo, and the name picks a field or an operation
 * from that. Field values travel as JSON text between here and the header's templates. Group calls
 * of methods pass through the same type check as single ones.
 */
#include "framework/events/reflection.h"

#include <algorithm>

#include "engine/text/format.h"
#include "framework/events/static_functions.h"

namespace Ostrel::Nembra::Utilities {

static const TypeInfo& ClassOf(const Object& instance) {
  const std::vector<const TypeInfo*> all = AllTypes();
  // The match is exact: an object of an unregistered subclass is not taken for its registered
  // base.
  const auto found = std::ranges::find_if(all, [&](const TypeInfo* type) { return *type->Class == typeid(instance); });
  if (found == all.end()) throw InvalidArgument("The class of " + instance.Name() + " is not registered", "instance");
  return **found;
}

const engine::Field* ReflectionHelper::GetNonPublicField(const TypeInfo& type, std::string_view name) {
  const auto field = std::ranges::find(type.Fields, name, &engine::Field::Name);
  return field == type.Fields.end() ? nullptr : &*field;
}

const engine::Field& ReflectionHelper::FieldOf(const TypeInfo& type, std::string_view name) {
  if (const engine::Field* const field = GetNonPublicField(type, name)) return *field;
  throw InvalidArgument(Format("{0} must refer to a valid non-public instance property or field", name));
}

// Keyed by the field's address, so fields of the same name in two classes stay apart, and a mark
// is found only while the Field stays where it is.
std::map<const engine::Field*, std::vector<std::any>>& ReflectionHelper::Attributes() {
  static std::map<const engine::Field*, std::vector<std::any>> attributes;
  return attributes;
}

static void* ValueOf(Object& instance, const TypeInfo& type, const engine::Field& field) {
  // The offset counts in bytes from the address that Self gives, which need not be that of the
  // Object base.
  return static_cast<char*>(type.Self(instance)) + field.Offset;
}

std::string ReflectionHelper::TextOf(Object& instance, std::string_view name) {
  const TypeInfo& type = ClassOf(instance);
  const engine::Field& field = FieldOf(type, name);
  return engine::WriteJson(field.Write, ValueOf(instance, type, field));
}

void ReflectionHelper::SetText(Object& instance, std::string_view name, const std::string& text) {
  const TypeInfo& type = ClassOf(instance);
  const engine::Field& field = FieldOf(type, name);
  try {
    engine::ParseJson(text, field.Read, ValueOf(instance, type, field));
  } catch (const FormatError& error) {
    // Turned into the exception that GetNonPublicValue also throws, so reading and writing fail
    // alike.
    throw TypeMismatchException(error.what());
  }
}

MethodInfo ReflectionHelper::GetNonPublicMethod(const Object& instance, std::string_view methodName) {
  const TypeInfo& type = ClassOf(instance);
  const auto method = std::ranges::find(type.Operations, methodName, &engine::Operation::Name);
  if (method != type.Operations.end()) return {&type, &*method};
  throw InvalidArgument(Format("{0} is not a valid non-public instance method for type {1}", methodName, type.Name));
}

MethodInfo ReflectionHelper::GetStaticNonPublicMethod(std::string_view type, std::string_view methodName) {
  if (void (*const function)() = FindStaticFunction(type, methodName)) return {.Function = function};
  throw InvalidArgument(Format("{0} is not a valid non-public static method for type {1}", methodName, type));
}

std::any ReflectionHelper::Invoke(Object& instance, const MethodInfo& method, const std::type_info& types,
                                  void** arguments) {
  // The arguments are bare pointers, so their types must be compared before the call. The match is
  // exact: an int passed for a float parameter throws instead of being converted. `method` must be
  // one of a class, because Method is null for a function.
  if (*method.Method->Arguments != types) throw TypeMismatchException(method.Method->Name + " takes other arguments");
  return method.Method->Call(method.Method->Method.get(), instance, arguments);
}

AssemblyMethodProvider::AssemblyMethodProvider(std::vector<std::string> assemblyNames)
    : domain_(std::move(assemblyNames)) {
  // Tests the member, as the parameter has been moved from.
  if (domain_.empty())
    throw NullArgument("Validation assembly collection provided as the domain was invalid.", "methodDomain");
}

std::vector<MethodInfo> AssemblyMethodProvider::RetrieveMethodsUnderProviderDomain() const {
  std::vector<MethodInfo> methods;
  for (const std::string& assembly : domain_) {
    // With just Function set, MethodInfoGroup::Append sorts these among the functions.
    for (void (*const function)() : StaticFunctionsOf(assembly)) methods.push_back({.Function = function});
  }
  return methods;
}

// InstanceProvider must be set if there are methods, since calling an empty std::function throws.
// What it throws is not collected but leaves this method.
std::vector<std::string> MethodInfoGroup::InvokeAll(const std::type_info& types, void** arguments) const {
  std::vector<std::string> errors;
  const auto attempt = [&](const auto& call) {
    try {
      call();
    } catch (const TypeMismatchException&) {
      // Also passes on a mismatch that a called method throws itself. The messages collected so
      // far are then lost, and calls already made are not undone.
      throw;  // the method takes other arguments
    } catch (const std::exception& error) {
      errors.emplace_back(error.what());
    }
  };
  for (const MethodInfo& method : methods_) {
    for (Object* const object : InstanceProvider(*method.Type))
      attempt([&] { ReflectionHelper::Invoke(*object, method, types, arguments); });
  }
  // Comes after the methods: InvokeAllCallbacks(5) has type void(int), so matching methods have
  // run by the time this throws.
  if (!functions_.empty() && types != typeid(void())) throw TypeMismatchException("functions take no arguments");
  for (const MethodInfo& method : functions_) attempt(method.Function);
  return errors;
}

}  // namespace Ostrel::Nembra::Utilities
