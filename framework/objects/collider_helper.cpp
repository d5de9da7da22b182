/*
 * Copies colliders and rigid bodies onto another object, field by field. CopyCollider finds the
 * concrete class and, like the typed methods, goes through Copy, which checks the arguments,
 * supplies a body if the target needs one, and then adds the collider.
 */
#include "framework/objects/collider_helper.h"

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::Utilities {

namespace {

// The source is checked first, so it is the one named when both are null.
void Need(const void* source, const char* nameOfSource, const SceneObject* target) {
  if (!source) throw NullArgument("There is nothing to copy.", nameOfSource);
  if (!target) throw NullArgument("There is nothing to copy to.", "targetGameObject");
}

template <class T>
T& CopyComponent(const T& source, SceneObject& target) {
  return target.Add<T>([&](T& copy) {
    CopyFields(TypeOf<T>(), &copy, &source, Copier());
    // The enabled state is carried over separately from the fields, so a disabled source gives a
    // disabled copy.
    copy.SetEnabled(source.Enabled());
  });
}

template <class T>
T& Copy(const T* source, SceneObject* target) {
  Need(source, "source", target);
  const RigidBody* body = source->AttachedBody();
  // This also moves the target to the pose of the body's object. A target that has a body already
  // keeps both its body and its pose.
  if (body && !target->Find<RigidBody>()) RigidbodyHelper::CopyRigidbody(body, target);
  return CopyComponent(*source, *target);
}

}  // namespace

RigidBody& RigidbodyHelper::CopyRigidbody(const RigidBody* source, SceneObject* targetGameObject) {
  Need(source, "source", targetGameObject);
  targetGameObject->SetPose(source->Owner().Position(), source->Owner().Rotation());
  return CopyComponent(*source, *targetGameObject);
}

Collider& ColliderHelper::CopyCollider(const Collider* collider, SceneObject* targetGameObject) {
  // Checked here although Copy checks again: a null collider would fail every cast and then be
  // dereferenced for the error message.
  Need(collider, "collider", targetGameObject);
  // Copy needs the concrete class at compile time to know which fields to copy.
  if (const auto* sphere = dynamic_cast<const SphereCollider*>(collider)) return Copy(sphere, targetGameObject);
  if (const auto* box = dynamic_cast<const BoxCollider*>(collider)) return Copy(box, targetGameObject);
  if (const auto* mesh = dynamic_cast<const MeshCollider*>(collider)) return Copy(mesh, targetGameObject);
  if (const auto* capsule = dynamic_cast<const CapsuleCollider*>(collider)) return Copy(capsule, targetGameObject);
  throw NotSupported(Format("Do not know how to copy collider of type: {0}", collider->Type().Name));
}

SphereCollider& ColliderHelper::CopySphereCollider(const SphereCollider* source, SceneObject* target) {
  return Copy(source, target);
}
BoxCollider& ColliderHelper::CopyBoxCollider(const BoxCollider* source, SceneObject* target) {
  return Copy(source, target);
}
MeshCollider& ColliderHelper::CopyMeshCollider(const MeshCollider* source, SceneObject* target) {
  return Copy(source, target);
}
CapsuleCollider& ColliderHelper::CopyCapsuleCollider(const CapsuleCollider* source, SceneObject* target) {
  return Copy(source, target);
}

}  // namespace Ostrel::Nembra::Utilities
