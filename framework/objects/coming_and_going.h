#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

class CreateObject final : public Component {
 public:
  static void Describe(TypeBuilder<CreateObject>& type);
  void InstantiateObject() { Instantiate(*ObjectToCreate_, Owner().Position() + Offset_, NoRotation); }
  void OnCreate() override {
    if (CreateOnAwake_) InstantiateObject();
  }

 private:
  Ref<SceneObject> ObjectToCreate_;  // template
  Vec3 Offset_{0};  // metres from its own position
  bool CreateOnAwake_ = false;  // true: creates an object as soon as this component is created
};

class DestroyAfterTime final : public Component {
 public:
  static void Describe(TypeBuilder<DestroyAfterTime>& type);
  void OnStart() override { Destroy(&Owner(), LifeTime_); }

 private:
  float LifeTime_ = 10;  // seconds of game time
};

class DestroyObject final : public Component {
 public:
  static void Describe(TypeBuilder<DestroyObject>& type);
  void DestroyGameObject();

 private:
  Event<> OnDestroy_;  // the object is marked as destroyed by then, but still in memory
};

class DetectFallingObject final : public Component {
 public:
  static void Describe(TypeBuilder<DetectFallingObject>& type);
  void OnStart() override;

 private:
  Routine Check();

  // Grows by 0.2 with each of the ten checks a second that finds the object lower than before; else it is 0 again.
  float FallingTime_ = 0;
  float TriggetEventAfterTime_ = 3;  // value of FallingTime_ from which each check raises the event
  Event<> OnObjectFell_;
};

}  // namespace Ostrel::Nembra::Utilities
