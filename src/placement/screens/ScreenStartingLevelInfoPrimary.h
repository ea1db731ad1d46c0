#pragma once

#include "media/recording/MicrophonePermissions.h"
#include "placement/screens/ScreenStartingLevelBase.h"

namespace Tavro::UI {

/// Tells something. One button leads on.
class ScreenStartingLevelInfoPrimary : public ScreenStartingLevelBase {
public:
    void OnAnimatedIn() override;

protected:
    void BuildTexts(const PageColumn& column) override;
    /// Levels stand out in lines of their own.
    void BuildParagraph(const PageColumn& column, const std::string& text) override;
    void BuildFoot(Build foot) override;

private:
    bool IsSkillLevelList() const { return HasStyle(StyleAttributeType::SkillLevelList); }
    bool IsCompletion() const { return HasStyle(StyleAttributeType::CompletionScreen); }
    float AboveTexts() const override;
    BoxStyle Page() const override;
    void BuildCompletion(const PageColumn& column);
    void BuildSkillLevels(const PageColumn& column);
    void AskForMicrophone();

    Inject<MicrophoneRequest> microphoneRequest;
    Inject<MicrophonePermissions> microphonePermissions;
};

/// The same below a picture.
class ScreenStartingLevelImagePrimary : public ScreenStartingLevelInfoPrimary {
    bool HasPicture() const override { return true; }
};

/// The same below a small drawing.
class ScreenStartingLevelIconPrimary : public ScreenStartingLevelInfoPrimary {
    void BuildTexts(const PageColumn& column) override;
};

} // namespace Tavro::UI
