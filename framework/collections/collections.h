/*
 * Offers static helpers, without state of their own, for arrays, flattened 3D blocks, maps, pairs,
 * lists and loosely typed arguments. Copying a range and taking the first or last element share
 * one bounds check, which throws on a bad range. The searches instead report a miss with null, a
 * default value or false. Map conversions build a new map from a source they only read.
 */
#pragma once
#include <algorithm>
#include <any>
#include <list>
#include <span>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/errors/errors.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct ArrayExtensions {
  template <class Array, class T>
  static void SetAllValuesTo(Array& array, const T& value) {
    std::ranges::fill(array, value);
  }
  template <class Array, class T>
  static void CopyRange(const Array& source, int index, int count, std::vector<T>& outList) {
    // The earlier contents of outList are replaced, not extended.
    const std::span part = Range(source, index, count);
    outList.assign(part.begin(), part.end());
  }
  template <class Array>
  static auto GetRangeWithAllocation(const Array& source, int index, int count) {
    const std::span part = Range(source, index, count);
    return std::vector(part.begin(), part.end());
  }
  template <class Array>
  static auto& First(Array& array) {
    return Range(array, 0, 1).front();
  }
  template <class Array>
  static auto& Last(Array& array) {
    // For an empty array the index becomes -1, so Range throws OutOfRange, whereas First gets
    // InvalidArgument.
    return Range(array, static_cast<int>(std::size(array)) - 1, 1).front();
  }

 private:
  template <class Array>
  static auto Range(Array& source, int index, int count) {
    if (index < 0) throw OutOfRange("index must be greater than 0", "index");
    if (count < 0) throw OutOfRange("count must be greater than 0", "count");
    // Subtracting, rather than adding index and count, avoids an overflow for large arguments.
    // With size 5, index 3 and count 3, 2 < 3 throws; index 5 with count 0 passes as an empty
    // range.
    if (static_cast<int>(std::size(source)) - index < count) {
      throw InvalidArgument("Specified range extends past the end of the array");
    }
    return std::span(source).subspan(index, count);
  }
};

// Blocks of w × h × d cells in one array; z changes fastest.
struct Array3DExtensions {
  // With h 4 and d 5, cell (1, 2, 3) is (1 * 4 + 2) * 5 + 3 = 33. Keep y below h and z below d, or
  // the index falls on another cell: (0, 4, 0) and (1, 0, 0) both give 20.
  static int ToIndex(int x, int y, int z, int /*w*/, int h, int d) { return (x * h + y) * d + z; }
  template <class Array>
  static auto& Get3D(Array& array, int x, int y, int z, int w, int h, int d) {
    return array[ToIndex(x, y, z, w, h, d)];
  }
  template <class Array, class T>
  static void Set3D(Array& array, T value, int x, int y, int z, int w, int h, int d) {
    array[ToIndex(x, y, z, w, h, d)] = std::move(value);
  }
};

// Works on any map with two type arguments. If several new keys are equal, the last entry remains.
struct DictionaryExtensions {
  template <template <class...> class Map, class K, class V, class... Rest, class KeyConversion, class ValueConversion>
  static auto ConvertAll(const Map<K, V, Rest...>& dictionary, KeyConversion convertKey, ValueConversion convertValue) {
    // The new types are what the conversions return. Rest is not carried over, so a custom hash or
    // comparison gives way to the map's defaults.
    Map<std::decay_t<decltype(convertKey(std::declval<K>()))>, std::decay_t<decltype(convertValue(std::declval<V>()))>>
        converted;
    // Assigning through [] needs a value type with a default constructor.
    for (const auto& [key, value] : dictionary) converted[convertKey(key)] = convertValue(value);
    return converted;
  }
  template <class Map, class Conversion>
  static auto ConvertAllKeys(const Map& dictionary, Conversion convert) {
    return ConvertAll(dictionary, convert, [](const auto& value) { return value; });
  }
  template <class Map, class Conversion>
  static auto ConvertAllValues(const Map& dictionary, Conversion convert) {
    return ConvertAll(
        dictionary, [](const auto& key) { return key; }, convert);
  }
  template <class Map>
  static Map DeepCopyCloneable(const Map& dictionary) {  // for values with a Clone()
    // Each value is dereferenced, so none may be null.
    return ConvertAllValues(dictionary, [](const auto& value) { return value->Clone(); });
  }
};

struct KeyValuePairExtensions {
  // Entries of a standard map have a const key; remove_const_t lets it be written to a plain
  // variable.
  template <class K, class V>
  static void Deconstruct(const std::pair<K, V>& pair, std::remove_const_t<K>& key, V& value) {
    key = pair.first;
    value = pair.second;
  }
};

struct LinkedListExtensions {
  template <class T, class Match>
  static T* Find(std::list<T>& list, Match match) {  // null when no element matches
    const auto found = std::ranges::find_if(list, match);
    // The pointer stays valid until that element is removed, since list nodes do not move.
    return found == list.end() ? nullptr : &*found;
  }
};

struct ListExtensions {
  template <class T, class Range>
  static void AddRange(std::vector<T>& list, const Range& range) {
    // The cast also permits explicit conversions. The range must not be the list itself, as
    // push_back can reallocate it during the loop.
    for (const auto& element : range) list.push_back(static_cast<T>(element));
  }
  // A list of pointers; classes derived from T do not count.
  template <class T, class List>
  static bool ContainsAnObjectOfExactlyType(const List& list) {
    return std::ranges::any_of(list, [](const auto& element) { return typeid(*element) == typeid(T); });
  }
  template <class List>
  static auto& First(List& list) {
    return ArrayExtensions::First(list);
  }
  template <class List>
  static auto& Last(List& list) {
    return ArrayExtensions::Last(list);
  }
  template <class T>
  static T FirstOrDefault(const std::vector<T>& list) {
    // A caller cannot tell this default from a real first element equal to T{}, such as 0 or null.
    return list.empty() ? T{} : list.front();
  }
  template <class T, class Match>
  static T FirstOrDefault(const std::vector<T>& list, Match match) {
    const auto found = std::ranges::find_if(list, match);
    return found == list.end() ? T{} : *found;
  }
};

struct GenericHelper {
  template <class T>
  static void Swap(T& a, T& b) {
    std::swap(a, b);
  }
};

struct ParamsHelper {
  template <class T>
  static bool Has(std::span<const std::any> arguments, T& instance) {  // finds the first argument of this type
    // Reset first, so that the caller's old value does not survive a miss.
    instance = T{};
    for (const std::any& argument : arguments) {
      // The type must match exactly: an argument holding an int is not found as a float.
      const T* const found = std::any_cast<T>(&argument);
      if (!found) continue;
      instance = *found;
      return true;
    }
    return false;
  }
};

}  // namespace Ostrel::Nembra::Utilities
