#pragma once

#include <string>
#include <vector>

class Workshop;

// The stages of the content build. The code of each lies in the folder of its name.
void addPictures(Workshop& workshop);
void addSkeletons(Workshop& workshop);  // monsters, and the skeletons of productions and effects
void addSounds(Workshop& workshop);
void addFiles(Workshop& workshop);    // copies files as they are: templates, scenes, texts, tables, web pages
void addBundles(Workshop& workshop);  // packs the results of the other stages, so it runs in a second round

// Runs last. Returns one line for every name and table row that is used somewhere but does not exist.
std::vector<std::string> checkContent(const Workshop& workshop);
