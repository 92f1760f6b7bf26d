#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "engine/render/DrawList.h"
#include "engine/scene/World.h"
#include "engine/text/DistanceField.h"
#include "engine/text/Font.h"
#include "engine/text/Text.h"

using namespace engine;

/// What the timer costs in a frame in which it shows other digits.
static void TextThatChangesEveryFrame(benchmark::State& state) {
    Text& text = GameObject::Create("Timer").AddComponent<Text>();
    text.Font = "digits";
    int hundredths = 0;
    for (auto _ : state) {
        hundredths = (hundredths + 1) % 6000;
        text.Content = fmt::format("{:02}.{:02}", hundredths / 100, hundredths % 100);
        DrawList list;
        text.Submit(list);
    }
    Destroy(&text.Owner());
}
BENCHMARK(TextThatChangesEveryFrame)->Unit(benchmark::kMicrosecond);

static void ParagraphShrunkToItsBox(benchmark::State& state) {
    std::string words;
    while (words.size() < 500) words += "Cut the last red wire unless the serial number is odd. ";
    const TextStyle style{.Font = "book", .Size = 0.02f, .MinSize = 0.002f, .Box = {0.2f, 0.1f}, .WordWrap = true};
    for (auto _ : state) benchmark::DoNotOptimize(TextLayout::Of(words, style));
}
BENCHMARK(ParagraphShrunkToItsBox)->Unit(benchmark::kMicrosecond);

/// The one-off cost of a curved letter, at the atlas's scale.
static void GlyphAtFirstSight(benchmark::State& state) {
    const TextLayout::Letter letter = TextLayout::Of("S", {}).Letters[0];
    for (auto _ : state) {
        std::vector<Typeface::Edge> outline = letter.Face->OutlineOf(letter.Glyph);
        for (Typeface::Edge& edge : outline) edge = {edge.From * 80.0f, edge.To * 80.0f};
        benchmark::DoNotOptimize(DistanceField::Of(outline, 0, Vec2(2048)));
    }
}
BENCHMARK(GlyphAtFirstSight)->Unit(benchmark::kMicrosecond);
