#include "tutorials/TutorialHC.h"

#include "platform/scene/Stage.h"

REGISTER_COMPONENT(TutorialHC);

Ref<TutorialHC> TutorialHC::Instance() { return {}; }
void TutorialHC::SetStep(int) {}

bool TellLesson(LessonEvent, int) { return false; }
