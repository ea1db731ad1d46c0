/*
 * Keeps a map from English sources to texts, read from the file at the start. Each source that is
 * new to the map is added, and the whole file is written anew.
 */
#include "core/localisation/MissingTranslationsSink.h"

#include "core/util/JsonText.h"

#include <simdjson.h>

namespace Tavro {

namespace {

constexpr std::string_view fileName = "en.json";

} // namespace

MissingTranslationsSinkPlatform::MissingTranslationsSinkPlatform() {
    std::optional<std::string> json;
    try {
        json = files->Read(fileName);
    } catch (const std::exception& error) {
        log.Error(error); // the list begins anew, and the app starts
    }
    if (!json) return;
    simdjson::dom::parser parser;
    simdjson::dom::object texts;
    // Broken JSON, or JSON that isn't an object, leaves the map empty, as a missing file does.
    if (parser.parse(*json).get(texts)) return;
    // Entries whose value isn't a string are left out.
    for (const auto& [source, value] : texts)
        if (std::string_view text; !value.get(text)) values.emplace(source, text);
    log.Verbose("Read " + files->Path(fileName));
}

void MissingTranslationsSinkPlatform::AddTemplate(std::string_view source) {
    // Texts are reported each time they are asked for; this keeps the repeats from writing the
    // file.
    if (values.contains(source)) return;
    log.Debug("Adding new key {key}", source);
    // A new source stands as its own text.
    values.emplace(source, source);
    Save();
}

void MissingTranslationsSinkPlatform::Save() const {
    std::string json = "{";
    for (const auto& [source, text] : values) {
        // Only the opening brace is there before the first entry, so that one gets no comma.
        json += json.size() > 1 ? ",\n" : "\n";
        json += JsonQuoted(source) + ": " + JsonQuoted(text);
    }
    try {
        files->Write(fileName, json + "\n}\n");
        log.Debug("Wrote " + files->Path(fileName));
    } catch (const std::exception& error) {
        log.Error(error); // a full disk mustn't cost the screen its text
    }
}

} // namespace Tavro
