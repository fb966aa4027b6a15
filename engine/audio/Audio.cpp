/*
 * Plays Ogg sounds by mixing the registered sources into one stereo stream. A clip keeps its
 * compressed bytes, and decoding happens while it plays: the device's thread calls callback, which
 * clears the buffer and lets each source add its samples through its own Decoder. Without a
 * device, step moves the sources on by time instead, so sounds still end. One mutex in AudioOutput
 * guards the sources and their list. setClip calls stop while holding it, so it must be recursive;
 * rewind, skip and mix expect it to be held.
 */
#include "engine/audio/Audio.h"

#include <SDL.h>
#include <spdlog/spdlog.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <thread>

#include "engine/platform/Resources.h"

namespace engine {
namespace {

constexpr int outputRate = 44100;

// Lets the Vorbis library read an Ogg file from memory.
struct Reader {
  const std::string* bytes;
  std::size_t at = 0;

  static std::size_t read(void* to, std::size_t size, std::size_t count, void* self) {
    auto& reader = *static_cast<Reader*>(self);
    const std::size_t length = std::min(size * count, reader.bytes->size() - reader.at);
    std::memcpy(to, reader.bytes->data() + reader.at, length);
    reader.at += length;
    return size ? length / size : 0;
  }
  static int seek(void* self, ogg_int64_t offset, int whence) {
    auto& reader = *static_cast<Reader*>(self);
    const auto size = static_cast<ogg_int64_t>(reader.bytes->size());
    const ogg_int64_t from = whence == SEEK_SET   ? 0
                             : whence == SEEK_CUR ? static_cast<ogg_int64_t>(reader.at)
                                                  : size;
    // The end itself is a valid place, as the library seeks there to find the length.
    if (from + offset < 0 || from + offset > size) return -1;
    reader.at = static_cast<std::size_t>(from + offset);
    return 0;
  }
  static long tell(void* self) { return static_cast<long>(static_cast<Reader*>(self)->at); }
  static constexpr ov_callbacks callbacks{read, seek, nullptr, tell};
};

}  // namespace

// Binds one playback to a clip's bytes. The open file holds the address of reader, so a copy would
// read through the wrong object. The bytes must outlive the decoder, which keeps only a pointer to
// them.
struct AudioSource::Decoder {
  Reader reader;
  OggVorbis_File file{};
  bool open = false;
  explicit Decoder(const std::string& bytes) : reader{&bytes} {
    open = ov_open_callbacks(&reader, &file, nullptr, 0, Reader::callbacks) == 0;
  }
  ~Decoder() {
    if (open) ov_clear(&file);
  }
  Decoder(const Decoder&) = delete;
  Decoder& operator=(const Decoder&) = delete;

