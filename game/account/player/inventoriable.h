#pragma once
#include <algorithm>
#include <vector>

#include "game/names.h"

namespace Vantor::PlayerDataNS {

// A base for data of the player. Each operation does nothing unless it is overridden.
class Saveable {
 public:
  virtual ~Saveable() = default;
  virtual void InitializeData() {}
  virtual void ClearData() {}
  virtual void SaveState() {}
  virtual void LoadState() {}
};

// A fixed number of places for things of one kind. InitializeData makes the places, ClearData empties them.
template <class T>
class Inventoriable : public Saveable {
 public:
  void InitializeData() override { ArrayOfThings.assign(MaxNumberOfObjects, T()); }
  void ClearData() override { std::ranges::fill(ArrayOfThings, T()); }

 protected:
  int MaxNumberOfObjects = 64;
  std::vector<T> ArrayOfThings;
};

}  // namespace Vantor::PlayerDataNS
