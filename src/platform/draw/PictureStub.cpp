/*
 * TryFind finds nothing here: whatever the name, the picture is empty.
 */
#include "platform/draw/Picture.h"
Picture Picture::TryFind(std::string_view) { return {}; }
