#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

// Pixels in memory: red, green, blue, alpha bytes, colours premultiplied, first row on top.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint8_t> pixels;

  Picture() = default;
  Picture(int pixelWidth, int pixelHeight)
      : width(pixelWidth), height(pixelHeight), pixels(std::size_t(pixelWidth) * pixelHeight * 4) {}

  [[nodiscard]] bool isEmpty() const;  // nothing to see in it
  // Also repeats the outermost pixels twice around the place.
  void copyTo(Picture& target, int x, int y) const;
  void writePng(const std::filesystem::path& file) const;  // keeps the colours premultiplied
  [[nodiscard]] std::string dataAddress() const;           // for an <image> in an SVG document
  [[nodiscard]] static Picture readPng(const std::filesystem::path& file);
};

// Draws an SVG document, stretched to width × height pixels. With `part` ("#arm") only that element, at its
// place. Throws std::runtime_error when librsvg cannot read it, or when the document uses what librsvg leaves
// out without a word.
Picture drawSvg(const std::string& svg, int width, int height, const std::string& part = "");
