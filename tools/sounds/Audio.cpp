/*
 * Measures and adjusts the loudness of a stereo sound, cuts its silent end, and converts it to and
 * from Ogg Vorbis. level measures with loudness before each change, and trim takes its limit from
 * peak. left and right must have the same length, because several loops take their bounds from
 * left and index right as well.
 */
#include "tools/sounds/Audio.h"

#include <vorbis/vorbisenc.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "tools/Workshop.h"

namespace {

// Remembers the last two inputs and outputs, so each channel needs a filter of its own and its
// samples in order.
struct Biquad {
  double b0, b1, b2, a1, a2;
  double x1 = 0, x2 = 0, y1 = 0, y2 = 0;

  double operator()(double x) {
    const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    x2 = x1, x1 = x, y2 = y1, y1 = y;
    return y;
  }
};

// The two filters of the K weighting: the first raises high tones, as the head does; the second lowers deep
// tones, which the ear hears less.
Biquad headFilter() {
  const double k = std::tan(std::numbers::pi * 1681.9744509555319 / sampleRate), q = 0.7071752369554196;
  // high is a gain of about 4 dB, a factor of 1.58; the deepest tones pass unchanged.
  const double high = std::pow(10, 3.999843853973347 / 20), band = std::pow(high, 0.4996667741545416);
  const double a0 = 1 + k / q + k * k;
  return {(high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0,
          2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

Biquad lowCut() {
  const double k = std::tan(std::numbers::pi * 38.13547087602444 / sampleRate), q = 0.5003270373238773;
  const double a0 = 1 + k / q + k * k;
  return {1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
}

// Power 1 gives -0.691 and 0.1 gives -10.691. Silence gets -100, as the logarithm of 0 is not
// finite.
double lufs(double power) { return power > 0 ? -0.691 + 10 * std::log10(power) : -100; }

float softly(double x) {
  constexpr double knee = 0.7, room = 0.25;  // never beyond 0.95
  const double size = std::abs(x);
  // tanh starts with slope 1, so the curve has no kink at the knee: 1 becomes 0.7 + 0.25 *
  // tanh(1.2), about 0.91.
  if (size <= knee) return float(x);
  return float(std::copysign(knee + room * std::tanh((size - knee) / room), x));
}

void check(bool good, const std::filesystem::path& file) {
  if (!good) throw std::runtime_error(file.string() + ": Vorbis failed");
}

}  // namespace

double Audio::peak() const {
  float most = 0;
  for (const Samples* channel : {&left, &right})
    for (const float x : *channel) most = std::max(most, std::abs(x));
  return most;
}

double Audio::loudness(double block) const {
  // Takes the mean power of overlapping blocks, then the mean of those blocks that are not silent.
  const std::size_t size = std::min(left.size(), std::size_t(block * sampleRate)),
                    step = std::max<std::size_t>(1, size / 4);
  // sums[i] is the filtered power of the first i samples, added over both channels, so each block
  // costs one subtraction instead of a new sum.
  std::vector<double> sums(left.size() + 1);
  for (const Samples* channel : {&left, &right}) {
    Biquad head = headFilter(), low = lowCut();
    double sum = 0;
    for (std::size_t i = 0; i < channel->size(); ++i) {
      const double x = low(head((*channel)[i]));
      sum += x * x;
      sums[i + 1] += sum;
    }
  }
  std::vector<double> powers;
  for (std::size_t at = 0; size > 0 && at + size <= left.size(); at += step)
    powers.push_back((sums[at + size] - sums[at]) / double(size));
  const auto meanAbove = [&](double gate) {
    double sum = 0;
    int count = 0;
    for (const double power : powers)
      if (lufs(power) > gate) sum += power, count++;
    return count > 0 ? lufs(sum / count) : -100;
  };
  // The inner call leaves out blocks up to -70, the outer one those 10 or more below that mean. As
  // many blocks at -20 as at -50 give about -23, so the gate is -33 and the result -20. If nothing
  // is above -70, the gate falls to -110 and quiet blocks count after all.
  return meanAbove(meanAbove(-70) - 10);
}

void Audio::level(double target, double block) {
  // Rounding off peaks makes the sound quieter, so it is adjusted three times.
  for (int pass = 0; pass < 3; ++pass) {
    // A sound that is 6 dB too quiet gets a factor of about 2. Complete silence gets a huge gain
    // but stays 0.
    const double gain = std::pow(10, (target - loudness(block)) / 20);
    for (Samples* channel : {&left, &right})
      for (float& x : *channel) x = softly(x * gain);
  }
}

void Audio::trim() {
  const float silence = float(peak() * 0.008);
  std::size_t end = left.size();
  while (end > 0 && std::abs(left[end - 1]) < silence && std::abs(right[end - 1]) < silence) end--;
  left.resize(end), right.resize(end);
  // Lasts a twentieth of a second, or the whole sound if that is shorter. The last sample becomes
  // exactly 0, so the sound ends without a click.
  const std::size_t fade = std::min<std::size_t>(end, sampleRate / 20);
  for (std::size_t i = 0; i < fade; ++i) {
    left[end - 1 - i] *= float(i) / float(fade);
    right[end - 1 - i] *= float(i) / float(fade);
  }
}

void Audio::writeOgg(const std::filesystem::path& file, float quality) const {
  vorbis_info info;
  vorbis_comment comment;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
  vorbis_info_init(&info);
  check(vorbis_encode_init_vbr(&info, 2, sampleRate, quality) == 0, file);
  vorbis_comment_init(&comment);
  vorbis_analysis_init(&state, &info);
  vorbis_block_init(&state, &block);
  ogg_stream_init(&stream, 1);  // always the same stream number, so that equal sounds make equal files

  std::string bytes;
  ogg_page page;
  const auto append = [&] {
    bytes.append(reinterpret_cast<const char*>(page.header), std::size_t(page.header_len));
    bytes.append(reinterpret_cast<const char*>(page.body), std::size_t(page.body_len));
  };
  ogg_packet headers[3];
  vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
  // The flush ends the page after the headers, since Vorbis audio has to begin on a new one.
  for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
  while (ogg_stream_flush(&stream, &page)) append();

  constexpr std::size_t chunk = 4096;
  // A length of 10000 ends with a chunk of 1808, closed by the extra call below. A length of 8192
  // takes one more turn with count 0, which closes the stream, and so does an empty sound.
  for (std::size_t at = 0; at <= left.size(); at += chunk) {
    const std::size_t count = std::min(chunk, left.size() - at);  // 0 at the end, which closes the stream
    if (count > 0) {
      float** buffer = vorbis_analysis_buffer(&state, int(count));
      std::copy_n(left.begin() + std::ptrdiff_t(at), count, buffer[0]);
      std::copy_n(right.begin() + std::ptrdiff_t(at), count, buffer[1]);
    }
    vorbis_analysis_wrote(&state, int(count));
    if (count > 0 && count < chunk) vorbis_analysis_wrote(&state, 0);
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      ogg_packet packet;
      while (vorbis_bitrate_flushpacket(&state, &packet)) {
        ogg_stream_packetin(&stream, &packet);
        while (ogg_stream_pageout(&stream, &page)) append();
      }
    }
  }
  while (ogg_stream_flush(&stream, &page)) append();

  // Cleared in reverse order, because the block refers to the state and the state to the info.
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  writeFile(file, bytes);
}

Audio Audio::readOgg(const std::filesystem::path& file) {
  OggVorbis_File source;
  check(ov_fopen(file.c_str(), &source) == 0, file);
  Audio audio;
  float** samples;
  int section = 0;
  // The buffers belong to the decoder and hold only until the next call, so they are copied at
  // once. A call may give fewer than 4096 samples. The file must have two channels.
  for (long count; (count = ov_read_float(&source, &samples, 4096, &section)) > 0;) {
    audio.left.insert(audio.left.end(), samples[0], samples[0] + count);
    audio.right.insert(audio.right.end(), samples[1], samples[1] + count);
  }
  ov_clear(&source);
  return audio;
}
