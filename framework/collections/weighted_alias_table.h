#pragma once
#include <cstdint>
#include <span>
#include <utility>
#include <vector>

#include "framework/random/random_number_generator.h"

namespace Ostrel::Nembra::Utilities {

// Weighted random choice in constant time, exact in whole numbers. The sum of the weights must fit into 31 bits.
class WeightedAliasTable {
 public:
  explicit WeightedAliasTable(std::span<const int> weights);

  // Returns an index into the weights and takes two draws. With equal weights it takes one, and all are equally likely,
  // even if the weights are 0.
  int NextValue(IRandomNumberGenerator& random) const;
  int Probabilities() const { return count_; }  // the number of weights

 private:
  struct Column {
    std::int64_t Threshold = 0;  // draws below it stay in this column
    int Alias = 0;  // draws from the threshold on go to this column
  };
  std::vector<Column> columns_;  // empty when all weights are equal
  int count_;
  std::int64_t sum_ = 0;
};

template <class T>
class IWrapper {
 public:
  virtual ~IWrapper() = default;
  virtual T Value() const = 0;
};
template <class T>
class IWeightedWrapper : public IWrapper<T> {
 public:
  virtual int Weight() const = 0;
};

// Objects with whole-number weights. The list cannot be changed.
template <class T>
class FastWeightedList {
 public:
  FastWeightedList(std::vector<T> objects, std::span<const int> weights)
      : objects_(std::move(objects)), table_(weights) {}

  // `source` holds pointers to IWeightedWrapper<T>.
  template <class Wrappers>
  static FastWeightedList From(const Wrappers& source) {
    std::vector<T> objects;
    std::vector<int> weights;
    for (const auto& wrapper : source) {
      objects.push_back(wrapper->Value());
      weights.push_back(wrapper->Weight());
    }
    return FastWeightedList(std::move(objects), weights);
  }

  const T& GetNext(IRandomNumberGenerator& random) const { return objects_[table_.NextValue(random)]; }

 private:
  std::vector<T> objects_;
  WeightedAliasTable table_;
};

}  // namespace Ostrel::Nembra::Utilities
