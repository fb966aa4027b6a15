#pragma once

class Workshop;

// The stages of the content build, each in the folder of its name.
void addPictures(Workshop& workshop);
void addSounds(Workshop& workshop);
void addFiles(Workshop& workshop);    // templates, scenes, texts, tables, web pages: what needs no work
void addBundles(Workshop& workshop);  // in a round of its own: packs what the others made

// Whether every name and table row that somebody asks for exists; prints a line for each that does not. Runs
// last.
bool checkContent(const Workshop& workshop);
