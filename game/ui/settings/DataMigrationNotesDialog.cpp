/*
 * Fills the dialog's list line by line: each SetContentItem() call adds a NotesLine below content,
 * sets its text and shows or hides its mark.
 */
#include "game/ui/settings/DataMigrationNotesDialog.h"

#include "engine/text/Text.h"

namespace {

class NotesLine : public Component {
 public:
  Ref<Text> text;
  Ref<Object> mark;
  FIELDS(text, mark)
};

}  // namespace

COMPONENT(NotesLine)
COMPONENT(DataMigrationNotesDialog)

void DataMigrationNotesDialog::SetContentItem(const std::string& notes_text, bool marker_flag) {
  const auto& line = contentItemPrefab.instantiate<NotesLine>(content.get());
  line.text->text = notes_text;
  line.mark->setActive(marker_flag);
}
