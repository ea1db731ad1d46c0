#pragma once

#include "engine/net/Http.h"
#include "model/record/Any.h"

#include <type_traits>

namespace Tavro::Model {
struct FeatureFlagRequest;
struct Untyped; ///< stands in the table of operations for any JSON value
} // namespace Tavro::Model

namespace Tavro::Api {

/// What an operation's answer is held in.
template<class R>
using Answer = std::conditional_t<std::is_same_v<R, Model::Untyped>, Model::Any, Model::Ref<R>>;

/// A JSON body. It is written when it is made, so later changes to the record don't reach it and every
/// attempt sends the same bytes. An absent record gives no body, and one that was written before is taken as
/// it is.
template<class R>
class Body {
public:
    Body() = default;
    Body(std::nullptr_t) {}
    Body(Engine::SharedBytes written) : json(std::move(written)) {}
    Body(const Answer<R>& value) {
        if (!value) return;
        if constexpr (std::is_same_v<R, Model::Untyped>)
            json = Engine::ShareBytes(value.Json());
        else
            json = Engine::ShareBytes(ToWire(*value));
    }

    const Engine::SharedBytes& Json() const { return json; }

private:
    Engine::SharedBytes json;
};

// Parameters of the operations that take more or other than one body. Absent ones are left out of the
// request; required ones are checked before anything is sent.

struct NoParameters {};

struct FeatureFlagParameters {
    Model::Text feature;                  ///< required
    Body<Model::FeatureFlagRequest> body; ///< required
};

struct ConfigParameters {
    Model::Text version;
    Model::Text manufacturer;
    Model::Text model;
    Model::Text osLanguage;
    Model::Text campaignId;
    Model::Text versionId;
};

struct QuestionnaireParameters {
    Model::Text version;
    Model::Text uiLanguage;
    Model::Text uuid;
};

struct QuestionnaireOldParameters {
    Model::Text uuid;
};

struct VokonParameters {
    Engine::SharedBytes audioSample; ///< required: a 16-bit PCM WAV recording
    Model::Text metaData;
    Model::Text vokonMetaData; ///< `ToJson` of a `VokonMetaData`
};

struct TranscriptionParameters {
    Engine::SharedBytes audioSample; ///< required: a 16-bit PCM WAV recording
    Model::Text vokonMetaData;       ///< required: `ToJson` of a `VokonMetaData`
};

} // namespace Tavro::Api
