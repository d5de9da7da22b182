/*
 * Puts the weighted mix of several clips onto scene objects. Bind finds the object for each line
 * of a clip and records its rest pose, so it belongs before the clips move anything. A frame then
 * takes Reset, Mix for the clips of a layer, EndLayer after each layer from the lowest up, and
 * Show, which alone writes to the objects. Poses are held relative to the rest: movement 0, scale
 * 1, no turn and alpha 1 change nothing.
 */
#include "engine/animation/joint_pose.h"

#include <algorithm>

#include "engine/ui/canvas_group.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"

namespace engine {

// Compares all direct children before going into any of them, then searches their subtrees in
// order. The checks of found keep the first match while EachChild goes on.
static SceneObject* FindBelow(const SceneObject& parent, std::string_view name) {
  SceneObject* found = nullptr;
  parent.EachChild([&](SceneObject& child) {
    if (!found && child.Name() == name) found = &child;
  });
  if (found) return found;
  parent.EachChild([&](SceneObject& child) {
    if (!found) found = FindBelow(child, name);
  });
  return found;
}

SceneObject* FindJoint(SceneObject& root, std::string_view name) {
  if (name.empty()) return &root;
  return name.find('/') == name.npos ? FindBelow(root, name) : root.Child(name);
}

std::vector<int> JointPose::Bind(const AnimationClip& clip) {
  std::vector<int> places;
  for (const AnimationClip::Joint& line : clip.Joints) {
    SceneObject* object = root_ ? FindJoint(*root_, line.Name) : nullptr;
    if (!object) {  // figures that share a set of clips may lack some joints
      places.push_back(-1);
      continue;
    }
    auto joint = std::find_if(joints_.begin(), joints_.end(), [=](const Joint& j) { return j.Object == object; });
    if (joint == joints_.end()) {
      joint = joints_.insert(joints_.end(), {.Object = object,
                                             .RestPosition = object->LocalPosition(),
                                             .RestScale = object->LocalScale(),
                                             .RestRotation = object->LocalRotation()});
    }
    // The rest is recorded only for the first clip that moves the joint; by the time of a later
    // one, an animation may have shifted the rectangle.
    if (!line.Move.Empty() && !joint->Moved.Move) {
      joint->Moved.Move = 1;
      joint->Rectangle = object->Find<RectTransform>();
      if (joint->Rectangle) joint->RestAnchored = joint->Rectangle->AnchoredPosition();
    }
    joint->Moved.Turn += !line.Turn.Empty();
    joint->Moved.Scale += !line.Scale.Empty();
    if (!line.Alpha.Empty() && !joint->Moved.Alpha) {
      joint->Moved.Alpha = 1;
      joint->Group = object->Find<CanvasGroup>();
      if (!joint->Group) joint->Picture = object->Find<Graphic>();
      joint->RestAlpha = joint->Group ? joint->Group->Alpha() : joint->Picture ? joint->Picture->Alpha() : 1;
    }
    // An index and not a pointer, since joints_ may relocate its items as it grows. Nothing is
    // removed from it, so the indices stay valid.
    places.push_back(static_cast<int>(joint - joints_.begin()));
  }
  return places;
}

void JointPose::Reset() {
  for (Joint& joint : joints_) joint.Pose = {};
}

void JointPose::Mix(const AnimationClip& clip, std::span<const int> joints, float share, float weight) {
  // A first weight of 0 would divide 0 by 0 below.
  if (weight <= 0) return;
  for (std::size_t i = 0; i < joints.size(); ++i) {
    if (joints[i] < 0) continue;
    const AnimationClip::Joint& line = clip.Joints[i];
    Joint& joint = joints_[joints[i]];
    Local& layer = joint.Layer;
    Weights& sum = joint.LayerWeights;
    // Each clip moves the mean by its share of the weight so far, so that the order doesn't matter.
    if (!line.Move.Empty()) {
      sum.Move += weight;
      // The value 4 with weight 0.25 and then 8 with 0.75 give 4, then 4 + 4 * 0.75 = 7. The first
      // clip has the factor 1 and so replaces what the previous layer left in Layer.
      layer.Move += (line.Move.At(share) - layer.Move) * (weight / sum.Move);
    }
    if (!line.Turn.Empty()) {
      sum.Turn += weight;
      layer.Turn = Lerp(layer.Turn, Euler(line.Turn.At(share)), weight / sum.Turn);
    }
    if (!line.Scale.Empty()) {
      sum.Scale += weight;
      layer.Scale += (line.Scale.At(share) - layer.Scale) * (weight / sum.Scale);
    }
    if (!line.Alpha.Empty()) {
      sum.Alpha += weight;
      layer.Alpha += (line.Alpha.At(share) - layer.Alpha) * (weight / sum.Alpha);
    }
  }
}

void JointPose::EndLayer(float weight) {
  for (Joint& joint : joints_) {
    Weights& sum = joint.LayerWeights;
    // Where the clips that move this part don't fill the layer, those below show through: a sum of
    // 0.6 in a layer of weight 0.5 blends by 0.3.
    if (sum.Move > 0) joint.Pose.Move = Lerp(joint.Pose.Move, joint.Layer.Move, sum.Move * weight);
    if (sum.Turn > 0) joint.Pose.Turn = Lerp(joint.Pose.Turn, joint.Layer.Turn, sum.Turn * weight);
    if (sum.Scale > 0) joint.Pose.Scale = Lerp(joint.Pose.Scale, joint.Layer.Scale, sum.Scale * weight);
    if (sum.Alpha > 0) joint.Pose.Alpha = Lerp(joint.Pose.Alpha, joint.Layer.Alpha, sum.Alpha * weight);
    sum = {};
  }
}

void JointPose::Show() {
  for (Joint& joint : joints_) {
    SceneObject* object = joint.Object.Get();
    if (!object) continue;
    if (joint.Rectangle) joint.Rectangle->SetAnchoredPosition(joint.RestAnchored + Vec2(joint.Pose.Move));
    // SetLocalPose takes position and rotation together, so a part that no clip changes is given
    // the object's present value. A rectangle has already received its movement above.
    const bool moves = joint.Moved.Move > 0 && !joint.Rectangle, turns = joint.Moved.Turn > 0;
    if (moves || turns) {
      object->SetLocalPose(moves ? joint.RestPosition + joint.Pose.Move : object->LocalPosition(),
                           turns ? joint.RestRotation * joint.Pose.Turn : object->LocalRotation());
    }
    if (joint.Moved.Scale > 0) object->SetLocalScale(joint.RestScale * joint.Pose.Scale);
    if (joint.Moved.Alpha > 0) {
      const float alpha = joint.RestAlpha * joint.Pose.Alpha;
      if (joint.Group) joint.Group->SetAlpha(alpha);
      if (joint.Picture) joint.Picture->SetAlpha(alpha);
    }
  }
}

}  // namespace engine
