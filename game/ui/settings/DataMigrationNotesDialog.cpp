#include "game/ui/settings/DataMigrationNotesDialog.h"

#include "engine/text/Text.h"

COMPONENT(DataMigrationNotesDialog)

void DataMigrationNotesDialog::SetContentItem(const std::string& notes_text, bool marker_flag) {
  Object& line = contentItemPrefab.instantiate(content.get());
  if (Text* text = line.findInChildren<Text>(true)) text->text = notes_text;
  line.child("mark").setActive(marker_flag);
}
