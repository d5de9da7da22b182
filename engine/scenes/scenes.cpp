/*
 * Loads and unloads scenes and searches their objects. Loads are queued by Ask until OpenRequested
 * carries them out and answers each one through its Request, while OpenNow and Unload act at once.
 * Each scene has a hidden top object whose active state switches the whole scene: Open fills it
 * while it is off, and turning it on starts the callbacks. The scene made first holds what must
 * outlive a load, and neither Open nor Unload removes it.
 */
#include "engine/scenes/scenes.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/loop/cost_of.h"
#include "engine/loop/time.h"

namespace engine {

Scene::Scene(std::string name) : name_(std::move(name)), top_(new SceneObject(name_)) {
  top_->scene_ = this;
  top_->Refresh();
}

Scene::~Scene() { delete top_; }

void Scene::Close() {
  Retire(*top_);  // objects that the last callbacks create here are destroyed at once
  top_->DestroyChildren();
}

std::vector<SceneObject*> Scene::Roots() const {
  std::vector<SceneObject*> roots;
  top_->EachChild([&](SceneObject& o) { roots.push_back(&o); });
  return roots;
}

Scenes::Scenes() {
  kept_ = &Add("Kept");
  active_ = &Add("Empty");
}

const std::string& Scenes::Name() const {
  static const std::string name = "Scenes";
  return name;
}

Scene& Scenes::Add(std::string name) { return *scenes_.emplace_back(MakeOwned<Scene>(std::move(name))); }

void Scenes::Remove(Scene& scene) {
  const auto place = std::find_if(scenes_.begin(), scenes_.end(), [&](const auto& s) { return s.get() == &scene; });
  // Released before the erase, which would otherwise destroy the scene while its objects still
  // need it.
  Scene* gone = place->release();
  scenes_.erase(place);
  // The kept scene is still in the list, so a size of 1 means that no other is left: with Kept and
  // Level loaded, removing Level adds a new Empty.
  if (active_ == gone) SetActive(scenes_.size() > 1 ? *scenes_.back() : Add("Empty"));
  gone->Close();
  Destroy(gone);  // after its objects, which may call Scene() until then
}

void Scenes::UnloadAll() {
  for (const auto& scene : scenes_) scene->Close();
}

// ---- loading ----

// "ExplorationMode" lies in assets/scenes/exploration_mode.json.
static std::string FileOf(std::string_view name) {
  std::string file = "scenes/";
  for (std::size_t i = 0; i < name.size(); ++i) {
    const bool upper = name[i] >= 'A' && name[i] <= 'Z';
    // Only a capital after a small letter gets an underscore: "UIMenu" gives "uimenu", and
    // "Level2Boss" gives "level2boss".
    if (upper && i > 0 && name[i - 1] >= 'a' && name[i - 1] <= 'z') file += '_';
    file += static_cast<char>(upper ? name[i] - 'A' + 'a' : name[i]);
  }
  return file;
}

bool Scenes::Exists(std::string_view name) const { return assets->Exists(FileOf(name)); }

Task<> Scenes::Ask(std::string name, Way how) {
  Request request{std::move(name), how, Time::Frame(), {}};
  // Taken before the move below, which leaves the request's Answer without its outcome.
  const Task<> answer = request.Answer.Get();
  requests_.push_back(std::move(request));
  return answer;
}
Task<> Scenes::Load(std::string name) { return Ask(std::move(name), Way::Alone); }
Task<> Scenes::LoadAdditively(std::string name) { return Ask(std::move(name), Way::Beside); }
Task<> Scenes::LoadAndActivate(std::string name) { return Ask(std::move(name), Way::Active); }

Task<> Scenes::Unload(std::string name) {
  Scene* scene = Find(name);
  // Thrown inside a coroutine, so it reaches the caller as the failure of the task.
  if (!scene || scene == kept_) throw NotFound("Scene \"" + name + "\" is not loaded.");
  Remove(*scene);
  co_await NextFrame();
}

void Scenes::OpenRequested() {
  const CostOf cost("new scenes");
  // The queue is emptied first, so a load that a callback asks for here waits for the next call.
  for (const Request& request : std::exchange(requests_, {})) {
    try {
      Open(request.Name, request.How);
      request.Answer.Set();
    } catch (...) {
      request.Answer.Fail(std::current_exception());
    }
  }
}

Scene& Scenes::Open(const std::string& name, Way how) {
  const auto* file = assets->Find<SceneObject>(FileOf(name));
  // Nothing has changed yet, so a missing file leaves the loaded scenes as they were.
  if (!file) throw NotFound("There is no scene \"" + name + "\".");
  std::vector<Scene*> before;
  for (const auto& scene : scenes_) {
    if (scene.get() != kept_) before.push_back(scene.get());
  }
  Scene& scene = Add(name);
  scene.top_->SetActive(false);
  Copier copier;
  SceneObject& copy = copier.Tree(*file, nullptr);
  copier.Fields();
  while (SceneObject* root = copy.Child(0)) root->BuildUnder(*scene.top_);
  delete &copy;
  // Comes before the removals, so that Remove need not choose another active scene. The
  // placeholder gives way even to a scene loaded beside it.
  if (how != Way::Beside || active_->Name() == "Empty") SetActive(scene);
  if (how == Way::Alone) {
    for (Scene* old : before) Remove(*old);
  }
  // Runs every OnCreate, then every OnEnable, of the whole scene.
  WhileStarting(&scene, [&] { scene.top_->SetActive(true); });
  return scene;
}

// ---- the active scene, and searches ----

void Scenes::SetActive(Scene& scene) {
  Scene* const before = std::exchange(active_, &scene);
  if (before == active_) return;
  try {
    ActiveChanged(before, active_);
  } catch (...) {
    // A listener that throws does not stop the load or removal that led here.
    LogException(std::current_exception(), scene.Name(), &scene);
  }
}

bool Scenes::SetActive(std::string_view name) {
  Scene* scene = Find(name);
  if (scene) SetActive(*scene);
  return scene != nullptr;
}

// Names may occur twice, as Add does not check them; the scene loaded first wins.
Scene* Scenes::Find(std::string_view name) const {
  for (const auto& scene : scenes_) {
    if (scene->Name() == name) return scene.get();
  }
  return nullptr;
}

std::vector<Scene*> Scenes::Loaded() const {
  std::vector<Scene*> all;
  for (const auto& scene : scenes_) all.push_back(scene.get());
  return all;
}

void Scenes::KeepAcrossScenes(SceneObject& object) { object.SetParent(kept_->top_); }

// Searches depth first, a child before its own children. An inactive child hides everything below
// it. EachChild runs on after a match, so the remaining children return at once.
template <class F>
static SceneObject* FirstBelow(const SceneObject& object, F fits) {
  SceneObject* found = nullptr;
  object.EachChild([&](SceneObject& child) {
    if (found || !child.ActiveInScene()) return;
    found = fits(child) ? &child : FirstBelow(child, fits);
  });
  return found;
}

SceneObject* Scenes::FindByName(std::string_view name) const {
  for (const auto& scene : scenes_) {
    if (SceneObject* found = FirstBelow(*scene->top_, [&](SceneObject& o) { return o.Name() == name; })) return found;
  }
  return nullptr;
}

SceneObject* Scenes::FindByTag(std::string_view tag) const {
  for (const auto& scene : scenes_) {
    if (SceneObject* found = FirstBelow(*scene->top_, [&](SceneObject& o) { return o.Tag() == tag; })) return found;
  }
  return nullptr;
}

std::vector<SceneObject*> Scenes::FindAllByTag(std::string_view tag) const {
  std::vector<SceneObject*> all;
  for (const auto& scene : scenes_) {
    FirstBelow(*scene->top_, [&](SceneObject& o) {
      if (o.Tag() == tag) all.push_back(&o);
      // Never a match, so the search visits every active object.
      return false;
    });
  }
  return all;
}

}  // namespace engine
