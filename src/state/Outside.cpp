/*
 * Defines the one Outside object, whose questions start out unanswered.
 */
#include "state/Outside.h"

OutsideState Outside;
