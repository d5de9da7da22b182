#pragma once
#include <algorithm>
#include <cmath>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "framework/random/system_random.h"

namespace Ostrel::Nembra::Utilities {

// Base of elements of a weighted list: derive from it and add what is to be drawn.
struct WeightedListElement {
  float Weight = 1;  // chance relative to the weights of the others; 0: never drawn

  static void Describe(TypeBuilder<WeightedListElement>& type) { type.Field("Weight", &WeightedListElement::Weight); }
  static bool GreaterThanZero(float value, std::string& errorMessage) {  // checks an authored weight
    errorMessage = "This value must be above zero";
    return value > 0;
  }
  friend bool operator==(const WeightedListElement& a, const WeightedListElement& b) {
    return Approximately(a.Weight, b.Weight);
  }
};

// Draws one of its elements with a chance in proportion to its weight. T derives from WeightedListElement. Elements of
// several classes are held by unique_ptr: their base is also a Part, and each gives its {"type": "…"} in data.
//   struct ITransition : Part, WeightedListElement { … };   WeightedList<std::unique_ptr<ITransition>> Transitions_;
template <class T>
class WeightedList {
 public:
  using value_type = T;
  static const auto& Of(const T& item) {  // the element itself, also if it is held by pointer
    if constexpr (engine::OwningPointer<T>) {
      return *item;
    } else {
      return item;
    }
  }
  using Element = std::remove_cvref_t<decltype(Of(std::declval<const T&>()))>;
  static float WeightOf(const T& item) {
    if constexpr (engine::OwningPointer<T>) {
      return item ? item->Weight : 0;
    } else {
      return item.Weight;
    }
  }

  WeightedList() = default;
  WeightedList(std::initializer_list<T> elements) : elements_(elements) {}

  // Takes one draw. Without any weight above 0 it takes none and returns null. The element is valid until the list
  // changes.
  const Element* Get(IRandomNumberGenerator& random = SystemRandomRandomNumberGenerator::GlobalSharedInstance()) const;

  void Add(T item) { Changed().push_back(std::move(item)); }
  template <class Items>
  void AddRange(const Items& items) {
    Changed().insert(elements_.end(), items.begin(), items.end());
  }
  bool Remove(const T& item) {  // removes the first element that is equal to `item`
    const int found = IndexOf(item);
    if (found >= 0) RemoveAt(found);
    return found >= 0;
  }
  void Insert(int index, T item) { Changed().insert(begin() + index, std::move(item)); }
  void RemoveAt(int index) { Changed().erase(begin() + index); }
  void SetElementAt(int index, T item) { Changed()[index] = std::move(item); }
  void Clear() { Changed().clear(); }
  // For a caller that has changed the weight of an element in the list: the next draw reads all weights again.
  void ResetCachedRepresentation() { shares_.clear(); }

  // Elements in the order in which they were added, including those that are never drawn.
  int Count() const { return static_cast<int>(elements_.size()); }
  const T& operator[](int index) const { return elements_[index]; }
  const T& GetElementAt(int index) const { return elements_[index]; }
  int IndexOf(const T& item) const {  // -1 if no element is equal to `item`
    const auto found = std::find(begin(), end(), item);
    return found == end() ? -1 : static_cast<int>(found - begin());
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }
  template <class Predicate>
  bool Exists(Predicate predicate) const {
    return std::any_of(begin(), end(), predicate);
  }
  auto begin() const { return elements_.begin(); }
  auto end() const { return elements_.end(); }

  // Equal if both have the same length and each element of one has an equal in the other, in any order. Elements held
  // by pointer are compared by their class and the virtual Equals of their base; missing ones are skipped.
  friend bool operator==(const WeightedList& a, const WeightedList& b) {
    const auto inOther = [&](const T& item) {
      if constexpr (engine::OwningPointer<T>) {
        return !item || b.Exists([&](const T& other) {
          return other && typeid(*other) == typeid(*item) && item->Equals(*other);
        });
      } else {
        return b.Contains(item);
      }
    };
    return a.Count() == b.Count() && std::all_of(a.begin(), a.end(), inOther);
  }

 private:
  friend struct engine::Value<WeightedList>;
  struct Share {
    int Element;
    float Weight, Total;  // Total includes all shares before it
  };
  std::vector<T>& Changed() {
    ResetCachedRepresentation();
    return elements_;
  }
  void Sort() const;

  std::vector<T> elements_;
  // The elements that can be drawn, the heaviest first. Made by the first draw after a change.
  mutable std::vector<Share> shares_;
};

template <class T>
void WeightedList<T>::Sort() const {
  for (int i = 0; i < Count(); ++i) {
    if (const float weight = WeightOf(elements_[i]); weight > 0) shares_.push_back({i, weight, 0});
  }
  std::stable_sort(shares_.begin(), shares_.end(), [](const Share& a, const Share& b) { return a.Weight > b.Weight; });
  float total = 0;
  for (Share& share : shares_) share.Total = total += share.Weight;
}

template <class T>
auto WeightedList<T>::Get(IRandomNumberGenerator& random) const -> const Element* {
  if (shares_.empty()) Sort();
  if (shares_.empty()) return nullptr;
  const float drawn = random.ValueFrom0To(shares_.back().Total);
  // Shares are sorted by falling weight, so the search can skip as many shares of this weight as fit before the drawn
  // value.
  std::size_t i = 0;
  while (i < shares_.size() && drawn >= shares_[i].Total) {
    i += static_cast<std::size_t>(std::min(std::floor((drawn - shares_[i].Total) / shares_[i].Weight), 1e9f)) + 1;
  }
  // Rounding may make the draw equal to the total.
  return &Of(elements_[shares_[std::min(i, shares_.size() - 1)].Element]);
}

struct GameObjectWeightedListElement : WeightedListElement {
  Ref<SceneObject> GameObjectReference;  // a template

  static void Describe(TypeBuilder<GameObjectWeightedListElement>& type) {
    type.Base<WeightedListElement>().Field("GameObjectReference", &GameObjectWeightedListElement::GameObjectReference);
  }
  friend bool operator==(const GameObjectWeightedListElement&, const GameObjectWeightedListElement&) = default;
};

struct StringWeightedListElement : WeightedListElement {
  std::string StringValue;  // the text that is drawn

  static void Describe(TypeBuilder<StringWeightedListElement>& type) {
    type.Base<WeightedListElement>().Field("StringValue", &StringWeightedListElement::StringValue);
  }
  friend bool operator==(const StringWeightedListElement&, const StringWeightedListElement&) = default;
};

// Texts that several places choose from.
class StringCollectionAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<StringCollectionAsset>& type) {
    type.Field("Values", &StringCollectionAsset::Values);
  }
  std::vector<std::string> Values;
};

}  // namespace Ostrel::Nembra::Utilities

// In data, a weighted list is a plain list of its elements.
template <class T>
struct engine::Value<Ostrel::Nembra::Utilities::WeightedList<T>> {
  using List = Ostrel::Nembra::Utilities::WeightedList<T>;
  static void Read(List& to, const DataNode& data, const Reader& reader) {
    Value<std::vector<T>>::Read(to.Changed(), data, reader);
    if (to.Count() > 0 && !to.Exists([](const T& item) { return List::WeightOf(item) > 0; })) {
      reader.Complain("no weight above 0: nothing can be drawn");
    }
  }
  static void Copy(List& to, const List& from, const Copier& copier) {
    Value<std::vector<T>>::Copy(to.Changed(), from.elements_, copier);
  }
  static void Write(const List& from, DataWriter& data) { Value<std::vector<T>>::Write(from.elements_, data); }
};
