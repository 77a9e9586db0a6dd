/*
 * Turns a list of timed notes into a stereo clip with FluidSynth. PlayNotes sets up a new
 * synthesizer for each call, splits the notes into start and end events sorted by frame, then
 * alternates between rendering up to the next event and sending that event. Two tables translate
 * the names of instruments and drums into MIDI numbers. Drum names must be translated with
 * DrumPitch beforehand, since notes carry only pitches.
 */
#include "Instruments.h"

#include <fluidsynth.h>

#include <algorithm>
#include <map>
#include <memory>
#include <stdexcept>

namespace {

// MIDI program numbers, without the instruments that TimGM6mb.sf2 plays out of tune.
const std::map<std::string, int> Programs{
    {"piano", 0},        {"honkytonk", 3},    {"epiano", 4},       {"clavinet", 7},     {"celesta", 8},
    {"glockenspiel", 9}, {"musicbox", 10},    {"vibraphone", 11},  {"marimba", 12},     {"xylophone", 13},
    {"dulcimer", 15},    {"organ", 16},       {"reedorgan", 20},   {"nylonguitar", 24}, {"steelguitar", 25},
    {"jazzguitar", 26},  {"cleanguitar", 27}, {"mutedguitar", 28}, {"fingerbass", 33},  {"fretlessbass", 35},
    {"synthbass", 38},   {"violin", 40},      {"pizzicato", 45},   {"harp", 46},        {"timpani", 47},
    {"strings", 48},     {"choir", 52},       {"trumpet", 56},     {"trombone", 57},    {"tuba", 58},
    {"mutetrumpet", 59}, {"horn", 60},        {"brass", 61},       {"altosax", 65},     {"tenorsax", 66},
    {"oboe", 68},        {"bassoon", 70},     {"clarinet", 71},    {"piccolo", 72},     {"flute", 73},
    {"recorder", 74},    {"panflute", 75},    {"ocarina", 79},     {"sitar", 104},      {"banjo", 105},
    {"shamisen", 106},   {"koto", 107},       {"kalimba", 108},    {"fiddle", 110},
};

// On the drum channel, the pitch selects a drum instead of a tone.
const std::map<std::string, int> DrumPitches{
    {"kick", 36},     {"stick", 37},  {"snare", 38},      {"clap", 39},      {"lowtom", 45},
    {"hightom", 50},  {"hat", 42},    {"pedalhat", 44},   {"openhat", 46},   {"crash", 49},
    {"ride", 51},     {"splash", 55}, {"tambourine", 54}, {"cowbell", 56},   {"highbongo", 60},
    {"lowbongo", 61}, {"conga", 63},  {"lowconga", 64},   {"agogo", 67},     {"cabasa", 69},
    {"maracas", 70},  {"guiro", 73},  {"claves", 75},     {"highblock", 76}, {"lowblock", 77},
    {"triangle", 81},
};

// Throws rather than falling back to a number, as 0 is a valid program, the piano. Both tables
// share the message, so an unknown drum is also reported as an instrument.
int LookUp(const std::map<std::string, int>& table, const std::string& name) {
    const auto found = table.find(name);
    if (found == table.end()) throw std::runtime_error("unknown instrument: " + name);
    return found->second;
}

// MIDI controllers and the channel that General MIDI reserves for drums, counted from 0.
constexpr int PanController = 10, ReverbController = 91, ChorusController = 93, DrumChannel = 9;

struct Event {
    size_t frame;
    bool isNoteOn;
    int pitch, velocity;
    // At the same frame, notes end before others start.
    bool operator<(const Event& other) const {
        // false sorts before true. If a pitch ends and starts again at frame 22050, the opposite
        // order would end the new note at once, because a note-off names only its pitch.
        return frame != other.frame ? frame < other.frame : isNoteOn < other.isNoteOn;
    }
};

}

int DrumPitch(const std::string& name) { return LookUp(DrumPitches, name); }

