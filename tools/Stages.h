#pragma once

#include <string>
#include <vector>

class Workshop;

// The stages of the content build, each in the folder of its name.
void addPictures(Workshop& workshop);
void addSkeletons(Workshop& workshop);  // monsters and the skeletons of productions
void addSounds(Workshop& workshop);
void addFiles(Workshop& workshop);    // templates, scenes, texts, tables, web pages: what needs no work
void addBundles(Workshop& workshop);  // in a round of its own: packs what the others made

// Runs last: a line for every name and table row that somebody asks for and that does not exist.
std::vector<std::string> checkContent(const Workshop& workshop);
