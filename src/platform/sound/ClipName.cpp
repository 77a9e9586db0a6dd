/*
 * Reads a sound's name from a scene file and reports unknown ones; an empty name is accepted.
 */
#include "platform/sound/ClipName.h"

#include "platform/scene/FieldList.h"
#include "platform/sound/Sound.h"

void ReadField(const SceneJson& value, ClipName& field, FieldContext& context) {
    ReadField(value, field.name, context);
    if (!field.Empty() && !TheSound().HasClip(field))
        context.Fail("no sound " + field.name + TheSound().SpellingHint(field));
}
