#include "platform/base/Random.h"

Random& Chance() {
    static Random random;
    return random;
}
