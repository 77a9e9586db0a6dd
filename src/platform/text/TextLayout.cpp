#include "platform/text/TextLayout.h"

#include <algorithm>
#include <iterator>
#include <limits>

#include "platform/base/Utf8.h"
#include "platform/text/Fonts.h"
#include "platform/text/Markup.h"

namespace {
// In scripts without spaces, the translated texts contain a zero-width space wherever a line may break, except after
// punctuation.
constexpr char32_t ZeroWidthSpace = 0x200b, IdeographicSpace = 0x3000, NoBreakSpace = 0xa0;

bool IsIn(char32_t character, std::u32string_view characters) {
    return characters.find(character) != characters.npos;
}
bool IsThai(char32_t character) { return character >= 0xe00 && character < 0xe80; }
bool IsAsciiLetter(char32_t character) {
    return (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z');
}
bool MayBreak(char32_t before, char32_t after) {
    if (before == ZeroWidthSpace || before == '\n') return true;
    if (after == ' ' || after == ZeroWidthSpace || after == '\n')
        return false;  // these belong to the word before them
    if (before == ' ') return true;
    if (before == '-') return IsAsciiLetter(after);  // "5-10" stays on one line
    return IsIn(before, U"、。，！？：；") && !IsIn(after, U"、。，！？：；」』）”…");
}

// Whether a speaker would pause here. Thai has no full stop; a space between two words ends a clause.
bool IsPause(char32_t lastVisible, char32_t before, char32_t after) {
    return IsIn(lastVisible, U".!?…,;:。！？、，；：") ||
           (before == ' ' && IsThai(lastVisible) && IsThai(after));
}

// The first letter in the text that isn't Latin, or 0. It tells Fonts::FaceFor which face suits the digits and Latin
// letters beside it. The gap from 0x1e00 to 0x3040 leaves out Vietnamese letters, punctuation and symbols.
char32_t FirstNonLatin(const std::vector<MarkupSpan>& spans) {
    for (const MarkupSpan& span : spans)
        for (std::string_view rest = span.text; !rest.empty();)
            if (char32_t character = TakeCharacter(rest);
                (character >= 0x370 && character < 0x1e00) || character > 0x3040)
                return character;
    return 0;
}

// The Chinese characters of a text share a face if there is one that has them all. Otherwise the name 王小龙 would look
// uneven, because the Japanese face lacks its last character. Returns a character that has such a face, or 0.
constexpr char32_t ChineseStart = 0x3400;
char32_t ChineseSample(const std::vector<MarkupSpan>& spans) {
    std::u32string characters;
    for (const MarkupSpan& span : spans)
        for (std::string_view rest = span.text; !rest.empty();)
            if (char32_t character = TakeCharacter(rest); character >= ChineseStart) characters += character;
    auto sample = std::ranges::find_if(characters, [&](char32_t candidate) {
        const int face = Fonts::FaceFor(candidate, true);
        return std::ranges::all_of(characters,
                                   [face](char32_t character) { return Fonts::Has(face, character); });
    });
    return sample == characters.end() ? 0 : *sample;
}

// A part of the text that is never broken. Its trailing spaces are measured separately, because they don't count
// at the end of a line.
struct Word {
    std::vector<TextRun> runs;
    float width = 0, trailingSpace = 0;
    bool endsLine = false;     // '\n' follows
    bool endsAtPause = false;  // a good end for a line
};
using Lines = std::vector<std::vector<const Word*>>;

std::vector<Word> WordsOf(std::string_view markup, const TextFormat& format) {
    std::vector<Word> words(1);
    const std::vector<MarkupSpan> spans = ParseMarkup(markup);
    const char32_t scriptSample = FirstNonLatin(spans), chineseSample = ChineseSample(spans);
    char32_t previous = 0, lastVisible = 0;  // the previous character, and the last one that isn't a space
    for (const MarkupSpan& span : spans) {
        TextRun newRun;
        newRun.size = span.size > 0 ? span.size : format.size;
        newRun.hasOwnColour = span.colour.has_value();
        newRun.colour = span.colour.value_or(Color{});
        bool startsRun = true;
        for (std::string_view rest = span.text; !rest.empty();) {
            std::string_view start = rest;
            char32_t character = TakeCharacter(rest);
            const bool isWideSpace = character == IdeographicSpace;  // Japanese uses this space after ！ and ？
            if (isWideSpace) character = ' ';
            if (previous && MayBreak(previous, character)) {
                words.back().endsAtPause = IsPause(lastVisible, previous, character);
                words.emplace_back();
                startsRun = true;
            }
            previous = character;
            if (character != ' ' && character != ZeroWidthSpace) lastVisible = character;
            if (character == '\n') words.back().endsLine = true;
            if (character == '\n' || character == ZeroWidthSpace || character == '\r') continue;
            auto& runs = words.back().runs;
            const char32_t sample = character >= ChineseStart && chineseSample ? chineseSample : character;
            int face = Fonts::FaceFor(sample, format.isExtraBold || span.bold, scriptSample);
            if (startsRun || runs.back().face != face) {
                newRun.face = face;
                runs.push_back(newRun);
                startsRun = false;
            }
            runs.back().text += isWideSpace                 ? "  "
                                : character == NoBreakSpace ? " "
                                                            : start.substr(0, start.size() - rest.size());
        }
    }
    for (Word& word : words) {
        for (TextRun& run : word.runs) {
            run.width = Fonts::Width(run.text, run.face) * run.size;
            word.width += run.width;
        }
        if (word.runs.empty()) continue;
        const TextRun& last = word.runs.back();
        std::string_view trimmed = last.text;
        trimmed = trimmed.substr(0, trimmed.find_last_not_of(' ') + 1);
        word.trailingSpace = last.width - Fonts::Width(trimmed, last.face) * last.size;
        word.width -= word.trailingSpace;
    }
    return words;
}

// Fills each line with as many words as fit. The words are measured at the original font size: to lay them out at
// half that size, pass twice the width. A `maxWidth` of 0 means unlimited.
Lines BreakLines(const std::vector<Word>& words, float maxWidth) {
    Lines lines(1);
    float width = 0;
    for (const Word& word : words) {
        bool mustBreak = !lines.back().empty() && lines.back().back()->endsLine;
        if (mustBreak || (!lines.back().empty() && maxWidth > 0 && width + word.width > maxWidth)) {
            lines.emplace_back();
            width = 0;
        }
        lines.back().push_back(&word);
        width += word.width + word.trailingSpace;
    }
    bool isLastEmpty = lines.back().size() == 1 && lines.back()[0]->runs.empty();
    if (isLastEmpty && lines.size() > 1) lines.pop_back();
    return lines;
}

float WidthOf(const std::vector<const Word*>& line) {
    float width = 0;
    for (const Word* word : line) width += word->width + word->trailingSpace;
    return line.empty() ? 0 : width - line.back()->trailingSpace;
}
bool Fits(const std::vector<Word>& words, int maxLines, float width) {
    auto lines = BreakLines(words, width);
    return std::ssize(lines) <= maxLines &&
           std::ranges::all_of(lines, [&](auto& line) { return WidthOf(line) <= width; });
}

// Moves the line breaks of a text whose lines are as full as possible, but keeps the number of lines. Centred lines
// look best if they are about equally wide, and read best if they end where a speaker would pause.
Lines Balance(const Lines& filled, float maxWidth) {
    std::vector<const Word*> words;
    for (auto& line : filled) words.insert(words.end(), line.begin(), line.end());
    const size_t count = filled.size();
    const float meanWidth = WidthOf(words) / static_cast<float>(count),
                noPausePenalty = 0.2f * meanWidth * meanWidth;

    struct Best {  // the best way to break the first words of the text into a number of lines
        float cost = std::numeric_limits<float>::max();
        size_t from = 0;  // the first word of the last line
    };
    // best[number of lines][number of words]
    std::vector<std::vector<Best>> best(count + 1, std::vector<Best>(words.size() + 1));
    best[0][0].cost = 0;
    for (size_t line = 1; line <= count; ++line)
        for (size_t from = line - 1; from < words.size(); ++from) {
            const float costBefore = best[line - 1][from].cost;
            // Skips this if the words before `from` can't be broken into exactly `line - 1` lines.
            if (costBefore == Best{}.cost) continue;
            float width = 0;
            for (size_t to = from; to < words.size(); ++to) {
                const Word& last = *words[to];
                if (to > from && maxWidth > 0 && width + last.width > maxWidth) break;
                const float lineWidth = width + last.width;
                const bool endsAtPause = last.endsAtPause || last.endsLine || to + 1 == words.size();
                // The sum of the squared widths is smallest if all lines are equally wide.
                const float cost = costBefore + lineWidth * lineWidth + (endsAtPause ? 0 : noPausePenalty);
                if (Best& entry = best[line][to + 1]; cost < entry.cost) entry = {cost, from};
                if (last.endsLine) break;
                width = lineWidth + last.trailingSpace;
            }
        }

    Lines lines(count);
    for (size_t line = count, end = words.size(); line > 0; --line) {
        const size_t from = best[line][end].from;
        lines[line - 1].assign(words.begin() + static_cast<long>(from), words.begin() + static_cast<long>(end));
        end = from;
    }
    return lines;
}

float HeightOf(const std::vector<const Word*>& line, const TextFormat& format) {
    float size = 0;
    for (const Word* word : line)
        for (const TextRun& run : word->runs) size = std::max(size, run.size);
    return (size > 0 ? size : format.size) * format.lineHeight;
}

// Adds a run to a line. If it looks like the last one, the two are merged.
void Append(std::vector<TextRun>& runs, const TextRun& run) {
    if (runs.empty()) return runs.push_back(run);
    TextRun& last = runs.back();
    if (last.face == run.face && last.size == run.size && last.hasOwnColour == run.hasOwnColour &&
        last.colour == run.colour) {
        last.text += run.text;
        last.width += run.width;
    } else {
        const float x = last.x + last.width;
        runs.push_back(run);
        runs.back().x = x;
    }
}
}

std::string StripMarkup(std::string_view markup) {
    std::string text;
    for (const MarkupSpan& span : ParseMarkup(markup)) text += span.text;
    return text;
}

TextLayout LayOutText(std::string_view markup, const TextFormat& format) {
    std::vector<Word> words = WordsOf(markup, format);
    Vec2 maxSize = format.maxBounds;
    if (format.preferredWidth > 0 && Fits(words, format.preferredLines, format.preferredWidth))
        maxSize.x = format.preferredWidth;
    Lines lines;
    float size = format.size, scale = 1;
    for (;; size -= 0.5f) {  // shrinks the font until the text fits
        scale = size / format.size;
        lines = BreakLines(words, maxSize.x / scale);
        float width = 0, height = 0;
        for (auto& line : lines) {
            width = std::max(width, WidthOf(line));
            height += HeightOf(line, format);
        }
        // A slight excess isn't visible.
        bool fits = (maxSize.x <= 0 || width * scale <= maxSize.x + 0.5f) &&
                    (maxSize.y <= 0 || height * scale <= maxSize.y + 2);
        if (fits || format.minSize <= 0 || size - 0.5f < format.minSize) break;
    }
    // Uses `maxBounds`: a line may exceed the preferred width a little if it then ends at a pause.
    if (format.align == Align::Centre && lines.size() > 1) lines = Balance(lines, format.maxBounds.x / scale);

    TextLayout layout;
    const float alignFactor = AlignFactor(format.align);
    float height = 0, widest = 0;
    for (auto& line : lines) height += HeightOf(line, format) * scale;
    float top = height / 2;
    for (auto& line : lines) {
        float lineHeight = HeightOf(line, format) * scale;
        auto& lineLayout = layout.lines.emplace_back();
        lineLayout.width = WidthOf(line) * scale;
        widest = std::max(widest, lineLayout.width);
        lineLayout.position = {-lineLayout.width * alignFactor, top - lineHeight / 2};
        top -= lineHeight;
        for (const Word* word : line)
            for (TextRun run : word->runs) {
                run.size *= scale;
                run.width *= scale;
                Append(lineLayout.runs, run);
            }
    }
    layout.bounds = {{-widest * alignFactor, -height / 2}, {widest, height}};
    return layout;
}
