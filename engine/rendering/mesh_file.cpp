/*
 * Stores a mesh as raw memory: a head with the counts and the key, then vertices, indices, pieces,
 * joints and the plain pixels of the shadow sheet. Nothing in the file marks where a list begins,
 * so WriteMesh and ReadMesh must keep the same order. The head comes first so that the key can be
 * read without loading the lists.
 */
#include "engine/rendering/mesh_file.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <fstream>
#include <memory>

#include "engine/storage/files.h"

namespace engine {
namespace {

constexpr std::uint64_t Format = 0x3430'4853'454D'4Dull;  // must change with the layout below

struct Head {
  std::uint64_t Form = Format, Key = 0;
  std::uint32_t Vertices = 0, Indices = 0, Pieces = 0, Joints = 0;
  std::int32_t SheetWidth = 0, SheetHeight = 0;
  Vec4 ShadowArea{0};
};

// The name has a fixed length, so that joints can be written and read as one block.
struct StoredJoint {
  char Name[36] = {};
  std::int32_t Parent = -1;
  Vec3 Position{0};
};

template <class T>
void Put(std::string& bytes, const T* values, std::size_t count) {
  bytes.append(reinterpret_cast<const char*>(values), count * sizeof(T));
}

// Reads directly into the final lists: a copy would take longer than the reading.
class Taker {
 public:
  explicit Taker(const std::filesystem::path& file) : stream_(file, std::ios::binary | std::ios::ate) {
    // The stream was opened at its end, so its position is the file's size. With 0 for a file that
    // cannot be opened, taking the head fails.
    left_ = stream_ ? static_cast<std::size_t>(stream_.tellg()) : 0;
    stream_.seekg(0);
  }
  template <class T>
  bool Take(T* values, std::size_t count) {
    // Divides instead of multiplying, since a huge count from a broken head could overflow. With
    // 100 bytes left and values of 12 bytes, 8 fit and 9 are refused.
    if (left_ / sizeof(T) < count) return false;
    left_ -= count * sizeof(T);
    return count == 0 || stream_.read(reinterpret_cast<char*>(values), static_cast<std::streamsize>(count * sizeof(T)));
  }
  template <class T>
  bool TakeAll(std::vector<T>& values, std::size_t count) {
    // Checked before resizing, or a broken count could demand an enormous allocation.
    if (left_ / sizeof(T) < count) return false;
    values.resize(count);
    return Take(values.data(), count);
  }

 private:
  std::ifstream stream_;
  std::size_t left_ = 0;  // bytes
};

}  // namespace

std::filesystem::path BakedFolder() {
  static const std::filesystem::path folder = [] {
    // SDL hands over memory that must be released with SDL_free. Without a base path the folder is
    // "baked" in the working directory.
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
                  g.ShadowSheet.Width(),
                  g.ShadowSheet.Height(),
                  g.ShadowArea};
  std::string bytes;
  Put(bytes, &head, 1);
  Put(bytes, g.Vertices.data(), g.Vertices.size());
  Put(bytes, g.Indices.data(), g.Indices.size());
  Put(bytes, g.Pieces.data(), g.Pieces.size());
  for (const MeshJoint& joint : g.Joints) {
    StoredJoint stored{{}, joint.Parent, joint.Position};
    // Longer names are cut to 35 characters; the last byte stays zero and ends the string.
    joint.Name.copy(stored.Name, sizeof stored.Name - 1);
    Put(bytes, &stored, 1);
  }
  const Picture sheet = g.ShadowSheet;
  Put(bytes, sheet.Pixels.data(), sheet.Pixels.size());
  WriteFile(file, bytes);
}

std::optional<MeshGeometry> ReadMesh(const std::filesystem::path& file) {
  Taker taker(file);
  Head head;
  MeshGeometry g;
  std::vector<StoredJoint> joints;
  if (!taker.Take(&head, 1) || head.Form != Format || !taker.TakeAll(g.Vertices, head.Vertices) ||
      !taker.TakeAll(g.Indices, head.Indices) || !taker.TakeAll(g.Pieces, head.Pieces) ||
      !taker.TakeAll(joints, head.Joints)) {
    return {};
  }
  for (const StoredJoint& joint : joints) g.Joints.push_back({joint.Name, joint.Parent, joint.Position});
  g.ShadowArea = head.ShadowArea;
  Picture sheet;
  sheet.Width = head.SheetWidth;
  sheet.Height = head.SheetHeight;
  // Widened before multiplying, so that the product is not computed in 32 bits: 512 by 512 pixels
  // take 1,048,576 bytes.
  if (!taker.TakeAll(sheet.Pixels, std::size_t(head.SheetWidth) * head.SheetHeight * 4)) return {};
  g.ShadowSheet = sheet;
  return g;
}

std::uint64_t KeyOfMesh(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  Head head;
  // A stream that failed to open or ended within the head converts to false, which gives 0 just as
  // another format does.
  return stream.read(reinterpret_cast<char*>(&head), sizeof head) && head.Form == Format ? head.Key : 0;
}

}  // namespace engine
