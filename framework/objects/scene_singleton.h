#pragma once
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Base of components that exist only once. The first one alive is the instance; a later one destroys its own object.
//   void MainCamera::OnCreate() { SceneSingleton::OnCreate(); if (Destroyed()) return; … }
template <class T>
class SceneSingleton : public Component {
 public:
  static T* Instance() { return instance_.Get(); }  // null when there is none
  static bool InstanceExists() { return static_cast<bool>(instance_); }

  void OnCreate() override {
    if (instance_) {
      Destroy(&Owner());
    } else {
      instance_ = static_cast<T*>(this);
    }
  }

 private:
  inline static constinit Ref<T> instance_;
};

}  // namespace Ostrel::Nembra::GameCore
