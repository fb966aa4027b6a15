#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

// A sound as an Ogg file in memory. It is decoded while it plays, so that long music needs little memory and
// starts at once.
class AudioClip {
 public:
  // Returns null and logs an error when the bytes are not an Ogg Vorbis sound.
  static std::shared_ptr<AudioClip> decode(std::string name, std::string bytes);
  // Reads the resource with the ending ".ogg". Returns null and logs an error when it is missing.
  static std::shared_ptr<AudioClip> load(const std::string& path);

  const std::string& name() const { return name_; }
  double seconds() const { return static_cast<double>(frames_) / rate_; }

 private:
  friend class AudioSource;
  std::string name_, bytes_;
  std::int64_t frames_ = 0;
  int rate_ = 44100, channels_ = 2;
};

// One audio channel: plays a clip at a volume and pitch, once or in a loop.
class AudioSource {
 public:
  AudioSource();
  ~AudioSource();
  AudioSource(const AudioSource&) = delete;
  AudioSource& operator=(const AudioSource&) = delete;

  const std::shared_ptr<AudioClip>& clip() const { return clip_; }
  void setClip(std::shared_ptr<AudioClip> clip);  // stops the previous clip
  void play();                                    // from the beginning, or from where pause() stopped
  void pause();
  void stop();
  bool playing() const;

  float volume() const { return volume_; }
  void setVolume(float volume);
  bool loop() const { return loop_; }
  void setLoop(bool loop);
  bool mute() const { return mute_; }
  void setMute(bool mute);
  float pitch() const { return pitch_; }
  void setPitch(float pitch);

 private:
  friend class AudioOutput;
  struct Decoder;
  void rewind();
  void mix(float* stereo, int frames);  // adds this source's sound to the buffer
  void skip(double seconds);            // moves on silently, as if the clip had played

  std::shared_ptr<AudioClip> clip_;
  std::unique_ptr<Decoder> decoder_;
  bool playing_ = false, loop_ = false, mute_ = false;
  float volume_ = 1, pitch_ = 1;
  double position_ = 0;  // in frames of the clip
};

// Mixes all sources for the sound device. Without a device (in tests, or on a machine without sound) step()
// moves the sources on silently.
class AudioOutput {
 public:
  static AudioOutput& instance();
  void open();                // the game is silent until that is done, and stays so when there is no device
  void pause(bool paused);    // the device falls silent, and goes on where it stood
  void step(double seconds);  // does nothing while a device is open, because the device sets the pace

 private:
  friend class AudioSource;
  static void callback(void* self, std::uint8_t* bytes, int length);

  // Recursive: source methods call each other; the device's own thread takes it too.
  std::recursive_mutex mutex_;
  std::vector<AudioSource*> sources_;
  std::atomic<std::uint32_t> device_ = 0;
  std::atomic<bool> paused_ = false;
};

}  // namespace engine
