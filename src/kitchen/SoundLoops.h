// One sizzle for all pans, one hum for all machines: a loop sounds while any clock of its group works
// and the level goes on.
#pragma once

struct SoundLoops {
    static void Update();  // call it when a clock or the level starts or stops
};
