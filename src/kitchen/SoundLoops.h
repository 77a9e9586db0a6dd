// The sounds of pans and machines at work. Each group shares one loop, such as a sizzle for all pans. It plays
// while any clock of the group is cooking, unless the level is paused or over.
#pragma once

struct SoundLoops {
    enum Group { Pans, Drinks, Machines, Soups, GroupCount };  // a clock's `soundGroup`
    static void PlayStartSound(int group);  // silent for pans, because the chef's action already has a sound
    static void PlayDoneSound(int group);
    static void Update();  // call it when a clock starts or stops, or the level pauses or resumes
};
