#pragma once
#include <any>
#include <array>
#include <bit>
#include <cmath>
#include <concepts>
#include <cstddef>
#include <limits>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/data/data_node.h"
#include "engine/data/flags.h"
#include "engine/math/colour.h"
#include "engine/math/vector.h"
#include "engine/objects/object.h"

namespace engine {

class Component;
class SceneObject;

// ---- reading, copying, writing ----

// What reading a value needs to know: its place, for messages, and the trees that its references point into.
class Reader {
 public:
  Reader(std::vector<std::string>& complaints, std::string where) : Where(std::move(where)), complaints_(&complaints) {}

  Reader Inside(std::string_view member) const;
  // `value` may come from another file, which messages then name.
  Reader Inside(std::string_view member, const DataNode& value) const;
  void Complain(const std::string& what) const;

  // "#Path/In/Tree", "#Path:Component", or an address, alias or GUID of an asset. Complains when there is none.
  Object* Find(const DataNode& reference) const;

  std::string Where;  // file and path, for messages
  // Text from services and stored files: unknown members and nulls are skipped, letter case is ignored.
  bool OfMessage = false;
  const std::vector<SceneObject*>* Roots = nullptr;  // the top objects of the trees being read, by scope

 private:
  std::vector<std::string>* complaints_;
};

// Copies a tree: references between its parts point into the copy afterwards.
class Copier {
 public:
  template <class T>
  Ref<T> Map(const Ref<T>& from) const {
    T* target = from.Get();
    if (!target) return from;
    Object* original = ObjectOf(target);
    if (!original->copy_) return from;
    const std::ptrdiff_t inside = reinterpret_cast<char*>(target) - reinterpret_cast<char*>(original);
    return reinterpret_cast<T*>(reinterpret_cast<char*>(original->copy_) + inside);
  }

  SceneObject& Tree(const SceneObject& from, SceneObject* parent);
  void Fields();
  // From now on Map turns references to `original` into references to `copy`; null ends that.
  static void Match(const Object& original, Object* copy) { const_cast<Object&>(original).copy_ = copy; }

 private:
  template <class T>
  static Object* ObjectOf(T* target) {
    if constexpr (std::derived_from<T, Object>) {
      return target;
    } else {
      return dynamic_cast<Object*>(target);
    }
  }
  std::vector<std::pair<Component*, const Component*>> components_;
  std::vector<const Object*> originals_;
};

// ---- types ----

struct Field {
  std::string Name;
  std::ptrdiff_t Offset;
  void (*Read)(void* value, const DataNode& data, const Reader& reader);
  void (*Copy)(void* to, const void* from, const Copier& copier);
  void (*Write)(const void* value, DataWriter& data);
  std::string (*Kind)();  // what the field takes, in words for authors, see kinds.h
};

// A method that data may call by name.
struct Operation {
  std::string Name;
  const std::type_info* Arguments;  // void(A...)
  std::shared_ptr<void> Method;
  std::any (*Call)(void* method, Object& on, void** arguments);  // the result; empty if it cannot be copied
  // Reads the one fixed argument that data may give; null for methods with none or several.
  std::shared_ptr<void> (*ReadArgument)(const DataNode& data, const Reader& reader) = nullptr;
  std::shared_ptr<void> (*CopyArgument)(const void* from, const Copier& copier) = nullptr;
};

struct TypeInfo {
  static constexpr std::ptrdiff_t NotAsked = PTRDIFF_MIN, IsNot = PTRDIFF_MAX;

