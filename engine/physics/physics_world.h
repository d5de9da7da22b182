#pragma once
#include <span>
#include <vector>

#include "engine/physics/box_tree.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"

namespace engine {

struct Convex;

// All enabled colliders, placed where they are at the moment of a query, and the contacts of triggers.
class PhysicsWorld {
 public:
  struct Wanted {
    LayerMask Layers = AllLayers;
    engine::Triggers Triggers = Triggers::Include;
    const Collider* Except = nullptr;
    bool StartedIn = true;  // whether a cast reports colliders that it starts in
  };
  std::span<Hit> Cast(const Convex& shape, Vec3 direction, float distance, std::span<Hit> hits, const Wanted& wanted);
  std::span<ColliderRef> Overlap(const Convex& shape, std::span<ColliderRef> colliders, const Wanted& wanted);

  bool PushOut(Convex& shape, const Collider& collider) const;  // see CollisionShape

  // Tells triggers which colliders entered, stayed and left. Called after every physics step.
  void ReportContacts();

  void Remove(Collider& collider);  // forgets the collider until it is enabled again, and ends its contacts at once

 private:
  struct Contact {  // A has the lower instance id
    ColliderRef A, B;
    friend bool operator==(const Contact&, const Contact&) = default;
  };
  static bool IsBefore(const Contact& a, const Contact& b);

  void PlaceMoved();
  void Place(Collider& collider);
  void FindContacts();
  double NoteWays();  // returns the longest way
  void FindPassed(Collider& collider, double longestWay);
  void Raise(const Contact& contact, Callback callback);
  void End(std::vector<Contact>::iterator contact);

  // Metres; a longer way between two searches counts as a jump, on which nothing is touched.
  static constexpr double MostSwept = 6;

  BoxTree tree_;
  std::vector<Collider*> moving_;  // colliders of bodies and characters
  std::vector<Contact> contacts_, now_, was_;  // sorted by the instance ids of both colliders
};
inline constinit PhysicsWorld* physics = nullptr;

}  // namespace engine
