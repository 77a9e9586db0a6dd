/*
 * Reads a song written as text, line by line, and then builds its chords and notes. The first pass
 * fills the settings and tracks of the song and stores patterns, grooves and sections under their
 * names without reading the notes in them. The second follows `form` and appends one section after
 * another, with `song.length` as the position where the next one begins. A section used twice in
 * the form is therefore written once and expanded twice, each time at its own position.
 */
#include "SongParser.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>
#include <utility>
#include <vector>

#include "Harmony.h"
#include "Tokens.h"

namespace {

using Bars = std::vector<std::string>;

// "4" is a quarter note, "8." a dotted eighth, "8t" one note of an eighth-note triplet.
double ParseLength(const std::string& text) {
    // `digitCount` tells where the number ends and the suffix begins. For "4." that gives 1 * 1.5
    // = 1.5 beats, and for "4t" two thirds of a beat, so that three of them fill two beats.
    size_t digitCount = 0;
    double beats = 4.0 / std::stoi(text, &digitCount);
    const std::string suffix = text.substr(digitCount);
    if (suffix == ".") beats *= 1.5;
    else if (suffix == "t") beats *= 2.0 / 3;
    else if (!suffix.empty()) throw std::runtime_error("unknown note length: " + text);
    return beats;
}

// `kind` is only for the error message. The result refers to the entry in `values` and isn't a
// copy.
template <class Value>
const Value& LookUp(const std::map<std::string, Value>& values, const std::string& name, const std::string& kind) {
    const auto found = values.find(name);
    if (found == values.end()) throw std::runtime_error("unknown " + kind + ": " + name);
    return found->second;
}

// Meant for a single text: the fields collect what the lines say, and nothing resets them between
// calls of `Parse`.
class Parser {
  public:
    Song Parse(const std::string& text) {
        std::istringstream in(text);
        std::string line;
        for (int lineNumber = 1; std::getline(in, line); ++lineNumber) {
            try {
                const auto first = line.find_first_not_of(" \t\r");
                if (first != std::string::npos && line[first] != '#') ReadLine(line);
            } catch (const std::exception& error) {
                throw std::runtime_error("line " + std::to_string(lineNumber) + ": " + error.what());
            }
        }
        // Sections are expanded only now, so `form` may name sections that are defined after it,
        // and a `meter` line holds for the whole song wherever it stands.
        for (const std::string& name : form) AppendSection(name);
        return song;
    }

  private:
    struct Section {
        std::map<std::string, Bars> rows;         // by the name of their track; the chords by "chords"
        std::map<std::string, bool> isInherited;  // by row name: true if copied from another section
    };

    void ReadLine(const std::string& line) {
        std::istringstream in(line);
        std::string keyword, rest;
        in >> keyword;
        std::getline(in, rest);
        const Tokens values(rest);
        // The keywords are tried before the names of rows, so a track that is named like a keyword
        // can't have rows. Whatever is no keyword goes to `AddRow`, which also reports misspelt
        // ones.
        if (keyword == "tempo") song.tempo = values.Number(0);
        else if (keyword == "swing") song.swing = values.Number(0);
        else if (keyword == "loudness") song.loudness = TargetLoudness(values[0]);
        else if (keyword == "play") song.loops = values[0] == "loop";
        else if (keyword == "meter") ReadMeter(values[0]);
        else if (keyword == "key") {
            song.keyRoot = ParseChord(values[0], /*beat=*/0).root;
            song.isMinor = values[1] == "minor";
        } else if (keyword == "track") AddTrack(values);
        else if (keyword == "pattern")
            patterns[values[0]] = Split(rest.substr(rest.find(values[0]) + values[0].size()), '|');
        else if (keyword == "groove") grooves[values[0]][DrumPitch(values[1])] = values[2];
        else if (keyword == "section") StartSection(values);
        else if (keyword == "form")
            for (size_t i = 0; i < values.Size(); ++i) form.push_back(values[i]);
        else AddRow(keyword, rest);
    }

    void ReadMeter(const std::string& text) {
        const auto slash = text.find('/');
        if (slash == std::string::npos) throw std::runtime_error("a meter must look like 3/4");
        const int count = std::stoi(text), unit = std::stoi(text.substr(slash + 1));
        // Beats are quarter notes, whatever the unit: 4/4 gives 4 beats, 6/8 gives 4 * 6 / 8 = 3.
        // The 4.0 keeps the division from dropping fractions, as in 7/8 with its 3.5 beats.
        song.beatsPerBar = 4.0 * count / unit;
        const bool isCompound = unit == 8 && count % 3 == 0;  // 6/8 is counted in dotted quarters
        song.pulse = isCompound ? 1.5 : 1;
    }

