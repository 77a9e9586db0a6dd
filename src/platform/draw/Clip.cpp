#include "platform/draw/Clip.h"

REGISTER_COMPONENT(Clip);
