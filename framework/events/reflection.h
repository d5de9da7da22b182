#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json_text.h"
#include "engine/data/register.h"
#include "engine/errors/errors.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct TypeMismatchException : Error {
  explicit TypeMismatchException(const std::string& message = {}) : Error(message) {}
};

// A method of a registered class, or a function that NameStaticFunction has named.
struct MethodInfo {
  const TypeInfo* Type = nullptr;  // the class; null for a function
  const engine::Operation* Method = nullptr;
  void (*Function)() = nullptr;
};

// For tools: reaches what a class names in its Describe, private members included. An unknown name throws
// InvalidArgument, a value or an argument of another type TypeMismatchException.
struct ReflectionHelper {
  template <class T>
  static T GetNonPublicValue(Object& instance, std::string_view name) {
    const std::string text = TextOf(instance, name);
    try {
      return FromJson<T>(text);
    } catch (const FormatError& error) {
      throw TypeMismatchException(error.what());
    }
  }
  template <class T>
  static void SetNonPublicValue(Object& instance, std::string_view name, const T& value) {
    SetText(instance, name, ToJson(value));
  }
  static MethodInfo GetNonPublicMethod(const Object& instance, std::string_view methodName);
  template <class... A>
  static void InvokeNonPublicMethod(Object& instance, std::string_view methodName, A... arguments) {
    void* list[] = {&arguments..., nullptr};
    Invoke(instance, GetNonPublicMethod(instance, methodName), typeid(void(A...)), list);
  }

 private:
  friend class MethodInfoGroup;
  static std::string TextOf(Object& instance, std::string_view name);  // the value as JSON
  static void SetText(Object& instance, std::string_view name, const std::string& text);
  static void Invoke(Object& instance, const MethodInfo& method, const std::type_info& types, void** arguments);
};

class IMethodProvider {
 public:
  virtual ~IMethodProvider() = default;
  virtual std::vector<MethodInfo> RetrieveMethodsUnderProviderDomain() const = 0;
};
class AssemblyMethodProvider final : public IMethodProvider {  // the named functions of some parts of the program
 public:
  explicit AssemblyMethodProvider(std::vector<std::string> assemblyNames);  // throws NullArgument without any
  std::vector<MethodInfo> RetrieveMethodsUnderProviderDomain() const override;

 private:
  std::vector<std::string> domain_;
};
template <class T>
class ClassMethodProvider final : public IMethodProvider {
 public:
  std::vector<MethodInfo> RetrieveMethodsUnderProviderDomain() const override {
    std::vector<MethodInfo> methods;
    for (const engine::Operation& method : TypeOf<T>().Operations) methods.push_back({&TypeOf<T>(), &method});
    return methods;
  }
};

// Methods without arguments that are called together: each on all objects of its class, then the functions.
class MethodInfoGroup {
 public:
  std::function<std::vector<Object*>(const TypeInfo& type)> InstanceProvider;
  void Append(const MethodInfo& callback) { (callback.Function ? functions_ : methods_).push_back(callback); }
  std::vector<std::string> InvokeAllCallbacks() const;  // what the calls that failed have thrown

 private:
  std::vector<MethodInfo> methods_, functions_;
};

}  // namespace Ostrel::Nembra::Utilities
