/*
 * Builds the content from its sources and checks it, or draws a contact sheet of sprites. The
 * status is 0 on success, 1 for a failure or a fault in the content, and 2 for wrong arguments.
 */
#include <cstdio>
#include <exception>
#include <string>
#include <vector>

#include "tools/Stages.h"
#include "tools/Workshop.h"
#include "tools/pictures/ContactSheet.h"

namespace {

int makeContent(const std::string& source, const std::string& out) {
  Workshop workshop(source, out);
  addPictures(workshop);
  addSounds(workshop);
  addSkeletons(workshop);
  addFiles(workshop);
  if (!workshop.run()) return 1;
  // The bundles are added only after the first run has succeeded, and need a second run of their
  // own.
  addBundles(workshop);
  if (!workshop.run()) return 1;
  // Comes after both runs, so a failed build returns before anything is removed here.
  workshop.removeLeftovers();
  const std::vector<std::string> faults = checkContent(workshop);
  for (const std::string& fault : faults) std::fprintf(stderr, "check: %s\n", fault.c_str());
  return faults.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char** values) {
  const std::vector<std::string> arguments(values + 1, values + count);
  try {
    if (arguments.size() >= 4 && arguments[0] == "contact-sheet") {
      // The order on the command line is DATA, PNG, then the sheets, while the function wants the
      // PNG last.
      drawContactSheet(arguments[1] + "/game", {arguments.begin() + 3, arguments.end()}, arguments[2]);
      return 0;
    }
    if (arguments.size() == 2) return makeContent(arguments[0], arguments[1]);
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "workshop: %s\n", fault.what());
    return 1;
  }
  std::fprintf(
      stderr,
      "usage: workshop CONTENT DATA                          make the content\n"
      "       workshop contact-sheet DATA PNG SHEET[:PART]…  draw sprites (with PART in their name)\n");
  return 2;
}
