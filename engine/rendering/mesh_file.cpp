#include "engine/rendering/mesh_file.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <cstring>
#include <fstream>
#include <memory>

#include "engine/storage/files.h"

namespace engine {
namespace {

constexpr std::uint64_t Format = 0x3430'4853'454D'4Dull;  // changes with the layout below

struct Head {
  std::uint64_t Form = Format, Key = 0;
  std::uint32_t Vertices = 0, Indices = 0, Pieces = 0, Joints = 0;
  std::int32_t SheetWidth = 0, SheetHeight = 0;
  Vec4 ShadowArea{0};
};

struct StoredJoint {
  char Name[36] = {};
  std::int32_t Parent = -1;
  Vec3 Position{0};
};

template <class T>
void Put(std::string& bytes, const T* values, std::size_t count) {
  bytes.append(reinterpret_cast<const char*>(values), count * sizeof(T));
}

class Taker {
 public:
  explicit Taker(std::string_view bytes) : bytes_(bytes) {}
  template <class T>
  bool Take(T* values, std::size_t count) {
    if (count == 0) return true;
    if (bytes_.size() / sizeof(T) < count) return false;
    if (count > 0) std::memcpy(static_cast<void*>(values), bytes_.data(), count * sizeof(T));
    bytes_.remove_prefix(count * sizeof(T));
    return true;
  }
  template <class T>
  bool TakeAll(std::vector<T>& values, std::size_t count) {
    if (bytes_.size() / sizeof(T) < count) return false;
    values.resize(count);
    return Take(values.data(), count);
  }

 private:
  std::string_view bytes_;
};

}  // namespace

std::filesystem::path BakedFolder() {
  static const std::filesystem::path folder = [] {
    const std::unique_ptr<char, decltype(&SDL_free)> program(SDL_GetBasePath(), &SDL_free);
    return std::filesystem::path(program ? program.get() : "") / "baked";
  }();
  return folder;
}

void WriteMesh(const std::filesystem::path& file, const MeshGeometry& g, std::uint64_t key) {
  const Head head{Format,
                  key,
                  static_cast<std::uint32_t>(g.Vertices.size()),
                  static_cast<std::uint32_t>(g.Indices.size()),
                  static_cast<std::uint32_t>(g.Pieces.size()),
                  static_cast<std::uint32_t>(g.Joints.size()),
                  g.ShadowSheet.Width,
                  g.ShadowSheet.Height,
                  g.ShadowArea};
  std::string bytes;
  Put(bytes, &head, 1);
  Put(bytes, g.Vertices.data(), g.Vertices.size());
  Put(bytes, g.Indices.data(), g.Indices.size());
  Put(bytes, g.Pieces.data(), g.Pieces.size());
  for (const MeshJoint& joint : g.Joints) {
    StoredJoint stored{{}, joint.Parent, joint.Position};
    joint.Name.copy(stored.Name, sizeof stored.Name - 1);
    Put(bytes, &stored, 1);
  }
  Put(bytes, g.ShadowSheet.Pixels.data(), g.ShadowSheet.Pixels.size());
  WriteFile(file, bytes);
}

std::optional<MeshGeometry> ReadMesh(const std::filesystem::path& file) {
  const std::optional<std::string> bytes = ReadFile(file);
  if (!bytes) return {};
  Taker taker(*bytes);
  Head head;
  MeshGeometry g;
  std::vector<StoredJoint> joints;
  if (!taker.Take(&head, 1) || head.Form != Format || !taker.TakeAll(g.Vertices, head.Vertices) ||
      !taker.TakeAll(g.Indices, head.Indices) || !taker.TakeAll(g.Pieces, head.Pieces) ||
      !taker.TakeAll(joints, head.Joints)) {
    return {};
  }
  for (const StoredJoint& joint : joints) g.Joints.push_back({joint.Name, joint.Parent, joint.Position});
  g.ShadowSheet.Width = head.SheetWidth;
  g.ShadowSheet.Height = head.SheetHeight;
  g.ShadowArea = head.ShadowArea;
  if (!taker.TakeAll(g.ShadowSheet.Pixels, std::size_t(head.SheetWidth) * head.SheetHeight * 4)) return {};
  return g;
}

std::uint64_t KeyOfMesh(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  Head head;
  return stream.read(reinterpret_cast<char*>(&head), sizeof head) && head.Form == Format ? head.Key : 0;
}

}  // namespace engine
