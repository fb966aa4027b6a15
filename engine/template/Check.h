#pragma once
#include <string>

namespace engine {

// Checks a template and all templates that it includes, without creating objects. Throws TemplateError when
// one is missing or not valid XML.
void checkTemplate(const std::string& path);

}  // namespace engine
