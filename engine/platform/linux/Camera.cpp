/*
 * Delivers camera pictures as textures, either from a picture file or from a Video4Linux webcam.
 * Camera::open() picks the source, and next() then returns a new picture or null when there is
 * none yet. The webcam path shares mapped buffers with the driver: they are queued, filled, taken
 * out, converted and queued again.
 */
#include "engine/platform/Camera.h"

#include <SDL.h>
#include <fcntl.h>
#include <linux/videodev2.h>
#include <sys/ioctl.h>
#include <sys/mman.h>
#include <unistd.h>

#include "engine/platform/linux/WholeFile.h"

namespace engine {
namespace {

// A camera that shows a picture file, and shows it again whenever the file changes.
class PictureCamera final : public Camera {
 public:
  std::shared_ptr<Texture> next() override {
    std::error_code error;
    const auto written = std::filesystem::last_write_time(file_, error);
    // The time is remembered before decoding, so a file that can't be read is not tried again
    // until it changes. While the file is missing, the remembered time stays.
    if (error || written == std::exchange(seen_, written)) return nullptr;
    const std::string bytes = readWhole(file_).value_or("");
    return Texture::decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
  }

 private:
  const std::filesystem::path file_ = pictureFile;
  std::filesystem::file_time_type seen_;
};

// A webcam by Video4Linux, in YUYV, the one format that every webcam has.
class VideoCamera final : public Camera {
 public:
  // Non-blocking, so that next() returns null at once instead of waiting for a frame. If opening
  // fails, the descriptor is -1 and start() fails at its first request.
  explicit VideoCamera(const std::string& device)
      : device_(::open(device.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC)) {}
  ~VideoCamera() override {
    for (const auto memory : buffers_) munmap(memory.data(), memory.size());
    if (device_ >= 0) close(device_);
  }

  // The order is fixed by the driver: format first, then buffers, and streaming once they are
  // queued. After a false return the object is only fit for destruction, which releases what was
  // set up so far.
  bool start(int size, int framesASecond) {
    v4l2_format format{.type = capture};
    format.fmt.pix = {.width = static_cast<__u32>(size),
                      .height = static_cast<__u32>(size),
                      .pixelformat = V4L2_PIX_FMT_YUYV};
    // A driver may change the wanted format instead of refusing it. So the pixel format is checked
    // again, and the size that was really granted is kept for the conversion.
    if (!ask(VIDIOC_S_FMT, &format) || format.fmt.pix.pixelformat != V4L2_PIX_FMT_YUYV) return false;
    format_ = format.fmt.pix;
    v4l2_streamparm pace{.type = capture};
    pace.parm.capture.timeperframe = {1, static_cast<__u32>(framesASecond)};
    ask(VIDIOC_S_PARM, &pace);  // if this fails, the camera's own frame rate will do

    v4l2_requestbuffers wanted{.count = 2, .type = capture, .memory = V4L2_MEMORY_MMAP};
    if (!ask(VIDIOC_REQBUFS, &wanted)) return false;
    // The driver may also change `count`. Buffers are added in index order, so next() can find
    // them by the driver's index.
    for (__u32 index = 0; index < wanted.count; ++index) {
      v4l2_buffer buffer{.index = index, .type = capture, .memory = V4L2_MEMORY_MMAP};
      // Makes sure that a whole picture fits: 480 x 480 in YUYV has at least 960 bytes a line, so
      // 460,800 bytes.
      if (!ask(VIDIOC_QUERYBUF, &buffer) || buffer.length < format_.bytesperline * format_.height)
        return false;
      void* memory = mmap(nullptr, buffer.length, PROT_READ, MAP_SHARED, device_, buffer.m.offset);
      if (memory == MAP_FAILED) return false;
      buffers_.emplace_back(static_cast<std::uint8_t*>(memory), buffer.length);
      if (!ask(VIDIOC_QBUF, &buffer)) return false;
    }
    return ask(VIDIOC_STREAMON, &format.type);
  }

  std::shared_ptr<Texture> next() override {
    v4l2_buffer buffer{.type = capture, .memory = V4L2_MEMORY_MMAP};
    if (!ask(VIDIOC_DQBUF, &buffer)) return nullptr;
    const int width = static_cast<int>(format_.width), height = static_cast<int>(format_.height);
    auto picture = std::make_shared<Texture>(width, height);
    SDL_ConvertPixels(width, height, SDL_PIXELFORMAT_YUY2, buffers_.at(buffer.index).data(),
                      static_cast<int>(format_.bytesperline), SDL_PIXELFORMAT_RGBA32,
                      picture->row(height - 1), width * 4);
    // Only after the conversion, since the driver may overwrite a queued buffer. Without this line
    // the driver would soon have no buffer left to fill.
    ask(VIDIOC_QBUF, &buffer);
    return picture;
  }

 private:
  static constexpr __u32 capture = V4L2_BUF_TYPE_VIDEO_CAPTURE;
  bool ask(unsigned long request, void* about) const { return ioctl(device_, request, about) == 0; }

  const int device_;
  v4l2_pix_format format_{};
  std::vector<std::span<std::uint8_t>> buffers_;
};

}  // namespace

std::unique_ptr<Camera> Camera::open(int size, int framesASecond) {
  if (!pictureFile.empty()) return std::make_unique<PictureCamera>();
  // Takes the first of /dev/video0 to /dev/video7 that starts. One that fails is closed by its
  // destructor before the next is tried.
  for (int number = 0; number < 8; ++number) {
    auto camera = std::make_unique<VideoCamera>("/dev/video" + std::to_string(number));
    if (camera->start(size, framesASecond)) return camera;
  }
  return nullptr;
}

}  // namespace engine
