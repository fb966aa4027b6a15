#pragma once

// Whether names and comments must not contain this character, because it is an emoji or ornament. The set
// must not change, as existing names on the server depend on it.
bool isEmoji(char32_t code);
// Whether the character shows nothing: joiners, direction marks, control characters, fillers and the like.
bool isInvisible(char32_t code);
