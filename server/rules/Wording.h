#pragma once

#include <string>

#include "server/call/Call.h"

// Texts that players write for others. A name must not sound like the guide or the staff, but a comment may
// mention them.
enum class Written { name, comment };

// False when the text holds invisible characters or a forbidden word.
bool mayBeRead(Call& call, const std::string& text, Written as);
