#pragma once

#include <string>

#include "server/call/Call.h"

// Texts that players write for others. A name must not sound like the guide or the staff, but a comment may
// mention them.
enum class Written { name, comment };

// The text without invisible characters, and with ＊ in place of each forbidden word.
std::string readablePartOf(Call& call, const std::string& written, Written as);
// Whether all of the text is readable so.
bool mayBeRead(Call& call, const std::string& text, Written as);
