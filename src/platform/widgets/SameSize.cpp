/*
 * Sets the texts of each named row to the smallest font size at which one of them is shown.
 */
#include "platform/widgets/SameSize.h"

#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"

REGISTER_COMPONENT(SameSize);

void SameSize::OnStart() {
    for (const std::string& name : rows) {
        std::vector<Text*> row = node().GetAll<Text>(false);
        std::erase_if(row, [&](const Text* text) { return text->node().name != name; });
        float size = 1000;  // larger than any text
        // The whole row is measured before the next loop changes a size.
        for (const Text* text : row) size = std::min(size, text->ShownFontSize());
        for (Text* text : row) text->fontSize = size;
    }
}

void SameSize::Fields(FieldList& f) { f("rows", rows); }
