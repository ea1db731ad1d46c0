#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "core/text/TextRule.h"

#include <vector>

namespace Tavro {

class LoginState;

/// Fills the placeholders in the texts of flows. Those without a value are left out.
class FlowTags {
public:
    /// Those that only one kind of flow knows, in their order, and then what all share.
    std::string Replace(const std::string& text, std::vector<TextRule> rules) const;

private:
    static constexpr Logger log = LogFactory::Create<FlowTags>();
    Engine::Inject<LoginState> loginState;
    TagReplacer tagReplacer;
};

} // namespace Tavro