  std::string Name;
  const std::type_info* Class = nullptr;
  bool IsComponent = false;
  std::uint32_t Callbacks = 0;  // bit mask of the callbacks that a component class overrides
  std::vector<Field> Fields;
  std::vector<Operation> Operations;
  std::vector<std::pair<std::string, std::string>> FormerNames;  // still read: {old, new}
  Object* (*Create)() = nullptr;
  void* (*Self)(Object& object) = nullptr;
  void (*Check)(const Object& object, const Reader& reader) = nullptr;  // calls the class's CheckContent, if it has one
  mutable std::vector<std::ptrdiff_t> Casts;  // by target class, see As
};

void ReadFields(const TypeInfo& type, void* object, const DataNode& data, const Reader& reader);
void CopyFields(const TypeInfo& type, void* to, const void* from, const Copier& copier);
void WriteFields(const TypeInfo& type, const void* object, DataWriter& data);

template <class T>
class TypeBuilder;

// Adds the fields of the Describe that T has or inherits. `offset` is the place of T in the described class, in bytes.
template <class T>
void DescribeInto(TypeInfo& type, std::ptrdiff_t offset = 0);

// The conversion to the base is tried on an address without an object. A null pointer would stay null instead.
template <class Derived, class Base>
std::ptrdiff_t OffsetOfBase() {
  Derived* const some = reinterpret_cast<Derived*>(0x10000);
  return reinterpret_cast<char*>(static_cast<Base*>(some)) - reinterpret_cast<char*>(some);
}

template <class T>
class TypeBuilder {
 public:
  TypeBuilder(TypeInfo& type, std::ptrdiff_t offset) : type_(type), offset_(offset) {}

  template <class M>
  TypeBuilder& Field(const char* name, M T::*member);

  // A field whose files may still carry an older name.
  template <class M, std::same_as<const char*>... Names>
  requires(sizeof...(Names) > 0) TypeBuilder& Field(const char* name, M T::*member, Names... formerNames) {
    (type_.FormerNames.emplace_back(formerNames, name), ...);
    return Field(name, member);
  }

  template <class C, class R, class... A>
  TypeBuilder& Operation(const char* name, R (C::*method)(A...));

  template <class B>
  TypeBuilder& Base() {
    DescribeInto<B>(type_, offset_ + OffsetOfBase<T, B>());
    return *this;
  }