  // Decodes the next frames at the clip's own rate; `frames` is 0 at the end of the file.
  float** next(int most, long& frames) {
    float** channels = nullptr;
    int section = 0;
    // A hole is a gap or damage in the data, after which reading can go on; other errors leave the
    // loop as negative frames.
    do frames = ov_read_float(&file, &channels, most, &section);
    while (frames == OV_HOLE);
    return channels;
  }
};

std::shared_ptr<AudioClip> AudioClip::decode(std::string name, std::string bytes) {
  auto clip = std::make_shared<AudioClip>();
  clip->name_ = std::move(name);
  clip->bytes_ = std::move(bytes);
  Reader reader{&clip->bytes_};
  OggVorbis_File file;
  if (ov_open_callbacks(&reader, &file, nullptr, 0, Reader::callbacks) != 0) {
    spdlog::error("not an Ogg sound: {}", clip->name_);
    return nullptr;
  }
  const vorbis_info* info = ov_info(&file, -1);
  clip->frames_ = std::max<ogg_int64_t>(0, ov_pcm_total(&file, -1));
  clip->rate_ = static_cast<int>(info->rate);
  clip->channels_ = info->channels;
  ov_clear(&file);
  return clip;
}

std::shared_ptr<AudioClip> AudioClip::load(const std::string& path) {
  auto bytes = resources().read(path, ".ogg");
  if (bytes) return decode(path, std::move(*bytes));
  spdlog::error("missing sound {}", path);
  return nullptr;
}

AudioSource::AudioSource() {
  AudioOutput& output = AudioOutput::instance();
  const std::lock_guard lock(output.mutex_);
  output.sources_.push_back(this);
}

AudioSource::~AudioSource() {
  AudioOutput& output = AudioOutput::instance();
  // The lock makes the destructor wait until the device's thread is done mixing this source.
  const std::lock_guard lock(output.mutex_);
  std::erase(output.sources_, this);
}

// The device's thread reads these members, so every change takes the lock.
#define LOCKED const std::lock_guard lock(AudioOutput::instance().mutex_)

void AudioSource::setClip(std::shared_ptr<AudioClip> clip) {
  LOCKED;
  stop();
  // The decoder points into the old clip's bytes, so it goes first.
  decoder_.reset();
  clip_ = std::move(clip);
}
void AudioSource::play() {
  LOCKED;
  // playing_ is true only with a clip, and so skip and mix use clip_ without a check. The position
  // stays, so play goes on after a pause.
  playing_ = clip_ != nullptr;
}
void AudioSource::pause() {
  LOCKED;
  playing_ = false;
}
void AudioSource::stop() {
  LOCKED;
  playing_ = false;
  rewind();
}
bool AudioSource::playing() const {
  LOCKED;
  return playing_;
}
void AudioSource::setVolume(float volume) {
  LOCKED;
  volume_ = std::clamp(volume, 0.f, 1.f);
}
void AudioSource::setLoop(bool loop) {
  LOCKED;
  loop_ = loop;
}
void AudioSource::setMute(bool mute) {
  LOCKED;
  mute_ = mute;
}
void AudioSource::setPitch(float pitch) {
  LOCKED;
  pitch_ = pitch;
}
#undef LOCKED

void AudioSource::rewind() {
  position_ = 0;
  if (decoder_ && decoder_->open) ov_pcm_seek(&decoder_->file, 0);
}

void AudioSource::skip(double seconds) {
  if (!playing_) return;
  // position_ counts clip frames: 0.1 s at 22050 Hz and pitch 2 adds 4410.
  position_ += seconds * clip_->rate_ * pitch_;
  if (position_ < static_cast<double>(clip_->frames_)) return;
  if (loop_ && clip_->frames_ > 0) {
    // Keeps what ran past the end: 1250 in a clip of 1000 frames becomes 250.
    position_ = std::fmod(position_, static_cast<double>(clip_->frames_));
  } else {
    playing_ = false;
    rewind();
  }
}

void AudioSource::mix(float* stereo, int frames) {
  if (!playing_) return;
  if (!decoder_) decoder_ = std::make_unique<Decoder>(clip_->bytes_);
  if (!decoder_->open) {
    playing_ = false;
    return;
  }
  const float loudness = mute_ ? 0 : volume_;
  const double pace = pitch_ * clip_->rate_ / outputRate;  // clip frames for each output frame
  for (int done = 0; done < frames && playing_;) {
    long got = 0;
    // For 1024 output frames of a 22050 Hz clip at pitch 1, pace is 0.5 and 512 clip frames are
    // wanted. At least one is asked for, since none would look like the end.
    const int wanted = std::max(1, static_cast<int>((frames - done) * pace));
    float** channels = decoder_->next(wanted, got);
    if (got <= 0) {
      rewind();
      // Only a true end loops; an error stops the sound. A clip without frames would otherwise
      // loop here for good.
      playing_ = loop_ && got == 0 && clip_->frames_ > 0;
      continue;
    }
    position_ += static_cast<double>(got);
    const int out =
        std::min(frames - done, std::max(1, static_cast<int>(static_cast<double>(got) / pace + 0.5)));
    for (int i = 0; i < out; ++i) {
      // Takes the nearest earlier clip frame, so at pace 0.5 each one sounds twice. The limit
      // matters when out was rounded up.
      const long from = std::min(got - 1, static_cast<long>(i * pace));
      stereo[2 * (done + i)] += channels[0][from] * loudness;
      stereo[2 * (done + i) + 1] += channels[clip_->channels_ > 1 ? 1 : 0][from] * loudness;
    }
    done += out;
  }
}

AudioOutput& AudioOutput::instance() {
  // Never destroyed: when the program ends in a hurry, as with its display, the device's thread still plays.
  static AudioOutput& output = *new AudioOutput;
  return output;
}

void AudioOutput::open() {
  // A sound server that hangs is given up after a minute. The game doesn't stand still so long: a thread that is never
  // waited for opens the device.
  std::thread([this] {
    SDL_AudioSpec wanted{};
    wanted.freq = outputRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = callback;
    wanted.userdata = this;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
      device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device_)
      SDL_PauseAudioDevice(device_, paused_);
    else
      spdlog::warn("no sound device: {}", SDL_GetError());
  }).detach();
}

void AudioOutput::pause(bool paused) {
  // Before the device is open, the value is only kept, and open applies it.
  paused_ = paused;
  if (device_) SDL_PauseAudioDevice(device_, paused);
}

void AudioOutput::step(double seconds) {
  if (device_) return;
  const std::lock_guard lock(mutex_);
  for (AudioSource* source : sources_) source->skip(seconds);
}

void AudioOutput::callback(void* self, std::uint8_t* bytes, int length) {
  auto& output = *static_cast<AudioOutput*>(self);
  auto* samples = reinterpret_cast<float*>(bytes);
  const int count = length / static_cast<int>(sizeof(float));
  std::fill(samples, samples + count, 0.f);
  const std::lock_guard lock(output.mutex_);
  for (AudioSource* source : output.sources_) source->mix(samples, count / 2);
  // The sum of several sources can leave the range from -1 to 1.
  for (int i = 0; i < count; ++i) samples[i] = std::clamp(samples[i], -1.f, 1.f);
}

}  // namespace engine
