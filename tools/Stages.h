#pragma once

class Workshop;

// The stages of the content build, each in the folder of its name.
void addPictures(Workshop& workshop);
void addSounds(Workshop& workshop);
// Monsters and the skeletons of productions.
void addSkeletons(Workshop& workshop);
void addTables(Workshop& workshop);
void addBundles(Workshop& workshop);  // in a round of its own: packs what the others made
