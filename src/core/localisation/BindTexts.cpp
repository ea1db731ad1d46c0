/*
 * Registers the text services in the container and gives the default style sheet its named styles.
 * The localisation context is built from the loader and the tag replacers, so all of these must be
 * bound for it to work.
 */
#include "core/localisation/BindTexts.h"

#include "core/localisation/LocalizationContext.h"
#include "core/localisation/LocalizationFetcher.h"
#include "engine/device/Platform.h"
#include "engine/text/TextStyle.h"

namespace Tavro {

void BindTexts(Engine::Container& container) {
    // Each id gets a replacer built here with its own tag table; whoever injects a TagReplacer
    // picks the table through the id.
    const auto bindReplacer = [&](const char* id, TagReplacer replacer) {
        container.Bind<TagReplacer>(id).To(std::make_shared<TagReplacer>(replacer));
    };
    bindReplacer("", TagReplacer(TagTables::standard));
    bindReplacer("strip", TagReplacer::Strip(TagTables::standard));
    bindReplacer("legacy", TagReplacer(TagTables::legacy));
    bindReplacer("questionnaire", TagReplacer(TagTables::questionnaire));
    bindReplacer("readingComprehension", TagReplacer(TagTables::readingComprehension));

    // A desktop gets the sink that writes "en.json". Elsewhere the missing texts stay in memory
    // until someone calls Take.
    container.Bind<MissingTranslationsSink>().By<MissingTranslationsSink>(
        [](Engine::Container& c) -> std::shared_ptr<MissingTranslationsSink> {
            if (c.Get<Engine::Platform>()->IsDesktop()) return c.New<MissingTranslationsSinkPlatform>();
            return c.New<MissingTranslationsSinkImpl>();
        });
    container.Bind<MoStreamLoader>().One();
    container.Bind<LocalizationFetcher>().One();
    // The constructor reads the English catalogue through the loader and injects the TagReplacer,
    // both bound above.
    container.Bind<LocalizationContext>().One().Eager();

    // Replaced tags, markdown and the backend's texts name these.
    auto& styles = Engine::StyleSheet::Default();
    // Styles are found by name, so a renamed one would no longer reach the texts that use it.
    styles.Set("SemiBold", "<font-weight=600>");
    styles.Set("ReadingBold", "<font-weight=600>");
    styles.Set("Italic", "<i>");
    styles.Set("Text_Paragraph_Blue__Regular", "<color=#007AFF><font-weight=400>");
}

} // namespace Tavro
