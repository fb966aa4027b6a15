#pragma once

// The pictures and ornaments that names and comments may not hold. The set is fixed, as the server's old
// players have it.
bool isEmoji(char32_t code);
// Joiners, direction marks, controls, fillers and the like: they show nothing, and are no part of a name.
bool isInvisible(char32_t code);
