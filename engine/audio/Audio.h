#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

// A sound as it lies in its Ogg file; decoded while it plays, so that music costs no memory and no waiting.
class AudioClip {
 public:
  // Null, with a log line, when the bytes are no Ogg Vorbis sound.
  static std::shared_ptr<AudioClip> decode(std::string name, std::string bytes);
  // The resource's ".ogg"; null with a log line when it is missing.
  static std::shared_ptr<AudioClip> load(const std::string& path);

  const std::string& name() const { return name_; }
  double seconds() const { return static_cast<double>(frames_) / rate_; }

 private:
  friend class AudioSource;
  std::string name_, bytes_;
  std::int64_t frames_ = 0;
  int rate_ = 44100, channels_ = 2;
};

// One channel of sound: what it plays, how loud, whether again and again.
class AudioSource {
 public:
  AudioSource();
  ~AudioSource();
  AudioSource(const AudioSource&) = delete;
  AudioSource& operator=(const AudioSource&) = delete;

  const std::shared_ptr<AudioClip>& clip() const { return clip_; }
  void setClip(std::shared_ptr<AudioClip> clip);  // stops what plays
  void play();                                    // from the beginning; after a pause, from there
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
  void mix(float* stereo, int frames);  // adds its sound
  void skip(double seconds);            // as if it had sounded

  std::shared_ptr<AudioClip> clip_;
  std::unique_ptr<Decoder> decoder_;
  bool playing_ = false, loop_ = false, mute_ = false;
  float volume_ = 1, pitch_ = 1;
  double position_ = 0;  // frames of the clip
};

// Where all sources sound. Without a device (tests, a machine without sound) time goes on silently with step().
class AudioOutput {
 public:
  static AudioOutput& instance();
  bool open();  // false when there is no device: the game goes on silently
  void close();
  void step(double seconds);  // does nothing while a device plays

 private:
  friend class AudioSource;
  static void callback(void* self, std::uint8_t* bytes, int length);

  std::recursive_mutex mutex_;  // the device asks on its own thread
  std::vector<AudioSource*> sources_;
  std::uint32_t device_ = 0;
};

}  // namespace engine
