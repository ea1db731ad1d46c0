/*
 * Checks typed texts against the validation rules of model records. The three validators here
 * differ only in the record they choose and the word they log; FollowsRules does the work for
 * them.
 */
#include "client/Validator.h"

#include "core/log/Logger.h"
#include "model/service/ClientValidators.h"

namespace Tavro {

/// Each kind of text has a record whose rules are the backend's own.
template<class Record>
static bool FollowsRules(const Model::Text& input, const char* what) {
    constexpr Logger log = LogFactory::Create<Validator>();
    if (!input) {
        log.Debug("Null {what} is not valid", what);
        return false;
    }
    // The field is called email in all three records, so a first name or a password goes in there
    // too.
    auto violations = Validate(Record{.email = input});
    for (auto& violation : violations)
        log.Verbose("{violation}", violation.message);
    return violations.empty();
}

bool ValidatorName::Validate(const Model::Text& input) const {
    return FollowsRules<Model::ClientValidatorFirstName>(input, "firstname");
}

bool ValidatorEmail::Validate(const Model::Text& input) const {
    return FollowsRules<Model::ClientValidatorEmail>(input, "email");
}

bool ValidatorPassword::Validate(const Model::Text& input) const {
    return FollowsRules<Model::ClientValidatorPassword>(input, "password");
}

} // namespace Tavro
