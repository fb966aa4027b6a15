#pragma once
#include <string>

namespace engine {

// Reads a template and those inside it without making anything. Throws TemplateError when one is missing or
// damaged.
void checkTemplate(const std::string& path);

}  // namespace engine
