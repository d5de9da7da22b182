#pragma once
#include "game/names.h"
#include "game/track/building/voxel_builder.h"

namespace Vantor::Tools {

// One cell of ground between neighbours that keys switch on and off: ./play --show tools/voxel_tile. The digits are the
// nine cells seen from above, as on a number pad: 8 lies beyond, 4 to the left. Shift means the layer above, Ctrl the
// one below. N shows the neighbours, G goes through the categories of the tile, Backspace removes the neighbours.
class VoxelTilePreviewer final : public Component {
 public:
  static void Describe(TypeBuilder<VoxelTilePreviewer>& type);

  void Clear();
  void ToggleCell(Coordinates cell);  // 0 to 2 along each axis; the centre cell always stands
  void RefreshVoxelTileInstance();

  void OnStart() override;
  void OnUpdate() override;

 private:
  void DrawNeighbours() const;

  Ref<VoxelTile> VoxelTile_;  // tile to show; null: coloured boxes

  VoxelBlueprints grid_{{3, 3, 3}};
  bool showsNeighbours_ = false;
  Ref<SceneObject> shown_;
};

}  // namespace Vantor::Tools
