// The sounds of a kitchen at work: one sizzle for all pans, one hum for all machines. A group's loop plays while
// any of its clocks is cooking and the level isn't paused.
#pragma once

struct SoundLoops {
    enum Group { Pans, Drinks, Machines, Soups, Groups };  // a clock's `soundGroup`
    static void PlayStart(int group);                      // silent for pans, which hiss when food is put in
    static void PlayDone(int group);
    static void Update();  // call it when a clock or the level starts or stops
};
