#include "platform/widgets/SharedFontSize.h"

#include <limits>

#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"

REGISTER_COMPONENT(SharedFontSize);

void SharedFontSize::OnStart() {
    for (const std::string& name : rows) {
        std::vector<Text*> row = node().GetAllActive<Text>();
        std::erase_if(row, [&](const Text* text) { return text->node().name != name; });
        float size = std::numeric_limits<float>::max();
        // The shown size is the one after shrinking to fit.
        for (const Text* text : row) size = std::min(size, text->ShownFontSize());
        for (Text* text : row) text->fontSize = size;
    }
}

void SharedFontSize::Fields(FieldList& f) { f("rows", rows); }
