#pragma once
#include <filesystem>
#include <memory>

#include "engine/draw/Texture.h"

namespace engine {

// A camera that runs as long as this lives.
class Camera {
 public:
  // The picture file, when one is named; else the first camera, with pictures of about that many pixels a
  // side. Null without either.
  static std::unique_ptr<Camera> open(int size, int framesASecond);
  static inline std::filesystem::path pictureFile;

  virtual ~Camera() = default;
  // What it sees, when that is new; else null. May take a while: for any one thread at a time.
  virtual std::shared_ptr<Texture> next() = 0;
};

}  // namespace engine
