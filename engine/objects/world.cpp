/*
 * Calls the callbacks of components and ends the life of objects. Sync decides whether a component
 * is live and moves it in or out of the call lists, which the phases of a frame walk. Destroying
 * has two steps: Destroy marks a tree and ends its routines, and RemoveDestroyed later runs
 * OnDisable and OnDestroy and frees the memory. An exception in a callback is logged and does not
 * stop the others. Several methods share workStack_, each using the part above its own begin and
 * cutting it back at the end.
 */
#include "engine/objects/world.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/loop/cost_of.h"
#include "engine/routines/task.h"
#include "engine/scenes/scenes.h"

namespace engine {

World::~World() { RemoveDestroyed(); }

SceneObject& World::Create(std::string name, SceneObject* parent) {
  SceneObject& o = *new SceneObject(std::move(name));
  // Without a parent the object goes to the top of the scene for new objects. Below a destroyed
  // parent it comes back already destroyed.
  o.SetParent(parent, Keep::LocalPose);
  return o;
}

// ---- calling ----

static void LogCallbackError(const Component& component) {
  // Works only inside a catch block, where there is a current exception.
  LogException(std::current_exception(), component.Name() + " (" + component.Type().Name + ")", &component);
}

template <class F>
void World::Guard(Component& component, F call) {
  try {
    call();
  } catch (...) {
    LogCallbackError(component);
  }
}

template <auto Method>
void World::Call(Component& component, Callback callback) {
  // Each callback has one bit in the mask of the class: number 3 is tested with 8. Classes without
  // the callback cost no call.
  if (component.type_->Callbacks & 1u << static_cast<int>(callback)) Guard(component, [&] { (component.*Method)(); });
}
// SceneObject calls this one from its own source file, while the body of the template is only
// here.
template void World::Call<&Component::OnCreate>(Component&, Callback);

void World::CallTrigger(Component& component, Callback callback, Collider& other) {
  if (!(component.type_->Callbacks & 1u << static_cast<int>(callback))) return;
  Guard(component, [&] {
    switch (callback) {
      case Callback::TriggerEnter: return component.OnTriggerEnter(other);
      case Callback::TriggerStay: return component.OnTriggerStay(other);
      default: return component.OnTriggerExit(other);
    }
  });
}

// ---- the call lists: only live components whose class overrides the callback ----

void World::Sync(Component& c) {
  const bool on = c.enabled_ && c.created_ && c.owner_->active_ && !c.Destroyed();
  // Makes repeated calls harmless: OnEnable and OnDisable run only when the state really changes.
  if (on == c.live_) return;
  // Set before the callbacks, so a nested Sync from inside them compares with the new state.
  c.live_ = on;
  if (!on) {
    Leave(c);
    return Call<&Component::OnDisable>(c, Callback::Disable);
  }
  // A component that still needs OnStart waits in the Start list, and RunStarts moves it to the
  // frame lists. Once started, it goes there directly when it is enabled again.
  if (!c.started_ && c.type_->Callbacks & 1u << static_cast<int>(Callback::Start)) {
    Join(c, Callback::Start);
  } else {
    JoinFrames(c);
  }
  // Comes after joining, so if OnEnable switches the component off, Leave finds its places.
  Call<&Component::OnEnable>(c, Callback::Enable);
}

void World::Join(Component& c, Callback callback) {
  CallList& list = ListOf(callback);
  // Remembers the index, so that Leave can clear the slot without a search.
  c.place_[static_cast<int>(callback)] = static_cast<std::uint32_t>(list.Items.size());
  list.Items.push_back(&c);
}

void World::JoinFrames(Component& c) {
  c.started_ = true;
  for (const Callback callback : {Callback::PhysicsStep, Callback::Update, Callback::LateUpdate}) {
    if (c.type_->Callbacks & 1u << static_cast<int>(callback)) Join(c, callback);
  }
}

void World::Leave(Component& c) {
  for (int i = 0; i < static_cast<int>(Callback::Listed); ++i) {
    std::uint32_t& place = c.place_[i];
    if (place == Component::Nowhere) continue;
    // Leaves a hole instead of erasing, because a phase may be walking this list and the places of
    // the others must stay valid.
    lists_[i].Items[place] = nullptr;
    ++lists_[i].Holes;
    place = Component::Nowhere;
  }
}

void World::CallList::Close(Callback callback) {
  if (!Holes) return;
  // Keeps the order of calls. A, hole, C becomes A, C, and the place of C changes from 2 to 1.
  // Must not run while the list is being walked.
  std::erase(Items, nullptr);
  Holes = 0;
  for (std::size_t i = 0; i < Items.size(); ++i) {
    Items[i]->place_[static_cast<int>(callback)] = static_cast<std::uint32_t>(i);
  }
}

template <auto Method>
void World::RunPhase(Callback callback) {
  CallList& list = ListOf(callback);
  const std::size_t end = list.Items.size();  // components that join meanwhile are first called the next time
  for (std::size_t i = 0; i < end; ++i) {
    // Read by index each time: a callback may empty later slots or make the vector grow.
    Component* const c = list.Items[i];
    if (!c) continue;
    const CostOf cost(c->type_->Name);
    Guard(*c, [c] { (c->*Method)(); });
  }
  // Closes only when more than a quarter are holes: with 100 slots, 26 holes do it and 25 do not.
  if (list.Holes * 4 > list.Items.size()) list.Close(callback);
}

void World::RunPhysicsSteps() { RunPhase<&Component::OnPhysicsStep>(Callback::PhysicsStep); }
void World::RunUpdates() { RunPhase<&Component::OnUpdate>(Callback::Update); }
void World::RunLateUpdates() { RunPhase<&Component::OnLateUpdate>(Callback::LateUpdate); }

void World::RunStarts() {
  CallList& list = ListOf(Callback::Start);
  // The size is read anew each time, so components that join during an OnStart are started in the
  // same pass.
  for (std::size_t i = 0; i < list.Items.size(); ++i) {
    Component* c = list.Items[i];
    if (!c) continue;
    Leave(*c);
    // Joins the frame lists before OnStart, so a component that disables itself there is taken out
    // of them again.
    JoinFrames(*c);
    const CostOf cost(c->type_->Name);
    scenes->WhileStarting(c->Owner().Scene(), [&] {
      try {
        c->OnStart();
      } catch (...) {
        LogCallbackError(*c);
        c->SetEnabled(false);  // its frames would use fields that a damaged file has left empty
      }
    });
  }
  // Each slot was emptied above, so this leaves the list empty.
  list.Close(Callback::Start);
}

// ---- pause, focus and quitting ----

template <class F>
void World::RaiseForAll(Callback callback, F call) {
  // Collected before the first call, since a callback may change scenes and objects. The
  // references show which components are gone by their turn.
  std::vector<Ref<Component>> all;
  for (Scene* scene : scenes->Loaded()) {
    for (Component* c : scene->top_->FindAllInChildren<Component>()) {
      if (c->live_ && c->type_->Callbacks & 1u << static_cast<int>(callback)) all.push_back(c);
    }
  }
  // The latest scene ends first: a run hands its results to objects of earlier scenes, which keep them.
  if (callback == Callback::ApplicationQuit) std::ranges::reverse(all);
  for (const Ref<Component>& c : all) {
    if (c) Guard(*c, [&] { call(*c); });
  }
}

void World::RaisePause(bool paused) {
  RaiseForAll(Callback::ApplicationPause, [=](Component& c) { c.OnApplicationPause(paused); });
}
void World::RaiseFocus(bool focused) {
  RaiseForAll(Callback::ApplicationFocus, [=](Component& c) { c.OnApplicationFocus(focused); });
}
void World::RaiseQuit() {
  RaiseForAll(Callback::ApplicationQuit, [](Component& c) { c.OnApplicationQuit(); });
}

// ---- destroying ----

void World::MarkDestroyed(Object& object) {
  object.life_.End();
  if (auto* component = dynamic_cast<Component*>(&object)) {
    // Stops further frame calls at once but leaves live_ as it is, so the later Sync still sees a
    // change and calls OnDisable.
    Leave(*component);
    workStack_.push_back(component);
  } else if (auto* o = dynamic_cast<SceneObject*>(&object)) {
    for (Component* c : o->components_) {
      // A component destroyed earlier has its own entry in destroyed_ and is not collected again.
      if (!c->Destroyed()) MarkDestroyed(*c);
    }
    o->EachChild([this](SceneObject& child) { MarkDestroyed(child); });
  }
}

// Marks the whole tree as destroyed before its routines end, whose scope guards may run any code.
void World::Destroy(Object& object) {
  if (object.Destroyed()) return;
  if (!AddressOf(object).empty()) throw InvalidOperation(object.Name() + " comes from a file and cannot be destroyed.");
  if (const auto* tree = dynamic_cast<SceneObject*>(&object); tree && !Destroying.Empty()) {
    try {
      Destroying(*tree);
    } catch (...) {
      LogException(std::current_exception(), "Before destroying " + tree->Name(), tree);
    }
    // A listener may have destroyed the object itself, which must not be listed twice.
    if (object.Destroyed()) return;
  }
  const std::size_t begin = workStack_.size();
  MarkDestroyed(object);
  // Only the top of the tree is listed; its destructor frees the rest.
  destroyed_.push_back(&object);
  const std::size_t end = workStack_.size();
  for (std::size_t i = begin; i < end; ++i) EndAll(workStack_[i]->runs_);
  for (std::size_t i = begin; i < end; ++i) EndAll(CoroutinesOf(*workStack_[i]));
  EndAll(CoroutinesOf(object));
  workStack_.resize(begin);
}

void Destroy(Object* object) {
  if (object) world->Destroy(*object);
}

// Holds a reference instead of a pointer: if the object is gone when the time is up, nothing
// happens.
static Task<> DestroyLater(Ref<Object> object, double seconds) {
  co_await Seconds(seconds);
  Destroy(object);
}
void Destroy(Object* object, double seconds) { DestroyLater(object, seconds); }

void DestroyNow(Object* object) {
  Destroy(object);
  // Frees everything else that is waiting, too. Inside a running RemoveDestroyed this returns at
  // once, and the outer loop frees the object.
  world->RemoveDestroyed();
}

// Unlike the searches of SceneObject it includes destroyed components and children, since here the
// whole tree is marked.
void World::Collect(const SceneObject& o, std::vector<Component*>& components) {
  components.insert(components.end(), o.components_.begin(), o.components_.end());
  for (SceneObject* child = o.first_; child; child = child->next_) Collect(*child, components);
}

void World::CallDisableAndDestroy(Object& object) {
  const std::size_t begin = workStack_.size();
  if (auto* alone = dynamic_cast<Component*>(&object)) {
    workStack_.push_back(alone);
  } else if (auto* o = dynamic_cast<SceneObject*>(&object)) {
    Collect(*o, workStack_);
  }
  const std::size_t end = workStack_.size();
  // A destroyed component can no longer be live, so Sync calls OnDisable for those that were. All
  // of them get it before the first OnDestroy.
  for (std::size_t k = begin; k < end; ++k) Sync(*workStack_[k]);
  for (std::size_t k = begin; k < end; ++k) {
    // Only components that had OnCreate get OnDestroy. Clearing the flag keeps it to one call when
    // a child was destroyed before its parent and both entries reach it.
    if (std::exchange(workStack_[k]->created_, false)) Call<&Component::OnDestroy>(*workStack_[k], Callback::Destroy);
  }
  for (std::size_t k = begin; k < end; ++k) EndAll(CoroutinesOf(*workStack_[k]));  // begun in OnDisable or OnDestroy
  workStack_.resize(begin);
}

// Calls OnDisable and OnDestroy of all destroyed objects before it frees any: they may still look at each other.
void World::RemoveDestroyed() {
  if (removing_) return;
  removing_ = true;
  // The inner loop moves begin on. If an OnDestroy adds a third object to two, it is still called
  // and freed in this round; one added by a destructor gets the next round.
  for (std::size_t begin = 0; begin < destroyed_.size();) {
    for (std::size_t i = begin; i < destroyed_.size(); ++i)
      CallDisableAndDestroy(*destroyed_[i]);  // may destroy more objects
    // Destructors may destroy further objects, which the outer loop takes next.
    for (const std::size_t end = destroyed_.size(); begin < end; ++begin) {
      Object* const object = destroyed_[begin];
      // Taken out of its owner first, or the destructor of the owner would delete it a second
      // time.
      if (auto* alone = dynamic_cast<Component*>(object)) std::erase(alone->owner_->components_, alone);
      delete object;
    }
  }
  destroyed_.clear();
  removing_ = false;
}

}  // namespace engine
