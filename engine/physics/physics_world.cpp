/*
 * Finds colliders in two stages: a tree of boxes gives the candidates, then each candidate's exact
 * shape decides. Casts, overlaps and the contact search first place the objects that have moved,
 * so they work with current positions. The contact search runs from the moving colliders alone and
 * compares its sorted result with the contacts held so far, which gives the enter, stay and exit
 * callbacks. Those callbacks may change the held contacts at any moment, so the code walks over
 * copies and looks up each contact again before it reports it.
 */
#include "engine/physics/physics_world.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/loop/cost_of.h"
#include "engine/objects/world.h"
#include "engine/physics/collision_shape.h"

namespace engine {

// ---- placing colliders ----

void PhysicsWorld::PlaceMoved() {
  world->TakeMoved([this](SceneObject& object) {
    for (Component* component : object.Components()) {
      auto* collider = As<Collider>(*component);
      if (collider && collider->ActiveAndEnabled()) Place(*collider);
    }
  });
}

// Serves both the first placing and each later move; Entry tells which it is. The box is taken
// from Solid, so Build has to run first.
void PhysicsWorld::Place(Collider& collider) {
  CollisionShape& shape = *collider.shape_;
  collider.Build(shape);
  shape.Box = shape.Solid.Box();
  if (shape.Entry != BoxTree::None) {
    tree_.Move(shape.Entry, shape.Box);
  } else {
    shape.Entry = tree_.Add(shape.Box, &collider);
  }
  // Moves remembers whether the collider is in moving_, so the list changes only when the answer
  // does and never holds a collider twice.
  const bool moves = collider.MovesByItself() || collider.AttachedBody();
  if (moves && !shape.Moves) moving_.push_back(&collider);
  if (!moves && shape.Moves) std::erase(moving_, &collider);
  shape.Moves = moves;
}

// Takes the collider out of the list and the tree before any exit callback runs, so a query made
// in a callback no longer finds it. Each exchange clears its mark first, so a nested call for the
// same collider does nothing twice.
void PhysicsWorld::Remove(Collider& collider) {
  CollisionShape& shape = *collider.shape_;
  if (std::exchange(shape.Moves, false)) std::erase(moving_, &collider);
  // Without a former place, the first search after enabling sees a way of 0 rather than a sweep
  // from where the collider was disabled.
  shape.Before.reset();
  if (shape.Entry != BoxTree::None) tree_.Remove(std::exchange(shape.Entry, BoxTree::None));
  const auto touches = [&](const Contact& c) {
    return c.A.EvenDestroyed() == &collider || c.B.EvenDestroyed() == &collider;
  };
  for (;;) {  // a callback may end other contacts
    const auto contact = std::find_if(contacts_.begin(), contacts_.end(), touches);
    if (contact == contacts_.end()) return;
    End(contact);
  }
}

// ---- queries ----

// Destroyed colliders stay in the tree until the end of the frame.
static bool Fits(const Collider& collider, const PhysicsWorld::Wanted& wanted) {
  // The shift binds tighter than the &: for layer 3 a mask of 8 gives 8 >> 3 & 1 = 1, which fits.
  return wanted.Layers >> collider.Owner().Layer() & 1 && !collider.Destroyed() && &collider != wanted.Except &&
         (wanted.Triggers == Triggers::Include || !collider.IsTrigger());
}

// Inserts in order. A full buffer drops its last item.
template <class T, class Less>
static void Insert(std::span<T> buffer, std::size_t& count, const T& item, Less less) {
  // The end of the whole buffer comes back only when the buffer is full and the item sorts last,
  // or when it has no room at all.
  const auto place = std::upper_bound(buffer.begin(), buffer.begin() + count, item, less);
  if (place == buffer.end()) return;
  if (count < buffer.size()) ++count;
  // With distances 1, 4, 6 in a full buffer of three, a new 2 moves the 4 over the 6 and leaves 1,
  // 2, 4. With room to spare, count has already grown, so nothing is lost.
  std::move_backward(place, buffer.begin() + count - 1, buffer.begin() + count);
  *place = item;
}

// Returns exactly the axis for a normal that is almost one, since rounding tilts the sides of boxes.
static Vec3 Snapped(Vec3 normal) {
  for (int i = 0; i < 3; ++i) {
    // (0.00005, -1, 0) fails for x because of the -1, passes for y and becomes (0, -1, 0).
    if (std::abs(normal[(i + 1) % 3]) > 1e-4f || std::abs(normal[(i + 2) % 3]) > 1e-4f) continue;
    Vec3 axis(0);
    axis[i] = std::copysign(1.f, normal[i]);
    return axis;
  }
  return normal;
}

std::span<Hit> PhysicsWorld::Cast(const Convex& shape, Vec3 direction, float distance, std::span<Hit> hits,
                                  const Wanted& wanted) {
  const double length = glm::length(Point(direction));
  // The negated comparisons also turn away NaN. An infinite distance passes, an infinite direction
  // does not.
  if (!(distance >= 1e-5f) || !(length > 0) || !std::isfinite(length)) return {};
  const Point towards = Point(direction) / length;
  PlaceMoved();
  std::size_t count = 0;
  for (void* found : tree_.Along(shape.Box(), Vec3(towards), distance)) {
    auto& collider = *static_cast<Collider*>(found);
    if (!Fits(collider, wanted)) continue;
    const auto meeting = collider.shape_->Meet(shape, towards, distance);
    // A sweep returns at least 1e-6 for whatever it meets on its way, so exactly 0 marks an
    // overlap at the start.
    if (!meeting || (meeting->Distance == 0 && !wanted.StartedIn)) continue;
    const Hit hit{&collider, Vec3(meeting->On), Snapped(Vec3(meeting->Normal)), static_cast<float>(meeting->Distance)};
    // The instance id settles ties, so the result does not depend on the order in which the tree
    // yields colliders.
    Insert(hits, count, hit, [](const Hit& a, const Hit& b) {
      return a.Distance != b.Distance ? a.Distance < b.Distance : a.Collider.InstanceId() < b.Collider.InstanceId();
    });
  }
  return hits.first(count);
}

std::span<ColliderRef> PhysicsWorld::Overlap(const Convex& shape, std::span<ColliderRef> colliders,
                                             const Wanted& wanted) {
  PlaceMoved();
  std::size_t count = 0;
  for (void* found : tree_.In(shape.Box())) {
    auto& collider = *static_cast<Collider*>(found);
    if (!Fits(collider, wanted) || !collider.shape_->Overlaps(shape)) continue;
    Insert(colliders, count, ColliderRef(&collider),
           [](const ColliderRef& a, const ColliderRef& b) { return a.InstanceId() < b.InstanceId(); });
  }
  return colliders.first(count);
}

// Does not place moved colliders first: the collider counts as standing where the last query or
// contact search placed it.
bool PhysicsWorld::PushOut(Convex& shape, const Collider& collider) const { return collider.shape_->PushOut(shape); }

// ---- contacts ----

bool PhysicsWorld::IsBefore(const Contact& a, const Contact& b) {
  return std::pair(a.A.InstanceId(), a.B.InstanceId()) < std::pair(b.A.InstanceId(), b.B.InstanceId());
}

static bool CanReport(const Collider& one, const Collider& other) {
  return (one.IsTrigger() || other.IsTrigger()) && &one != &other && !other.Destroyed();
}

// Overwrites Before, so it may run only once per search: a second run would find every way to be
// 0.
double PhysicsWorld::NoteWays() {
  double longest = 0;
  for (Collider* collider : moving_) {
    CollisionShape& shape = *collider->shape_;
    const Point now = shape.Solid.Centre;
    shape.Way = now - std::exchange(shape.Before, now).value_or(now);
    // Before already holds the new place, so after a jump the next way is measured from there.
    if (glm::length(shape.Way) > MostSwept) shape.Way = Point(0);
    longest = std::max(longest, glm::length(shape.Way));
  }
  return longest;
}

// A fast collider may pass a thin trigger between two searches, so a trigger on its way counts as touched once. The
// trigger may move as well: the sweep follows the difference of both ways and ends where the trigger is now.
void PhysicsWorld::FindPassed(Collider& collider, double longestWay) {
  const CollisionShape& shape = *collider.shape_;
  const double own = glm::length(shape.Way);
  // A trigger that rushes past a resting collider is not lost here, since the trigger is in
  // moving_ and searches for itself.
  if (!(own > TouchDepth)) return;
  Convex solid = WithSkin(shape.Solid);
  // The tree holds present places, but the sweep below starts at the present centre less the
  // relative way. If the collider went 0.5 to z = 10.5 while a trigger came 0.3 towards it, the
  // sweep starts at 9.7, not at 10. Widening by the longest way of all covers that difference for
  // any trigger.
  Bounds around = solid.Box();
  around.Centre -= Vec3(shape.Way);
  around.Extents += Vec3(static_cast<float>(longestWay));
  for (void* found : tree_.Along(around, Vec3(shape.Way / own), static_cast<float>(own))) {
    auto* other = static_cast<Collider*>(found);
    if (!CanReport(collider, *other)) continue;
    const Point way = shape.Way - other->shape_->Way;
    const double distance = glm::length(way);
    // Two colliders that move alike have no relative way, and the division below would fail.
    if (!(distance > TouchDepth)) continue;
    solid.Centre = shape.Solid.Centre - way;
    const auto meeting = other->shape_->Meet(solid, way / distance, distance);
    // Skips triggers that it was already in, and those that it only reaches at the end: the regular search reports
    // them.
    if (meeting && meeting->Distance > 0 && meeting->Distance < distance - 2 * TouchDepth) {
      now_.push_back({&collider, other});
    }
  }
}

// Only moving colliders search for contacts, so the many coins on the track cost nothing.
void PhysicsWorld::FindContacts() {
  PlaceMoved();
  now_.clear();
  // All ways have to be known before the loop, because FindPassed also reads the way of the other
  // collider.
  const double longestWay = NoteWays();
  for (Collider* collider : moving_) {
    if (collider->Destroyed()) continue;
    const Convex solid = WithSkin(collider->shape_->Solid);
    for (void* found : tree_.In(collider->shape_->Box)) {
      auto* other = static_cast<Collider*>(found);
      if (CanReport(*collider, *other) && other->shape_->Overlaps(solid)) now_.push_back({collider, other});
    }
    FindPassed(*collider, longestWay);
  }
  // Found as (7, 4) and (4, 7), a pair becomes (4, 7) twice; sorting then puts both side by side,
  // where unique can drop one.
  for (Contact& contact : now_) {
    if (contact.B.InstanceId() < contact.A.InstanceId()) std::swap(contact.A, contact.B);
  }
  std::sort(now_.begin(), now_.end(), IsBefore);
  now_.erase(std::unique(now_.begin(), now_.end()), now_.end());  // two moving colliders find each other twice
}

void PhysicsWorld::ReportContacts() {
  const CostOf cost("physics");
  FindContacts();
  // Callbacks change contacts_ through Remove and End, so the loops run over was_ and now_
  // instead. All exits come before any stay or enter.
  was_ = contacts_;
  const auto has = [](const std::vector<Contact>& list, const Contact& c) {
    return std::binary_search(list.begin(), list.end(), c, IsBefore);
  };
  // A callback may disable, move or destroy anything, so a contact that it ended is not reported again.
  for (const Contact& c : was_) {
    if (has(now_, c)) continue;
    const auto ended = std::lower_bound(contacts_.begin(), contacts_.end(), c, IsBefore);
    if (ended != contacts_.end() && *ended == c) End(ended);
  }
  for (const Contact& c : now_) {
    if (has(was_, c)) {
      if (has(contacts_, c)) Raise(c, Callback::TriggerStay);
    } else if (c.A && c.B && c.A->ActiveAndEnabled() && c.B->ActiveAndEnabled()) {
      // Goes into the list before the callback: if that disables one of the two, Remove finds the
      // contact and reports its exit.
      contacts_.insert(std::upper_bound(contacts_.begin(), contacts_.end(), c, IsBefore), c);
      Raise(c, Callback::TriggerEnter);
    }
  }
}

// Copies the contact, because erasing invalidates the iterator, and erases it before the callback,
// so that a Remove from within cannot end it a second time.
void PhysicsWorld::End(std::vector<Contact>::iterator ended) {
  const Contact contact = *ended;
  contacts_.erase(ended);
  Raise(contact, Callback::TriggerExit);
}

// Tells both sides, each with the other's collider. A destroyed collider still counts here, so its
// partner hears of the exit, but an owner that is destroyed or inactive is told nothing.
void PhysicsWorld::Raise(const Contact& contact, Callback callback) {
  const auto raise = [callback](Collider* one, Collider* other) {
    if (!one || !other || one->Owner().Destroyed() || !one->Owner().ActiveInScene()) return;
    const auto& components = one->Owner().Components();
    for (std::size_t i = 0; i < components.size(); ++i) {  // a callback may add components
      Component& component = *components[i];
      if (component.ActiveAndEnabled() && !component.Destroyed()) world->CallTrigger(component, callback, *other);
    }
  };
  raise(contact.A.EvenDestroyed(), contact.B.EvenDestroyed());
  raise(contact.B.EvenDestroyed(), contact.A.EvenDestroyed());
}

}  // namespace engine
