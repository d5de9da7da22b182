#pragma once
#include <any>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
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

template <class TAttr>
struct FieldInfoAttributePair {
  const engine::Field* FieldInfo;
  TAttr Attribute;
};

// For tools: reaches what a class names in its Describe, private members included. An unknown name throws
// InvalidArgument, a value, an argument or a result of another type TypeMismatchException.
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
  static const engine::Field* GetNonPublicField(const TypeInfo& type, std::string_view name);  // null: no such field
  static MethodInfo GetNonPublicMethod(const Object& instance, std::string_view methodName);
  template <class R = void, class... A>
  static R InvokeNonPublicMethod(Object& instance, std::string_view methodName, A... arguments) {
    void* list[] = {&arguments..., nullptr};
    std::any result = Invoke(instance, GetNonPublicMethod(instance, methodName), typeid(void(A...)), list);
    if constexpr (!std::is_void_v<R>) {
      if (R* const value = std::any_cast<R>(&result)) return std::move(*value);
      throw TypeMismatchException(std::string(methodName) + " gives another result");
    }
  }
  // A function that NameStaticFunction has named, by its class with the namespace.
  static MethodInfo GetStaticNonPublicMethod(std::string_view type, std::string_view methodName);
  static void InvokeStaticNonPublicMethod(std::string_view type, std::string_view methodName) {
    GetStaticNonPublicMethod(type, methodName).Function();
  }

  // Marks a field of a registered class with any value, for tools that treat such fields in their own way.
  template <class T, class TAttr>
  static void SetAttribute(std::string_view field, TAttr attribute) {
    Attributes()[&FieldOf(TypeOf<T>(), field)].push_back(std::move(attribute));
  }
  template <class TAttr>
  static bool HasAttribute(const engine::Field& member) {
    return !AttributesOf<TAttr>(member).empty();
  }
  template <class TAttr>
  static std::vector<FieldInfoAttributePair<TAttr>> GetAllFieldsWithAttribute(const TypeInfo& type) {
    std::vector<FieldInfoAttributePair<TAttr>> fields;
    for (const engine::Field& field : type.Fields) {
      const std::vector<TAttr> attributes = AttributesOf<TAttr>(field);
      if (!attributes.empty()) fields.push_back({&field, attributes.front()});
    }
    return fields;
  }

 private:
  friend class MethodInfoGroup;
  static const engine::Field& FieldOf(const TypeInfo& type, std::string_view name);
  static std::map<const engine::Field*, std::vector<std::any>>& Attributes();
  template <class TAttr>
  static std::vector<TAttr> AttributesOf(const engine::Field& member) {
    std::vector<TAttr> found;
    for (const std::any& attribute : Attributes()[&member]) {
      if (const auto* const one = std::any_cast<TAttr>(&attribute)) found.push_back(*one);
    }
    return found;
  }
  static std::string TextOf(Object& instance, std::string_view name);  // the value as JSON
  static void SetText(Object& instance, std::string_view name, const std::string& text);
  static std::any Invoke(Object& instance, const MethodInfo& method, const std::type_info& types, void** arguments);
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

// Methods that are called together: each on all objects of its class, then the functions.
class MethodInfoGroup {
 public:
  std::function<std::vector<Object*>(const TypeInfo& type)> InstanceProvider;
  void Append(const MethodInfo& callback) { (callback.Function ? functions_ : methods_).push_back(callback); }
  // Gives what the calls that failed have thrown. A method that takes other arguments ends the walk with a
  // TypeMismatchException; functions take none.
  template <class... A>
  std::vector<std::string> InvokeAllCallbacks(A... arguments) const {
    void* list[] = {&arguments..., nullptr};
    return InvokeAll(typeid(void(A...)), list);
  }

 private:
  std::vector<std::string> InvokeAll(const std::type_info& types, void** arguments) const;

  std::vector<MethodInfo> methods_, functions_;
};

}  // namespace Ostrel::Nembra::Utilities
