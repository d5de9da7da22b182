#pragma once
#include <utility>

#include "engine/data/register.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Base of classes with one instance, which is created at the first call of Instance. It exists until the game ends or
// is reset.
//   class CharactersSystem : public Singleton<CharactersSystem> {};
template <class T>
class Singleton {
 public:
  static T& Instance() {
    if (!instance_) {
      [[maybe_unused]] static const bool once = (AtReset(&DropInstance), true);
      instance_ = new T;
    }
    return *instance_;
  }
  static bool InstanceExists() { return instance_ != nullptr; }
  static T* TryGetInstance() { return instance_; }  // null before the first use

 protected:
  Singleton() = default;
  Singleton(const Singleton&) = delete;

  static void DropInstance() {
    if constexpr (std::derived_from<T, Object>) {
      if (instance_) Retire(*instance_);
    }
    delete std::exchange(instance_, nullptr);
  }

 private:
  inline static constinit T* instance_ = nullptr;
};

}  // namespace Ostrel::Nembra::GameCore
