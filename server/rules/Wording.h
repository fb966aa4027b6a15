#pragma once

#include <string>

#include "server/call/Call.h"

// What players write for others to read. Nobody may be called like the guide or the staff, but a comment may
// speak of them.
enum class Written { name, comment };

// Nothing invisible in it and no forbidden word.
bool mayBeRead(Call& call, const std::string& text, Written as);
