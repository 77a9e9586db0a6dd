// What the kitchen sounds like at work. One sizzle for all pans, one hum for all machines: a loop sounds while any
// clock of its group works and the level goes on.
#pragma once

struct SoundLoops {
    enum Group { Pans, Drinks, Machines, Soups, Groups };  // a clock's `soundGroup`
    static void PlayStart(int group);  // of what works by itself; pans hiss when food is laid into them
    static void PlayDone(int group);
    static void Update();  // call it when a clock or the level starts or stops
};
