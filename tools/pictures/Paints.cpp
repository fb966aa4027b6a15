#include "tools/pictures/Paints.h"

#include <algorithm>

namespace {

// The filter steps that fill the result "shape" with one colour and draw the picture in front of it.
std::string behind(const std::string& colour) {
  return "<feFlood flood-color='" + colour +
         "'/><feComposite in2='shape' operator='in'/><feComposite in='SourceGraphic' operator='over'/>";
}

}  // namespace

void Paints::addTo(Expression::Functions& functions) {
  using Arguments = std::vector<std::string>;
  const auto add = [&](const char* name, const char* element, const char* attributes) {
    functions[name] = [=, this](const Arguments& a) { return gradient(element, attributes, a); };
  };
  add("down", "linearGradient", "x1='0' y1='0' x2='0' y2='1'");
  add("across", "linearGradient", "x1='0' y1='0' x2='1' y2='0'");
  add("slant", "linearGradient", "x1='0' y1='0' x2='1' y2='1'");
  add("ball", "radialGradient", "cx='0.5' cy='0.5' r='0.62' fx='0.36' fy='0.28'");
  add("glow", "radialGradient", "cx='0.5' cy='0.5' r='0.5'");

  functions["blur"] = [this](const Arguments& a) {
    return filter("<feGaussianBlur stdDeviation='" + a.at(0) + "'/>");
  };
  // outline(colour, width): blurs the shape and cuts it where it has faded to a sixth, which gives an even
  // line around everything in a group.
  functions["outline"] = [this](const Arguments& a) {
    const double slope = 8 * Expression::toNumber(a.at(1));
    return filter("<feGaussianBlur in='SourceAlpha' stdDeviation='" + a[1] +
                  "'/><feComponentTransfer result='shape'><feFuncA type='linear' slope='" +
                  Expression::toText(slope) + "' intercept='" + Expression::toText(0.5 - slope * 0.16) +
                  "'/></feComponentTransfer>" + behind(a[0]));
  };
  // shadow(colour, distance downwards, blur)
  functions["shadow"] = [this](const Arguments& a) {
    return filter("<feGaussianBlur in='SourceAlpha' stdDeviation='" + a.at(2) + "'/><feOffset dy='" + a[1] +
                  "' result='shape'/>" + behind(a[0]));
  };
}

void Paints::clear() {
  known_.clear();
  text_.clear();
}

std::string Paints::gradient(const char* element, const char* attributes,
                             const std::vector<std::string>& colours) {
  std::string stops;
  const double last = double(std::max<std::size_t>(colours.size(), 2) - 1);
  for (std::size_t i = 0; i < colours.size(); ++i)
    stops += "<stop offset='" + Expression::toText(double(i) / last) + "' stop-color='" + colours[i] + "'/>";
  return define(element, attributes, stops);
}

// The region is given in absolute units, because a horizontal or vertical line has no bounding box that the
// region could be relative to.
std::string Paints::filter(const std::string& steps) {
  return define("filter",
                "filterUnits='userSpaceOnUse' x='-4000' y='-4000' width='9000' height='9000' "
                "color-interpolation-filters='sRGB'",
                steps);
}

std::string Paints::define(const std::string& element, const std::string& attributes,
                           const std::string& content) {
  const std::string body = ' ' + attributes + '>' + content + "</" + element + '>';
  const auto [found, isNew] = known_.try_emplace('<' + element + body, known_.size());
  const std::string id = "d" + std::to_string(found->second);
  if (isNew) text_ += '<' + element + " id='" + id + '\'' + body;
  return "url(#" + id + ')';
}
