#pragma once
#include <concepts>
#include <functional>
#include <string_view>
#include <typeinfo>

#include "engine/data/describe.h"

namespace engine {

// A folder's path as a template argument: RegisterFolder<"engine/physics">.
struct FolderName {
  template <std::size_t N>
  consteval FolderName(const char (&text)[N]) {
    for (std::size_t i = 0; i < N; ++i) Text[i] = text[i];
  }
  char Text[96] = {};
};

// Registers the classes of one folder. Each folder defines it in its register_types.cpp.
template <FolderName>
void RegisterFolder();

// Calls RegisterFolder for all folders, lowest layer first. The build generates it for each program.
void RegisterAllFolders();

// ---- classes ----

class Component;
template <class T>
consteval std::uint32_t CallbacksOf();

template <class T>
inline constinit const TypeInfo* typeOf = nullptr;

TypeInfo& AddType(std::string_view name, const std::type_info& type);  // throws InvalidOperation when the name is taken
PartType& AddPart(std::string_view name, const std::type_info& type);
const TypeInfo* FindType(std::string_view name);  // null when there is none
std::vector<const TypeInfo*> AllTypes();  // sorted by name
std::vector<const PartType*> AllParts();
[[noreturn]] void ThrowUnregistered();

// Throws InvalidOperation when no register_types.cpp lists T.
template <class T>
const TypeInfo& TypeOf() {
  if (!typeOf<T>) ThrowUnregistered();
  return *typeOf<T>;
}

// Makes a class known to data under its short name: components, data assets, services, and parts of polymorphic lists.
template <class T>
void Register(std::string_view name) {
  if (typeOf<T>) return;
  if constexpr (std::derived_from<T, Part>) {
    PartType& part = AddPart(name, typeid(T));
    typeOf<T> = &part.Type;
    if constexpr (!std::is_abstract_v<T>) {
      part.Create = []() -> std::unique_ptr<Part> { return std::make_unique<T>(); };
      part.Self = [](Part& p) -> void* { return dynamic_cast<T*>(&p); };
      DescribeInto<T>(part.Type);
    }
  } else {
    TypeInfo& type = AddType(name, typeid(T));
    typeOf<T> = &type;
    if constexpr (std::derived_from<T, Object>) {
      if constexpr (!std::is_abstract_v<T> && std::default_initializable<T>)
        type.Create = []() -> Object* { return new T; };
      type.Self = [](Object& o) -> void* { return dynamic_cast<T*>(&o); };
      if constexpr (std::derived_from<T, Component>) {
        type.IsComponent = true;
        type.Callbacks = CallbacksOf<T>();
      }
      // A class may have `void CheckContent(const Reader& reader) const`, which reports fields that do not fit
      // together.
      if constexpr (requires(const T& t, const Reader& reader) { t.CheckContent(reader); }) {
        type.Check = [](const Object& o, const Reader& reader) { dynamic_cast<const T&>(o).CheckContent(reader); };
      }
      DescribeInto<T>(type);
    }
  }
}

// The registered name, for messages and data. Interfaces and plain classes are registered only to have one.
template <class T>
std::string_view NameOf() {
  return typeOf<T> ? std::string_view(typeOf<T>->Name) : "(unregistered class)";
}

// ---- process-wide state ----

enum class Moment {
  BeforeFirstScene,  // nothing is loaded yet
  AfterFirstScene  // the scene's OnCreate and OnEnable have run, its OnStart has not
};

// Runs at that moment of every start of the game. Nothing relies on the order within a moment.
void AtStart(Moment moment, void (*hook)());
// Runs when the game ends or is reset, latest registration first.
void AtReset(void (*hook)());

template <class T, T*& pointer>
void MakeOne() {
  pointer = new T;
}
template <class T, T*& pointer>
void DeleteOne() {
  if constexpr (std::derived_from<T, Object>) {
    if (pointer) Retire(*pointer);
  }
  delete pointer;
  pointer = nullptr;
}

// Keeps one T for as long as the game runs: KeepWhileRunning<physics>(), with `inline constinit PhysicsWorld* physics`.
template <auto& pointer>
void KeepWhileRunning() {
  using T = std::remove_pointer_t<std::remove_reference_t<decltype(pointer)>>;
  AtStart(Moment::BeforeFirstScene, &MakeOne<T, pointer>);
  AtReset(&DeleteOne<T, pointer>);
}

}  // namespace engine
