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

  // Which joint each line of the clip moves; ask once, not in each frame.
  std::vector<int> Bind(const AnimationClip& clip);

  void Reset();  // back to the pose from before
  // Clips that share one layer; their weights are shares of what the layer shows.
  void Mix(const AnimationClip& clip, std::span<const int> joints, float share, float weight);
  void EndLayer(float weight);  // lays them over what the layers before have made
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
    Ref<RectTransform> Rectangle;  // on a canvas: moves from its anchors, wherever the layout puts them
    Vec2 RestAnchored{0};
    Ref<CanvasGroup> Group;  // only of joints whose alpha some clip moves
    Ref<Graphic> Picture;
    float RestAlpha = 1;
    Weights Moved;  // which of these any clip moves: the rest belongs to others
    Local Pose, Layer;
    Weights LayerWeights;
  };

  Ref<SceneObject> root_;
  std::vector<Joint> joints_;
};

}  // namespace engine
