#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/scene_object.h"

namespace engine {

// All scene objects that live, and the call lists of their components.
class World {
 public:
  ~World();

  SceneObject& Create(std::string name, SceneObject* parent = nullptr);  // without a parent, in the active scene

  void Destroy(Object& object);
  // Called before anything in the tree is destroyed: a listener can still take objects out of it.
  Event<const SceneObject&> Destroying;

  // The moments of a frame.
  void RunStarts();  // repeats until every component has started
  void RunPhysicsSteps();
  void RunUpdates();
  void RunLateUpdates();
  void RemoveDestroyed();

  void RaisePause(bool paused);
  void RaiseFocus(bool focused);
  void RaiseQuit();

  // Gives each watched object that was moved since the last call. Physics updates its colliders by it before a query.
  template <class F>
  void TakeMoved(F call) {
    while (!moved_.empty()) {
      movedNow_.swap(moved_);
      for (const Ref<SceneObject>& o : movedNow_) {
        if (!o) continue;
        o->queued_ = false;
        o->ToWorld();  // clears the stale flag, or the next move would go unseen
        call(*o);
      }
      movedNow_.clear();
    }
  }

  // Does nothing unless the component's class overrides the callback.
  void CallTrigger(Component& component, Callback callback, Collider& other);

 private:
  friend class Component;
  friend class SceneObject;
  friend class Scene;

  struct CallList {
    std::vector<Component*> Items;
    std::size_t Holes = 0;
    void Close(Callback callback);
  };
  CallList& ListOf(Callback callback) { return lists_[static_cast<int>(callback)]; }

  template <class F>
  void Guard(Component& component, F call);
  template <auto Method>
  void Call(Component& component, Callback callback);
  template <auto Method>
  void RunPhase(Callback callback);
  template <class F>
  void RaiseForAll(Callback callback, F call);
  void Join(Component& c, Callback callback);
  void JoinFrames(Component& c);
  void Leave(Component& c);
  // Adds the component to the call lists or removes it, as its flags say, and calls OnEnable or OnDisable.
  void Sync(Component& c);
  void MarkDestroyed(Object& object);
  void CallDisableAndDestroy(Object& object);
  static void Collect(const SceneObject& object, std::vector<Component*>& components);

  CallList lists_[static_cast<int>(Callback::Listed)];
  // Components that the calls in progress still have to enable, end or destroy. Calls nest: each appends its own
  // components, and removes them when it ends.
  std::vector<Component*> workStack_;
  std::vector<Object*> destroyed_;
  std::vector<Ref<SceneObject>> moved_, movedNow_;
  bool removing_ = false;
};
inline constinit World* world = nullptr;

}  // namespace engine
