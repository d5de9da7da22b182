/*
 * Keeps the tree of objects, their places and their active state. Siblings form a linked list
 * below their parent, and the top of a scene is a hidden root that Parent reports as null. A
 * change of place only marks cached matrices as stale, and ToWorld computes them on demand. A new
 * parent or active flag ends in Refresh, which compares the wanted state with active_ and runs
 * callbacks over the work stack of the world.
 */
#include "engine/objects/scene_object.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/objects/world.h"
#include "engine/scenes/scenes.h"

namespace engine {

void SceneObject::Describe(TypeBuilder<SceneObject>& type) { type.Operation("SetActive", &SceneObject::SetActive); }

// Each child detaches itself in its own destructor, which moves first_ on and ends the loop.
SceneObject::~SceneObject() {
  while (first_) delete first_;
  for (Component* c : components_) delete c;
  Detach();
}

// ---- the tree ----

void SceneObject::Detach() {
  if (!parent_) return;
  (before_ ? before_->next_ : parent_->first_) = next_;
  (next_ ? next_->before_ : parent_->last_) = before_;
  // The links to its own children stay, so the whole subtree moves along.
  parent_ = before_ = next_ = nullptr;
}

// Appends as the last child, also when the parent stays the same. It does not look for cycles,
// mark matrices or switch anything: SetParent does that around it.
void SceneObject::Attach(SceneObject& parent) {
  Detach();
  parent_ = &parent;
  before_ = parent.last_;
  (before_ ? before_->next_ : parent.first_) = this;
  parent.last_ = this;
}

engine::Scene* SceneObject::Scene() const {
  const SceneObject* top = this;
  while (top->parent_) top = top->parent_;
  return top->scene_;
}

SceneObject* SceneObject::Parent() const { return parent_ && !parent_->scene_ ? parent_ : nullptr; }

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
  if (!parent) {
    engine::Scene* scene = Scene();
    parent = (scene ? scene : &scenes->SceneForNewObjects())->top_;
  }
  // The same parent again changes nothing, not even the order among siblings.
  if (Destroyed() || parent == parent_) return;
  for (SceneObject* o = parent; o; o = o->parent_) {
    if (o == this) throw InvalidOperation(name_ + " cannot hang below itself.");
  }
  if (parent->Destroyed()) return Destroy(this);  // a child of a destroyed object is destroyed, too
  if (keep == Keep::WorldPose) {
    // Read before Attach, while the old parents still count. Position also refreshes the cached
    // matrix, so the Moved inside SetPose does not stop early.
    const Vec3 position = Position(), scale = Scale();
    const Quat rotation = Rotation();
    Attach(*parent);
    SetPose(position, rotation);
    const Vec3 around = parent->Scale();
    // SetPose has marked the matrix as stale already, so the scale is written directly. World
    // scale 6 below a parent of scale 2 gives 3; below a scale of 0 the world value is kept to
    // avoid the division.
    for (int i = 0; i < 3; ++i) scale_[i] = around[i] == 0 ? scale[i] : scale[i] / around[i];
  } else {
    Attach(*parent);
    // The local values are the same, but the matrix of the parent is another one.
    Moved();
  }
  Refresh();
}

int SceneObject::ChildCount() const {
  int count = 0;
  for (SceneObject* c = first_; c; c = c->next_) count += !c->Destroyed();
  return count;
}

SceneObject* SceneObject::Child(int index) const {
  for (SceneObject* c = first_; c; c = c->next_) {
    // The index counts down on live children only, so a negative one never reaches 0 and gives
    // null.
    if (!c->Destroyed() && index-- == 0) return c;
  }
  return nullptr;
}

SceneObject* SceneObject::Child(std::string_view path) const {
  const std::string_view first = path.substr(0, path.find('/'));
  for (SceneObject* c = first_; c; c = c->next_) {
    if (c->name_ != first || c->Destroyed()) continue;
    // For "Body/Hips" the first name has 4 letters and the search goes on below that child with
    // "Hips". Only the first live child of a name is followed, even if a later one of the same
    // name would fit.
    return first.size() == path.size() ? c : c->Child(path.substr(first.size() + 1));
  }
  return nullptr;
}

int SceneObject::SiblingIndex() const {
  int index = 0;
  for (SceneObject* c = before_; c; c = c->before_) index += !c->Destroyed();
  return index;
}

void SceneObject::SetSiblingIndex(int index) {
  if (!parent_ || Destroyed()) return;
  SceneObject& parent = *parent_;
  // Taken out first, so the index counts the other children. Moving A of A, B, C to 1 leaves B, C,
  // finds C and gives B, A, C.
  Detach();
  SceneObject* next = parent.Child(std::max(index, 0));
  if (!next) return Attach(parent);
  parent_ = &parent;
  before_ = next->before_;
  next_ = next;
  (before_ ? before_->next_ : parent.first_) = this;
  next->before_ = this;
}

void SceneObject::DestroyChildren() {
  for (SceneObject *c = last_, *before; c; c = before) {
    // Read before Destroy, which may run code that moves the child.
    before = c->before_;
    Destroy(c);
  }
}

std::string SceneObject::Path() const {
  const SceneObject* parent = Parent();
  return parent ? parent->Path() + "/" + name_ : name_;
}

