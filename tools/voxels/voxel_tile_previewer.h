#pragma once
#include "game/names.h"
#include "game/track/building/voxel_builder.h"

namespace Vantor::Tools {

// A cell of ground made of pieces, as it looks between its neighbours: ./play --show tools/voxel_tile. The digits are
// the nine cells seen from above, as on a number pad: 8 lies beyond, 4 to the left. Shift is the layer above, Ctrl the
// one below. N shows the neighbours, too, G makes gutters of them, Backspace begins anew.
class VoxelTilePreviewer final : public Component {
 public:
  static void Describe(TypeBuilder<VoxelTilePreviewer>& type);

  void Clear();
  void ToggleCell(Coordinates cell);  // 0 to 2 along each axis; the one in the middle always stands
  void RefreshVoxelTileInstance();

  void OnStart() override;
  void OnUpdate() override;

 private:
  void DrawNeighbours() const;

  Ref<VoxelTile> VoxelTile_;  // the tile that is looked at; null: one of coloured boxes

  VoxelBlueprints grid_{{3, 3, 3}};
  bool showsNeighbours_ = false;
  Ref<SceneObject> shown_;
};

}  // namespace Vantor::Tools
