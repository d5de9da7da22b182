#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "engine/animation/animation_clip.h"
#include "engine/objects/scene_object.h"

namespace engine {

class CanvasGroup;
class Graphic;
class RectTransform;

// Finds an object below another by name, nearest to the root first, or by a path with slashes. Empty: the root itself.
SceneObject* FindJoint(SceneObject& root, std::string_view name);

// The joints that clips move, and the pose each one had before. Mix as many clips as wanted, then show the result.
class JointPose {
 public:
  explicit JointPose(SceneObject& root) : root_(&root) {}

  // For each line of the clip, the index of the joint that it moves; -1: none. Call it once for a clip, not in each
  // frame.
  std::vector<int> Bind(const AnimationClip& clip);

  void Reset();  // back to the rest pose
  // Mixes a clip into the current layer. The weights are shares of that layer.
  void Mix(const AnimationClip& clip, std::span<const int> joints, float share, float weight);
  void EndLayer(float weight);  // blends the layer over those before it
  void Show();

 private:
  struct Local {
    Vec3 Move{0}, Scale{1};
    Quat Turn{1, 0, 0, 0};
    float Alpha = 1;
  };
  struct Weights {
    float Move = 0, Turn = 0, Scale = 0, Alpha = 0;
  };
  struct Joint {
    Ref<SceneObject> Object;
    Vec3 RestPosition, RestScale;
    Quat RestRotation;
    Ref<RectTransform> Rectangle;  // on a canvas; its movement is relative to where the layout places it
    Vec2 RestAnchored{0};
    Ref<CanvasGroup> Group;  // null unless a clip changes the joint's alpha
    Ref<Graphic> Picture;
    float RestAlpha = 1;
    Weights Moved;  // above 0 for the parts of the pose that clips change; other code may change the rest
    Local Pose, Layer;
    Weights LayerWeights;
  };

  Ref<SceneObject> root_;
  std::vector<Joint> joints_;
};

}  // namespace engine
