#pragma once

namespace Engine {
class Container;
}

namespace Tavro {

/// Binds the catalogues, the localisation context and the tag replacers: one without an id, and "strip",
/// "legacy", "questionnaire" and "readingComprehension". The device's ports have to be bound already.
void BindTexts(Engine::Container& container);

} // namespace Tavro
