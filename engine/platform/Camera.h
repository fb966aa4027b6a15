#pragma once
#include <filesystem>
#include <memory>

#include "engine/draw/Texture.h"

namespace engine {

// A camera that runs as long as this object exists.
class Camera {
 public:
  // Opens the file `pictureFile` as a camera, if it is set; otherwise the first camera of the device, with
  // pictures of about `size` pixels a side. Null when there is neither.
  static std::unique_ptr<Camera> open(int size, int framesASecond);
  static inline std::filesystem::path pictureFile;

  virtual ~Camera() = default;
  // The current picture if it is new, otherwise null. May take a while, so call it on a worker; one thread at
  // a time.
  virtual std::shared_ptr<Texture> next() = 0;
};

}  // namespace engine