    void AddTrack(const Tokens& values) {
        Track track;
        track.name = values[0];
        track.instrument.name = values[1];
        // The name and the instrument are followed by pairs of a setting and its value. Settings
        // that are left out keep the defaults of `Track`.
        for (size_t i = 2; i < values.Size(); i += 2) {
            const std::string& name = values[i];
            if (name == "level") track.level = values.Number(i + 1);
            else if (name == "pan") track.instrument.pan = values.Number(i + 1);
            else if (name == "room") track.instrument.reverb = values.Number(i + 1);
            else if (name == "around") track.centre = NotePitch(values[i + 1]);
            else if (name == "gate") track.gate = values.Number(i + 1);
            else if (name == "strum") track.strum = values.Number(i + 1);
            else throw std::runtime_error("unknown setting of a track: " + name);
        }
        song.tracks.push_back(track);
    }

    void StartSection(const Tokens& values) {
        Section section;
        if (values.Size() > 1) {
            if (values[1] != "like") throw std::runtime_error("expected: section NAME like OTHER");
            // The section is copied as it is at this point: the other one must be defined above,
            // and rows added to it later don't show up here.
            section = LookUp(sections, values[2], "section");
            for (const auto& [name, bars] : section.rows) section.isInherited[name] = true;
        }
        currentSection = values[0];
        sections[currentSection] = section;
    }

    // A row replaces the one inherited from another section. A second row of the same name continues the first.
    void AddRow(const std::string& name, const std::string& text) {
        // A track must be declared before its first row, because the names are checked while
        // reading.
        const bool isRow =
            name == "chords" || std::any_of(song.tracks.begin(), song.tracks.end(),
                                            [&](const Track& track) { return track.name == name; });
        if (!isRow || currentSection.empty()) throw std::runtime_error("unknown keyword: " + name);
        Section& section = sections[currentSection];
        Bars& bars = section.rows[name];
        // A copied row is emptied once, by the first line that writes to it. That line also clears
        // the mark, so the next line of this name adds its bars to the new ones instead of erasing
        // them.
        if (std::exchange(section.isInherited[name], false)) bars.clear();
        // "like" takes over the current bars of another row in this section and drops those this
        // row had, even ones from earlier lines.
        if (const Tokens values(text); values[0] == "like") {
            bars = LookUp(section.rows, values[1], "row");
            return;
        }
        for (const std::string& bar : Split(text, '|')) {
            const Tokens tokens(bar);
            // With a pattern of two bars, a row that names it and then has one bar of notes
            // becomes three bars. The bars of a pattern are inserted as they are, so a pattern's
            // name inside another pattern isn't expanded.
            const auto pattern = tokens.Size() == 1 ? patterns.find(tokens[0]) : patterns.end();
            if (pattern == patterns.end()) bars.push_back(bar);
            else bars.insert(bars.end(), pattern->second.begin(), pattern->second.end());
        }
    }

    void AppendSection(const std::string& name) {  // to the end of the song
        const auto& rows = LookUp(sections, name, "section").rows;
        const Bars& chords = LookUp(rows, "chords", "row");
        // Saved before the chords advance `song.length`. They must all be in place before the
        // tracks follow, because `AddNotes` asks `ChordAt` for the chord under each note.
        const double start = song.length;
        for (const std::string& bar : chords) {
            const Tokens names(bar);
            for (size_t i = 0; i < names.Size(); ++i)
                song.chords.push_back(ParseChord(names[i], song.length + song.beatsPerBar * i / names.Size()));
            song.length += song.beatsPerBar;
        }
        for (Track& track : song.tracks) {
            const auto row = rows.find(track.name);
            if (row == rows.end()) continue;
            if (row->second.size() > chords.size())
                throw std::runtime_error("section " + name + ", " + track.name + ": more bars than chords");
            for (size_t bar = 0; bar < chords.size(); ++bar) {
                const std::string& text = row->second[bar % row->second.size()];  // short rows repeat
                const double beat = start + bar * song.beatsPerBar;
                try {
                    if (track.instrument.name == "drums") AddDrums(track, text, beat);
                    else AddNotes(track, text, beat);
                } catch (const std::exception& error) {
                    throw std::runtime_error("section " + name + ", " + track.name + ", bar " +
                                             std::to_string(bar + 1) + ": " + error.what());
                }
            }
        }
    }

