#include "platform/widgets/SharedFontSize.h"

#include <algorithm>
#include <limits>

#include "platform/scene/FieldList.h"
#include "platform/widgets/Text.h"

REGISTER_COMPONENT(SharedFontSize);

void SharedFontSize::OnStart() {
    for (const std::string& name : rowNames) {  // texts with the same node name form a row
        std::vector<Text*> row = node().GetAllActive<Text>();
        std::erase_if(row, [&](const Text* text) { return text->node().name != name; });
        float smallestSize = std::numeric_limits<float>::max();
        // ShownFontSize is below fontSize if the text had to shrink to fit.
        for (const Text* text : row) smallestSize = std::min(smallestSize, text->ShownFontSize());
        for (Text* text : row) text->fontSize = smallestSize;
    }
}

void SharedFontSize::Fields(FieldList& f) { f("rows", rowNames); }