 private:
  TypeInfo& type_;
  std::ptrdiff_t offset_;
};

template <class T, class Owner>
void CallDescribe(TypeInfo& type, std::ptrdiff_t offset, void (*describe)(TypeBuilder<Owner>&)) {
  TypeBuilder<Owner> builder(type, offset + OffsetOfBase<T, Owner>());
  describe(builder);
}
template <class T>
concept Described = requires {
  &T::Describe;
};
template <class T>
void DescribeInto(TypeInfo& type, std::ptrdiff_t offset) {
  if constexpr (Described<T>) CallDescribe<T>(type, offset, &T::Describe);
}

// ---- how each kind of value is read, copied and written ----

template <class T>
struct Value;  // left undefined, so that a field without a reader, or without its header, does not compile

template <Described T>
struct Value<T> {  // a nested record with a Describe of its own
  static const TypeInfo& Type() {
    static const TypeInfo type = [] {
      TypeInfo t;
      DescribeInto<T>(t);
      return t;
    }();
    return type;
  }
  static void Read(T& to, const DataNode& data, const Reader& reader) { ReadFields(Type(), &to, data, reader); }
  static void Copy(T& to, const T& from, const Copier& copier) { CopyFields(Type(), &to, &from, copier); }
  static void Write(const T& from, DataWriter& data) { WriteFields(Type(), &from, data); }
};

template <class T>
struct PlainValue {  // copied as it is
  static void Copy(T& to, const T& from, const Copier&) { to = from; }
};

template <>
struct Value<bool> : PlainValue<bool> {
  static void Read(bool& to, const DataNode& data, const Reader&) { to = data.Flag(); }
  static void Write(bool from, DataWriter& data) { data.SetFlag(from); }
};
template <std::floating_point T>
struct Value<T> : PlainValue<T> {
  static void Read(T& to, const DataNode& data, const Reader&) { to = static_cast<T>(data.Number()); }
  static void Write(T from, DataWriter& data) { data.SetNumber(from); }
};
template <std::integral T>
struct Value<T> : PlainValue<T> {
  static void Read(T& to, const DataNode& data, const Reader& reader) {
    const std::int64_t value = data.Integer();
    if (std::in_range<T>(value)) {
      to = static_cast<T>(value);
    } else {
      reader.Complain("out of range: " + std::to_string(value));
    }
  }
  static void Write(T from, DataWriter& data) { data.SetInteger(static_cast<std::int64_t>(from)); }
};
template <>
struct Value<std::string> : PlainValue<std::string> {
  static void Read(std::string& to, const DataNode& data, const Reader&) { to = data.Text(); }
  static void Write(const std::string& from, DataWriter& data) { data.SetText(from); }
};

template <class V, int Count>
struct VectorValue : PlainValue<V> {  // [x, y, z]
  static void Read(V& to, const DataNode& data, const Reader& reader) {
    if (data.Size() != Count) return reader.Complain("expected " + std::to_string(Count) + " numbers");
    for (int i = 0; i < Count; ++i) to[i] = static_cast<float>(data.At(i).Number());
  }
  static void Write(const V& from, DataWriter& data) {
    data.SetList();
    for (int i = 0; i < Count; ++i) data.Append().SetNumber(from[i]);
  }
};
template <>
struct Value<Vec2> : VectorValue<Vec2, 2> {};
template <>
struct Value<Vec3> : VectorValue<Vec3, 3> {};
template <>
struct Value<Vec4> : VectorValue<Vec4, 4> {};

template <>
struct Value<Quat> : PlainValue<Quat> {  // in degrees
  static void Read(Quat& to, const DataNode& data, const Reader& reader) {
    Vec3 degrees{0};
    Value<Vec3>::Read(degrees, data, reader);
    to = Euler(degrees);
  }
  static void Write(const Quat& from, DataWriter& data) { Value<Vec3>::Write(EulerDegrees(from), data); }
};
template <>
struct Value<Colour> : PlainValue<Colour> {
  static void Read(Colour& to, const DataNode& data, const Reader& reader) {
    if (const auto colour = Colour::Parse(data.Text())) {
      to = *colour;
    } else {
      reader.Complain("not a colour: " + data.Text());
    }
  }
  static void Write(const Colour& from, DataWriter& data) { data.SetText(from.Text()); }
};

// An enumeration's one table: NamesOf(T()) gives its pairs of name and value, and is found beside the enumeration.
template <class E>
using EnumNames = std::span<const std::pair<std::string_view, E>>;

template <class E>
std::optional<E> EnumFrom(std::string_view name) {
  for (const auto& [known, value] : EnumNames<E>(NamesOf(E()))) {
    if (known == name) return value;
  }
  return {};
}
template <class E>
std::string_view NameOfEnum(E wanted) {  // empty when the value has none
  for (const auto& [name, value] : EnumNames<E>(NamesOf(E()))) {
    if (value == wanted) return name;
  }
  return {};
}

template <class T>
requires std::is_enum_v<T>
struct Value<T> : PlainValue<T> {
  static void Read(T& to, const DataNode& data, const Reader& reader) {
    if constexpr (Flags<T>) {
      if (data.IsList()) return ReadFlags(to, data, reader);
    }
    if (reader.OfMessage && data.IsNumber()) {
      to = static_cast<T>(data.Integer());
    } else if (const auto value = EnumFrom<T>(data.Text())) {
      to = *value;
    } else {
      reader.Complain("no such value: " + data.Text());
    }
  }
  // Flags may be authored as a list of names.
  static void ReadFlags(T& to, const DataNode& data, const Reader& reader) {
    to = T();
    for (std::size_t i = 0; i < data.Size(); ++i) {
      T flag = T();
      Read(flag, data.At(i), reader.Inside(std::to_string(i)));
      to = to | flag;
    }
  }
  static void Write(T from, DataWriter& data) {
    if (data.OfMessage()) return data.SetInteger(static_cast<std::int64_t>(from));
    if constexpr (Flags<T>) {
      if (NameOfEnum(from).empty()) {
        data.SetList();
        for (const auto& [name, flag] : EnumNames<T>(NamesOf(T()))) {
          if (flag != T() && HasAll(from, flag)) data.Append().SetText(name);
        }
        return;
      }
    }
    data.SetText(NameOfEnum(from));
  }
};

template <class T>
struct Value<std::optional<T>> {
  static void Read(std::optional<T>& to, const DataNode& data, const Reader& reader) {
    if (data.IsNull()) return to.reset();
    Value<T>::Read(to.emplace(), data, reader);
  }
  static void Copy(std::optional<T>& to, const std::optional<T>& from, const Copier& copier) {
    if (!from) return to.reset();
    Value<T>::Copy(to.emplace(), *from, copier);
  }
  static void Write(const std::optional<T>& from, DataWriter& data) {
    from ? Value<T>::Write(*from, data) : data.SetNull();
  }
};

template <class T>
concept OwningPointer = requires(T pointer) {
  pointer.release();
};

template <class List>
struct ListValue {
  static void Copy(List& to, const List& from, const Copier& copier) {
    if constexpr (requires { to.resize(from.size()); }) {
      to.clear();
      to.resize(from.size());
    }
    for (std::size_t i = 0; i < to.size(); ++i) Value<typename List::value_type>::Copy(to[i], from[i], copier);
  }
  static void Write(const List& from, DataWriter& data) {
    data.SetList();
    for (const auto& element : from) {
      DataWriter entry = data.Append();
      Value<typename List::value_type>::Write(element, entry);
    }
  }
  static void ReadElement(typename List::value_type& to, const DataNode& data, std::size_t index,
                          const Reader& reader) {
    const DataNode element = data.At(index);
    const Reader inside = reader.Inside(std::to_string(index), element);
    try {
      Value<typename List::value_type>::Read(to, element, inside);
    } catch (const std::exception& error) {
      inside.Complain(error.what());
    }
  }
};
template <class T>
struct Value<std::vector<T>> : ListValue<std::vector<T>> {
  static void Read(std::vector<T>& to, const DataNode& data, const Reader& reader) {
    to.clear();
    to.resize(data.Size());
    for (std::size_t i = 0; i < to.size(); ++i) ListValue<std::vector<T>>::ReadElement(to[i], data, i, reader);
    // Owners of parts call each of them, so those that could not be read are dropped. Null references stay: another
    // list may match this one by index.
    if constexpr (OwningPointer<T>) std::erase(to, nullptr);
  }
};
template <>
struct Value<std::vector<bool>> : PlainValue<std::vector<bool>> {
  static void Read(std::vector<bool>& to, const DataNode& data, const Reader&) {
    to.clear();
    for (std::size_t i = 0; i < data.Size(); ++i) to.push_back(data.At(i).Flag());
  }
  static void Write(const std::vector<bool>& from, DataWriter& data) {
    data.SetList();
    for (const bool flag : from) data.Append().SetFlag(flag);
  }
};
template <class T, std::size_t N>
struct Value<std::array<T, N>> : ListValue<std::array<T, N>> {
  static void Read(std::array<T, N>& to, const DataNode& data, const Reader& reader) {
    if (data.Size() != N) return reader.Complain("expected " + std::to_string(N) + " elements");
    for (std::size_t i = 0; i < N; ++i) ListValue<std::array<T, N>>::ReadElement(to[i], data, i, reader);
  }
};

// The object itself when it is a T, else the first component of a scene object that is one.
void* FindAs(Object& object, void* (*cast)(Object& object));
std::string AddressOf(const Object& object);  // empty for objects that no file holds

template <class T>
struct Value<Ref<T>> {
  static void Read(Ref<T>& to, const DataNode& data, const Reader& reader) {
    to = nullptr;
    if (data.IsNull()) return;
    Object* found = reader.Find(data);
    if (!found) return;
    to = static_cast<T*>(FindAs(*found, [](Object& object) -> void* { return dynamic_cast<T*>(&object); }));
    if (!to) reader.Complain("of another class: " + data.Text());
  }
  static void Copy(Ref<T>& to, const Ref<T>& from, const Copier& copier) { to = copier.Map(from); }
  static void Write(const Ref<T>& from, DataWriter& data) {
    const std::string address = from ? AddressOf(dynamic_cast<const Object&>(*from.Get())) : "";
    address.empty() ? data.SetNull() : data.SetText(address);
  }
};

// ---- values of different classes behind one interface ----

struct Part {  // root of every such interface
  virtual ~Part() = default;
};
struct PartType {
  TypeInfo Type;
  std::unique_ptr<Part> (*Create)() = nullptr;
  void* (*Self)(Part& part) = nullptr;
};
const PartType* FindPart(std::string_view name);
const PartType& PartTypeOf(const Part& part);
void WritePart(const Part* part, DataWriter& data);

template <class I>
requires std::derived_from<I, Part>
struct Value<std::unique_ptr<I>> {
  static std::unique_ptr<I> Make(const PartType& type) {
    std::unique_ptr<Part> part = type.Create();
    I* as = dynamic_cast<I*>(part.get());
    if (as) part.release();
    return std::unique_ptr<I>(as);
  }
  static void Read(std::unique_ptr<I>& to, const DataNode& data, const Reader& reader) {
    to.reset();
    if (data.IsNull()) return;
    const std::string name = data.Member("type").Text();
    const PartType* type = FindPart(name);
    if (!type || !(to = Make(*type))) return reader.Complain("no such class here: " + name);
    ReadFields(type->Type, type->Self(*to), data, reader);
  }
  static void Copy(std::unique_ptr<I>& to, const std::unique_ptr<I>& from, const Copier& copier) {
    if (!from) return to.reset();
    const PartType& type = PartTypeOf(*from);
    to = Make(type);
    CopyFields(type.Type, type.Self(*to), type.Self(*from), copier);
  }
  static void Write(const std::unique_ptr<I>& from, DataWriter& data) { WritePart(from.get(), data); }
};

// ---- TypeBuilder ----

template <class T>
struct DataKind;

// The supported compilers store a pointer to a member as the member's offset in bytes.
template <class T>
template <class M>
TypeBuilder<T>& TypeBuilder<T>::Field(const char* name, M T::*member) {
  type_.Fields.push_back(
      {name, offset_ + std::bit_cast<std::ptrdiff_t>(member),
       [](void* to, const DataNode& data, const Reader& reader) { Value<M>::Read(*static_cast<M*>(to), data, reader); },
       [](void* to, const void* from, const Copier& copier) {
         Value<M>::Copy(*static_cast<M*>(to), *static_cast<const M*>(from), copier);
       },
       [](const void* from, DataWriter& data) { Value<M>::Write(*static_cast<const M*>(from), data); },
       &DataKind<M>::Text});
  return *this;
}

template <class Call>
std::any ResultOfCall(const Call& call) {
  using Result = decltype(call());
  if constexpr (std::is_object_v<Result> && std::copy_constructible<Result>) {
    return call();
  } else {
    call();
    return {};
  }
}

template <class T>
template <class C, class R, class... A>
TypeBuilder<T>& TypeBuilder<T>::Operation(const char* name, R (C::*method)(A...)) {
  using Method = R (C::*)(A...);
  const auto call = [](void* stored, Object& on, void** arguments) {
    return [&]<std::size_t... I>(std::index_sequence<I...>) {
      return ResultOfCall([&]() -> R {
        return (dynamic_cast<C&>(on).**static_cast<Method*>(stored))(*static_cast<std::decay_t<A>*>(arguments[I])...);
      });
    }
    (std::index_sequence_for<A...>());
  };
  engine::Operation operation{name, &typeid(void(std::decay_t<A>...)), std::make_shared<Method>(method), call};
  if constexpr (sizeof...(A) == 1) {
    using Argument = std::decay_t<std::tuple_element_t<0, std::tuple<A...>>>;
    if constexpr (std::default_initializable<Argument> &&
                  requires(Argument & to, const DataNode& data, const Reader& reader) {
                    Value<Argument>::Read(to, data, reader);
                  }) {
      operation.ReadArgument = [](const DataNode& data, const Reader& reader) -> std::shared_ptr<void> {
        auto argument = std::make_shared<Argument>();
        Value<Argument>::Read(*argument, data, reader);
        return argument;
      };
      operation.CopyArgument = [](const void* from, const Copier& copier) -> std::shared_ptr<void> {
        auto argument = std::make_shared<Argument>();
        Value<Argument>::Copy(*argument, *static_cast<const Argument*>(from), copier);
        return argument;
      };
    }
  }
  type_.Operations.push_back(std::move(operation));
  return *this;
}

}  // namespace engine

#include "engine/data/kinds.h"  // needs all of the above