    void AddDrums(Track& track, const std::string& text, double start) const {
        for (const std::string& name : Tokens(text)) {  // several grooves in a bar play at the same time
            if (name == ".") continue;
            for (const auto& [pitch, steps] : LookUp(grooves, name, "groove")) {
                // Each drum divides the bar by its own number of characters, so one with 8 steps
                // and one with 12 can share a groove: in 4/4 their steps last 0.5 beats and a
                // third of a beat.
                const double step = song.beatsPerBar / steps.size();
                for (size_t i = 0; i < steps.size(); ++i) {  // loud, normal and soft hits; anything else is a rest
                    const int velocity = steps[i] == 'X'   ? 112
                                         : steps[i] == 'x' ? 84
                                         : steps[i] == 'o' ? 52
                                                           : 0;
                    if (velocity)
                        track.notes.push_back({start + i * step, step, pitch, velocity, /*gate=*/1});
                }
            }
        }
    }

    void AddNotes(Track& track, const std::string& text, double start) const {
        double position = 0, length = 1;
        size_t chordSize = 0;  // notes in the last chord; 0 at the start of the bar and after a rest
        for (const std::string& token : Tokens(text)) {
            // Returning here skips the check of the length below, so "." fills a bar in any meter.
            if (token == ".") return;  // a bar of rest
            std::string note = token;
            // The start of a bar is accented, the other pulses a little less.
            int velocity = position == 0 ? 92 : std::fmod(position, song.pulse) == 0 ? 86 : 78;
            double gate = track.gate;
            // Each "!" counts: on beat 1 of a 4/4 bar, one raises 86 to 104. On the first note,
            // two give 92 + 36 = 128, which `RenderTrack` limits to 127. A track's gate below 0.45
            // stays as it is.
            for (; note.size() > 1 && (note.back() == '!' || note.back() == '*'); note.pop_back()) {
                if (note.back() == '!') velocity += 18;  // accented
                else gate = std::min(gate, 0.45);        // short
            }
            const auto slash = note.find('/');
            const std::string name = note.substr(0, slash);
            // Without a slash, the length of the token before still holds, so a run of eighth
            // notes needs "/8" only once.
            if (slash != std::string::npos) length = ParseLength(note.substr(slash + 1));
            // `chordSize` is kept, so that a second "-" extends the whole chord again. The check
            // against the size of `track.notes` covers a track that has no notes yet.
            if (name == "-") {
                // "-" holds the last note or chord for longer. At the start of a bar or after a rest, it extends only
                // one note of a chord.
                for (size_t i = 0; i < std::max<size_t>(chordSize, 1) && i < track.notes.size(); ++i)
                    track.notes[track.notes.size() - 1 - i].length += length;
            } else if (name == "r") {
                chordSize = 0;
            } else {
                chordSize = 0;
                // The notes of a chord get the same start and stand next to each other in the
                // list. `RenderTrack` relies on this to strum them: it adds the delay while the
                // start stays the same as that of the note before.
                for (const std::string& part : Split(name, '+'))
                    for (int pitch : ParseNote(part, song.ChordAt(start + position), track.centre)) {
                        track.notes.push_back({start + position, length, pitch, velocity, gate});
                        ++chordSize;
                    }
            }
            position += length;
        }
        // Sums of triplet lengths aren't exact, hence the tolerance. A real mistake, such as a
        // missing eighth note, is off by 0.5 beats and is reported.
        if (std::abs(position - song.beatsPerBar) > 1e-6) {
            std::ostringstream message;
            message << "lasts " << position << " beats instead of " << song.beatsPerBar << ":" << text;
            throw std::runtime_error(message.str());
        }
    }

    Song song;
    std::map<std::string, Bars> patterns;                       // bars that rows can use by name
    std::map<std::string, std::map<int, std::string>> grooves;  // by name and drum pitch: "x..x..x."
    std::map<std::string, Section> sections;
    std::vector<std::string> form;  // the names of the sections, in playing order
    // Empty until the first `section` line, which is how `AddRow` notices a row outside a section.
    std::string currentSection;
};

}

Song ParseSong(const std::string& text) { return Parser().Parse(text); }
