#pragma once
#include <span>
#include <vector>

#include "engine/physics/box_tree.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"

namespace engine {

struct Convex;

// All colliders that are switched on, where they stand at the moment of asking, and which triggers they are in.
class PhysicsWorld {
 public:
  struct Wanted {
    LayerMask Layers = AllLayers;
    engine::Triggers Triggers = Triggers::Include;
    const Collider* Except = nullptr;
    bool StartedIn = true;  // what a cast starts in counts as well
  };
  std::span<Hit> Cast(const Convex& shape, Vec3 direction, float distance, std::span<Hit> hits, const Wanted& wanted);
  std::span<ColliderRef> Overlap(const Convex& shape, std::span<ColliderRef> colliders, const Wanted& wanted);

  bool PushOut(Convex& shape, const Collider& collider) const;  // see CollisionShape

  // The moment after every physics step at which triggers report what came, stayed and went.
  void ReportContacts();

  void Remove(Collider& collider);  // until it is switched on again; whatever it touched hears so at once

 private:
  struct Contact {  // the one with the lower instance id first
    ColliderRef A, B;
    friend bool operator==(const Contact&, const Contact&) = default;
  };
  static bool IsBefore(const Contact& a, const Contact& b);

  void PlaceMoved();
  void Place(Collider& collider);
  void FindContacts();
  double NoteWays();  // gives the longest
  void FindPassed(Collider& collider, double longestWay);
  void Tell(const Contact& contact, Callback callback);
  void End(std::vector<Contact>::iterator contact);

  static constexpr double MostSwept = 6;  // metres; what goes farther between two looks was put elsewhere

  BoxTree tree_;
  std::vector<Collider*> moving_;  // those of bodies and characters
  std::vector<Contact> contacts_, now_, was_;  // in order
};
inline constinit PhysicsWorld* physics = nullptr;

}  // namespace engine
