/*
 * Defines the one shared set of hooks, which start without functions.
 */
#include "state/AppHooks.h"

AppHooksState AppHooks;