Clip PlayNotes(const std::string& soundfont, const Instrument& instrument,
               const std::vector<TimedNote>& notes, double seconds) {
    // Silences warnings and information, but not errors.
    fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
    fluid_set_log_function(FLUID_INFO, nullptr, nullptr);
    // The deleter also runs when an exception leaves the function, for example because of an
    // unknown instrument.
    const std::unique_ptr<fluid_settings_t, decltype(&delete_fluid_settings)> settings(new_fluid_settings(),
                                                                                       delete_fluid_settings);
    // The synthesizer reads these settings when it is created, so they must be set before that. A
    // rate other than SampleRate would change the pitch and speed of the clip.
    fluid_settings_setnum(settings.get(), "synth.sample-rate", SampleRate);
    fluid_settings_setnum(settings.get(), "synth.gain", 0.4);
    // If samples are loaded on demand, drums end with a click, so the whole soundfont is loaded at once.
    fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 0);
    // Newer versions of FluidSynth can choose between reverbs, and by default use one with a late echo.
    constexpr const char* reverb = "synth.reverb.engine";
    // A setting that the library doesn't know has another type, so the choice is skipped there.
    if (fluid_settings_get_type(settings.get(), reverb) == FLUID_STR_TYPE)
        fluid_settings_setstr(settings.get(), reverb, "fdn");
    // Declared after the settings so that it is destroyed before them, as FluidSynth requires.
    const std::unique_ptr<fluid_synth_t, decltype(&delete_fluid_synth)> synth(new_fluid_synth(settings.get()),
                                                                              delete_fluid_synth);
    // The 1 makes the channels pick their presets from the new soundfont. The drum channel gets
    // its kit this way and needs no program change.
    if (fluid_synth_sfload(synth.get(), soundfont.c_str(), 1) == FLUID_FAILED)
        throw std::runtime_error("cannot load the soundfont " + soundfont);
    const bool isDrums = instrument.name == "drums";
    const int channel = isDrums ? DrumChannel : 0;
    if (!isDrums) fluid_synth_program_change(synth.get(), channel, LookUp(Programs, instrument.name));
    constexpr int AllGroups = -1;
    // These calls shape the room for the whole synthesizer; how much of the instrument is sent
    // into it is set by the controller below.
    fluid_synth_set_reverb_group_roomsize(synth.get(), AllGroups, 0.55);
    fluid_synth_set_reverb_group_damp(synth.get(), AllGroups, 0.4);
    // Maps -1, 0 and 1 to 1, 64 and 127, within the MIDI range as long as pan is.
    fluid_synth_cc(synth.get(), channel, PanController, static_cast<int>(64 + 63 * instrument.pan));
    fluid_synth_cc(synth.get(), channel, ReverbController, static_cast<int>(127 * instrument.reverb));
    fluid_synth_cc(synth.get(), channel, ChorusController, 0);

    std::vector<Event> events;
    for (const TimedNote& note : notes) {
        // Times before the start become 0, because converting a negative number to size_t is
        // undefined. Fractions of a frame are dropped.
        const auto frame = [](double time) { return static_cast<size_t>(std::max(0.0, time) * SampleRate); };
        events.push_back({frame(note.start), true, note.pitch, note.velocity});
        if (isDrums) continue;  // drums ring out by themselves
        events.push_back({frame(note.end), false, note.pitch, 0});
    }
    // The synthesizer can only move forward in time, so the events must be in order whatever the
    // order of the notes.
    std::sort(events.begin(), events.end());

    Clip clip(static_cast<size_t>(seconds * SampleRate));
    size_t position = 0;
    // Continues the sound up to `frame` and remembers the position, so each call writes directly
    // behind the previous one. The limit keeps events after the end of the clip from writing
    // outside it.
    const auto renderUntil = [&](size_t frame) {
        frame = std::min(frame, clip.Size());
        // Events at the same frame, such as the notes of a chord, have nothing to render between
        // them. Without this check, a frame before the position would wrap around in the
        // subtraction.
        if (frame <= position) return;
        fluid_synth_write_float(synth.get(), static_cast<int>(frame - position), clip.left.data(),
                                static_cast<int>(position), 1, clip.right.data(), static_cast<int>(position), 1);
        position = frame;
    };
    for (const Event& event : events) {
        // The sound before the event must be rendered first, or the note would start or end too
        // early.
        renderUntil(event.frame);
        if (event.isNoteOn) fluid_synth_noteon(synth.get(), channel, event.pitch, event.velocity);
        else fluid_synth_noteoff(synth.get(), channel, event.pitch);
    }
    // Renders what follows the last event, in which the notes ring out.
    renderUntil(clip.Size());
    return clip;
}
