/*
 * Turns a string with markup into a texture in two cached steps. Layout arranges the lines for
 * Draw, Bounds and ShownFontSize, and Draw renders them at a resolution that suits the current
 * scale. Both steps compare their inputs with those in `cache`, so fields can change at any time
 * without a notification. Draw has to call Layout first, because a new layout discards the
 * texture.
 */
#include "platform/widgets/Text.h"

#include <algorithm>
#include <span>
#include <utility>

#include "platform/draw/Painter.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Translations.h"

REGISTER_COMPONENT(Text);

std::span<const std::string_view> NamesOf(Align) {
    static constexpr std::string_view names[]{"Left", "Centre", "Right"};
    return names;
}

// Clears the key because CurrentText prefers it to `text`.
void Text::SetText(std::string newText) {
    wasSet = true;  // for ShowsSampleText()
    textKey.clear();
    text = std::move(newText);
}

// An empty key brings back `text`.
void Text::SetTextKey(std::string_view newTextKey, std::vector<std::string> newValues) {
    textKey = newTextKey;
    values = std::move(newValues);
}

std::string Text::CurrentText() const {
    return textKey.empty() ? text : Translations::Format(Translate(textKey), values);
}
std::string Text::PlainText() const { return StripMarkup(CurrentText()); }

// The result refers to the cache, so a later call that finds changed inputs overwrites it.
const TextLayout& Text::Layout() const {
    TextFormat format{.size = fontSize,
                      .minSize = minFontSize,
                      .lineHeight = lineHeight,
                      .maxBounds = node().size,
                      .preferredWidth = preferredWidth,
                      .preferredLines = preferredLines,
                      .align = align,
                      .isExtraBold = heavy};
    if (format.maxBounds == Vec2{}) format.maxBounds.x = preferredWidth;  // the node has no size
    int translationsVersion = Texts().version;
    std::string markup = CurrentText();
    if (cache.text == markup && cache.format == format && cache.translationsVersion == translationsVersion)
        return cache.layout;
    cache.layout = LayOutText(markup, format);
    cache.text = std::move(markup);
    cache.format = format;
    cache.translationsVersion = translationsVersion;
    // Draw compares only appearance and scale, so it would keep showing the old text if the
    // texture stayed.
    cache.texture = {};
    return cache.layout;
}

// Zero on a node without a size, whatever the pivot.
Vec2 Text::LayoutOrigin() const { return (Vec2{AlignFactor(align), 0.5f} - node().pivot) * node().size; }

void Text::Draw(Painter& painter) {
    const TextLayout& layout = Layout();
    // Alpha is left out of the comparison, so fading a text doesn't render it again.
    TextAppearance appearance{node().colour.WithAlpha(1), outline, visibleCharacters};
    if (!painter.IsVisible({layout.bounds.origin + LayoutOrigin(), layout.bounds.size})) return;
    float scale = painter.PixelsPerUnit(), renderedScale = cache.pixelsPerUnit;
    // While the scale is animated, the texture is scaled instead of rendering the text again in each frame. A
    // text that grows from nothing is rendered once, at full size: PixelsPerCanvasUnit ignores the node's scale.
    const bool isSteady = std::exchange(cache.lastDrawnScale, scale) == scale;
    // A texture rendered at scale 2 serves up to 2.4. Below 1.6 it serves only while the scale
    // keeps changing; the first frame with an unchanged scale renders a smaller one.
    const bool isSharp = scale <= renderedScale * 1.2f && (scale >= renderedScale * 0.8f || !isSteady);
    if (!cache.texture || cache.appearance != appearance || !isSharp) {
        if (scale <= 0) return;
        if (!isSteady) scale = std::max(scale, painter.PixelsPerCanvasUnit());
        TextPicture picture = RenderText(layout, appearance, scale);
        cache.texture = picture.pixels.width > 0 ? Texture(picture.pixels) : Texture();
        cache.destination = picture.destination;
        cache.appearance = appearance;
        cache.pixelsPerUnit = scale;
    }
    // The texture already has the node's colour. Only its alpha is applied here.
    painter.DrawTexture(cache.texture, {cache.destination.origin + LayoutOrigin(), cache.destination.size},
                        {.usesNodeColour = false});
}

// Starts from `fontSize`, so a text without runs returns that, and larger runs don't raise the
// result.
float Text::ShownFontSize() const {
    float size = fontSize;
    for (auto& line : Layout().lines)
        for (const TextRun& run : line.runs) size = std::min(size, run.size);
    return size;
}

bool Text::Bounds(Rect& bounds) const {
    bounds = Layout().bounds;
    bounds.origin += LayoutOrigin();
    return true;
}

void Text::Fields(FieldList& f) {
    // `values` isn't listed here, so only SetTextKey can fill the placeholders.
    f("textKey", textKey);
    f("text", text);
    f("fontSize", fontSize);
    f("heavy", heavy);
    f("outline", outline);
    f("align", align);
    f("width", preferredWidth);
    f("lines", preferredLines);
    f("smallest", minFontSize);
    f("lineHeight", lineHeight);
    f("visibleCharacters", visibleCharacters);
}
