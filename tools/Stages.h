#pragma once

class Workshop;

// The stages of the content build, each in the folder of its name.
void addPictures(Workshop& workshop);
