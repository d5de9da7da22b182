#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/world.h"
#include "engine/routines/task.h"

namespace engine {

// A loaded scene: a name and the objects at its top.
class Scene final : public Object {
 public:
  explicit Scene(std::string name);
  ~Scene() override;
  const std::string& Name() const override { return name_; }
  std::vector<SceneObject*> Roots() const;  // the scene's top objects, in their order

 private:
  friend class Scenes;
  friend class SceneObject;
  friend class World;
  void Close();  // destroys all objects of the scene
  std::string name_;
  SceneObject* top_;  // hidden parent of the scene's root objects
};

// Several scenes may be loaded at once. One of them is active: new objects without a parent go there. Objects that a
// scene creates while it starts (in OnCreate, OnEnable and OnStart) belong to that scene.
class Scenes final : public Object {
 public:
  Scenes();
  const std::string& Name() const override;

  // A scene lies in assets/scenes. The task ends when the scene's objects are active, or fails with the reason.
  Task<> Load(std::string name);  // unloads all others, except for objects of KeepAcrossScenes
  Task<> LoadAdditively(std::string name);
  Task<> LoadAndActivate(std::string name);  // beside the others, and active before its first callback
  Task<> Unload(std::string name);
  bool Exists(std::string_view name) const;  // whether there is a file for it

  Scene& Active() const { return *active_; }
  Scene& SceneForNewObjects() const { return starting_ ? *starting_ : *active_; }
  template <class F>
  void WhileStarting(Scene* scene, F call) {  // objects that `call` creates belong to `scene`
    Scene* const before = std::exchange(starting_, scene);
    call();
    starting_ = before;
  }
  bool SetActive(std::string_view name);  // false when it is not loaded
  Scene* Find(std::string_view name) const;
  bool IsLoaded(std::string_view name) const { return Find(name) != nullptr; }
  std::vector<Scene*> Loaded() const;  // all loaded scenes, the first loaded first

  void KeepAcrossScenes(SceneObject& object);  // moves it, with its children, to a scene that is never unloaded

  Event<Scene*, Scene*> ActiveChanged;  // the former active scene, and the new one

  // The first component of a class or interface in all loaded scenes. Null when there is none.
  template <class T>
  T* FindAny(Which which = Which::Active) const {
    for (const auto& scene : scenes_) {
      if (T* found = scene->top_->FindInChildren<T>(which)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> FindAll(Which which = Which::Active) const {
    std::vector<T*> all;
    for (const auto& scene : scenes_) scene->top_->FindAllInChildren(all, which);
    return all;
  }
  SceneObject* FindByName(std::string_view name) const;  // finds only active objects
  SceneObject* FindByTag(std::string_view tag) const;
  std::vector<SceneObject*> FindAllByTag(std::string_view tag) const;

  void OpenRequested();  // called once a frame
  Scene& OpenNow(const std::string& name) { return Open(name, Way::Alone); }  // the first scene of a start
  void UnloadAll();  // called at the end of the game

 private:
  enum class Way { Alone, Active, Beside };
  struct Request {
    std::string Name;
    Way How;
    std::uint64_t Frame;
    TaskSource<> Answer;
  };
  Scene& Add(std::string name);
  Scene& Open(const std::string& name, Way how);
  void SetActive(Scene& scene);
  void Remove(Scene& scene);
  Task<> Ask(std::string name, Way how);

  std::vector<Owned<Scene>> scenes_;
  Scene* active_ = nullptr;
  Scene* kept_ = nullptr;
  Scene* starting_ = nullptr;  // the scene whose first callbacks run; null: none
  std::vector<Request> requests_;
};
inline constinit Scenes* scenes = nullptr;

}  // namespace engine
