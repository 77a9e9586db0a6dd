#include "platform/sound/ClipName.h"

#include "platform/scene/FieldList.h"
#include "platform/sound/Sound.h"

void ReadField(const SceneJson& value, ClipName& field, FieldContext& source) {
    ReadField(value, field.name, source);
    if (!field.Empty() && !TheSound().HasClip(field))
        source.Fail("no sound " + field.name + TheSound().HintFor(field));
}
