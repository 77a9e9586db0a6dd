/*
 * Holds the one generator that callers share, seeded on first use.
 */
#include "platform/base/Random.h"

Random& TheRandom() {
    static Random random;
    return random;
}
