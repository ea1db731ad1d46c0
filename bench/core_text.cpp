/*
 * Measures three costs of handling text: parsing a whole catalogue, looking up one string in it,
 * and aligning a typed answer with the right one. The first two share a made-up catalogue, which
 * is built before the timed loops.
 */
#include "core/localisation/BindTexts.h"
#include "core/localisation/LocalizationContext.h"
#include "core/text/NeedlemanWunsch.h"
#include "engine/device/FolderFiles.h"

#include "../tests/core/localisation/CatalogueFile.h"

#include <benchmark/benchmark.h>

namespace Tavro {
namespace {

constexpr const char* sentence = "Listen to the sentence and write down the words you hear now";
// Has paired tags and a lone [br], where the sentence has none, so the two lookups show what
// markup adds.
constexpr const char* paragraph =
    "[b]Present simple[/b][br]Use it for habits: I [mainverb]drink[/mainverb] coffee every morning, and my "
    "sister [highlight]drinks[/highlight] tea. After he, she and it the verb ends in [wrong]s[/wrong].";

std::string Catalogue() {
    std::vector<std::pair<std::string, std::string>> texts = {{sentence, sentence}, {paragraph, paragraph}};
    // The two measured texts come first, so the filler runs from number 2 to number 2999. Both are
    // keys of the catalogue, so GetString asks for texts that are there.
    while (texts.size() < 3000)
        texts.emplace_back("Text number " + std::to_string(texts.size()) +
                               " of the catalogue, of common length",
                           "Texto número " + std::to_string(texts.size()) + " del catálogo, de largo común");
    return Testing::CatalogueFile(texts);
}

void LoadCatalogue(benchmark::State& state) {
    const auto file = Catalogue();
    for (auto _ : state)
        benchmark::DoNotOptimize(MoCatalogue(file));
}
BENCHMARK(LoadCatalogue)->Unit(benchmark::kMicrosecond);

void GetString(benchmark::State& state, const char* text) {
    const auto folder = std::filesystem::temp_directory_path() / "tavro-bench-strings";
    Engine::FolderFiles files(folder);
    // Written before anything is bound or fetched, so that the catalogue is in the folder when the
    // context looks for it.
    files.Write("en.mo", Catalogue());
    Engine::FolderAssets assets({folder});
    MissingTranslationsSinkImpl missing;
    Engine::Container container;
    container.Bind<Engine::Assets>().To(assets);
    container.Bind<Engine::Files>().To(files);
    BindTexts(container);
    container.Bind<MissingTranslationsSink>().To(missing);
    const auto& context = *container.Get<LocalizationContext>();
    for (auto _ : state)
        benchmark::DoNotOptimize(context.GetString(text));
    // Both captures use this same folder, one after the other, and each leaves nothing for the
    // next.
    std::filesystem::remove_all(folder);
}
BENCHMARK_CAPTURE(GetString, Sentence, sentence);
BENCHMARK_CAPTURE(GetString, ParagraphWithTenTags, paragraph);

// The two differ by an extra word, misspelt and wrong words, a missing comma and another ending,
// so the alignment needs gaps as well as replacements.
void AlignAnswers(benchmark::State& state) {
    const std::string typed =
        "Yesterday I have went to the markt with my sister and we buyed too many oranges.";
    const std::string target =
        "Yesterday I went to the market with my sister, and we bought too many oranges!!";
    for (auto _ : state)
        benchmark::DoNotOptimize(NeedlemanWunsch::Compare(typed, target));
}
BENCHMARK(AlignAnswers)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace Tavro