void SceneObject::SetLayer(int layer) {
  if (layer < 0 || layer > 31) throw OutOfRange("There are 32 layers, 0 to 31.", "layer");
  layer_ = layer;
  // The layer is not part of the matrix, so it queues the object without marking it stale. queued_
  // keeps it from being listed twice.
  if (watched_ && !queued_) Queue();
}

// ---- its place ----

void SceneObject::SetLocalPosition(Vec3 position) {
  position_ = position;
  Moved();
}
void SceneObject::SetLocalRotation(Quat rotation) {
  rotation_ = rotation;
  Moved();
}
void SceneObject::SetLocalScale(Vec3 scale) {
  scale_ = scale;
  Moved();
}
void SceneObject::SetLocalPose(Vec3 position, Quat rotation) {
  position_ = position;
  rotation_ = rotation;
  Moved();
}

void SceneObject::SetPosition(Vec3 position) { SetLocalPosition(parent_ ? parent_->LocalPoint(position) : position); }
// Takes the turn of the parent out: 120 degrees below a parent turned by 90 about the same axis
// leaves 30. Normalizing keeps rounding errors from adding up.
void SceneObject::SetRotation(Quat rotation) {
  SetLocalRotation(parent_ ? glm::normalize(glm::inverse(parent_->Rotation()) * rotation) : rotation);
}
void SceneObject::SetPose(Vec3 position, Quat rotation) {
  SetPosition(position);
  SetRotation(rotation);
}

Vec3 SceneObject::Scale() const {
  Vec3 scale = scale_;
  for (const SceneObject* o = parent_; o; o = o->parent_) scale *= o->scale_;
  return scale;
}

Vec3 SceneObject::LocalPoint(Vec3 world) const { return TransformPoint(glm::inverse(ToWorld()), world); }

const Mat4& SceneObject::ToWorld() const {
  if (!stale_) return toWorld_;
  const Mat4 local = Pose(position_, rotation_, scale_);
  // The recursion brings all parents up to date first, so a fresh matrix never hangs below a stale
  // one.
  toWorld_ = parent_ ? parent_->ToWorld() * local : local;
  stale_ = false;
  return toWorld_;
}

void SceneObject::Moved() {
  // Everything below a stale object is stale, too, so repeated moves cost one walk until ToWorld
  // is read again.
  if (stale_) return;
  stale_ = true;
  if (watched_ && !queued_) Queue();
  for (SceneObject* c = first_; c; c = c->next_) c->Moved();
}

void SceneObject::WatchMoves() {
  watched_ = true;
  // Queued at once, so the first list holds the object even if it never moves.
  if (!queued_) Queue();
}

void SceneObject::Queue() {
  queued_ = true;
  world->moved_.push_back(this);
}

// ---- components and switching ----

Component& SceneObject::Add(const TypeInfo& type) {
  Component& component = Attach(type);
  Begin(component);
  return component;
}

// Runs no callback, which lets Add fill the fields before Begin calls OnCreate.
Component& SceneObject::Attach(const TypeInfo& type) {
  if (!type.Create) throw InvalidOperation(type.Name + " cannot be made: it is abstract.");
  auto* component = static_cast<Component*>(type.Create());
  component->owner_ = this;
  component->type_ = &type;
  components_.push_back(component);
  if (Destroyed()) Retire(*component);  // the object is destroyed already, and its new component with it
  return *component;
}

void SceneObject::Begin(Component& c) {
  // In an inactive object OnCreate waits until Refresh first switches the object on.
  if (!active_ || Destroyed() || c.created_) return;
  c.created_ = true;
  world->Call<&Component::OnCreate>(c, Callback::Create);
  world->Sync(c);
}

void SceneObject::SetActive(bool on) {
  activeItself_ = on;
  Refresh();
}

void SceneObject::Spread(bool on, std::vector<Component*>& switched) {
  active_ = on;
  switched.insert(switched.end(), components_.begin(), components_.end());
  for (SceneObject* c = first_; c; c = c->next_) {
    // A child that is switched off itself stays inactive with all below it, whatever its parents
    // do.
    if (c->activeItself_ && c->active_ != on) c->Spread(on, switched);
  }
}

// Sets all flags first, then calls every OnCreate, then every OnEnable: a callback may itself switch, add or destroy
// objects.
void SceneObject::Refresh() {
  // Only the hidden root of a scene can be active without a parent, so the parts of a template
  // never are.
  const bool on = activeItself_ && (scene_ || (parent_ && parent_->active_));
  if (on == active_ || Destroyed()) return;
  std::vector<Component*>& switched = world->workStack_;
  const std::size_t begin = switched.size();
  Spread(on, switched);
  // Callbacks may use the same stack above this end and cut it back afterwards. The loops go by
  // index because the vector may move meanwhile.
  const std::size_t end = switched.size();
  for (std::size_t i = begin; i < end; ++i) {
    Component& c = *switched[i];
    if (!on) {
      EndAll(c.runs_);
    } else if (!c.created_ && c.owner_->active_ && !c.Destroyed()) {
      // An earlier OnCreate may have switched the object off or destroyed the component, hence the
      // new test. The flag is set first, so a nested switch does not call OnCreate again.
      c.created_ = true;
      world->Call<&Component::OnCreate>(c, Callback::Create);
    }
  }
  // Sync looks at the state as it is now, so changes made by the callbacks above are respected.
  for (std::size_t i = begin; i < end; ++i) world->Sync(*switched[i]);
  switched.resize(begin);
}

}  // namespace engine
