/*
 * Builds the page that fits an item's type and fills it before handing it back. A table leads from
 * the type to a function that adds the page to the parent: Make for pages that take their data
 * through SetData, MakeReminder for the one that takes it through SetDataSLT.
 */
#include "placement/screens/MakePage.h"

#include "placement/screens/ScreenStartingLevelInfoOptions.h"
#include "placement/screens/ScreenStartingLevelInfoPrimary.h"
#include "placement/screens/ScreenStartingLevelProgress.h"
#include "placement/screens/ScreenStartingLevelQuestion.h"
#include "placement/screens/ScreenStartingLevelReminder.h"

#include <map>

namespace Tavro::UI {

template<class Page>
static Screen& Make(Node& parent, ScreenStartingLevelBase::Data data) {
    auto& page = Build(parent).Add<Page>();
    page.SetData(std::move(data));
    return page;
}

static Screen& MakeReminder(Node& parent, ScreenStartingLevelBase::Data data) {
    auto& page = Build(parent).Add<ScreenStartingLevelReminder>();
    page.SetDataSLT(std::move(data));
    return page;
}

Screen& MakePage(Node& parent, ScreenStartingLevelBase::Data data) {
    using Type = Model::InfoFlowItemType;
    using Maker = Screen& (*)(Node&, ScreenStartingLevelBase::Data);
    static const std::map<Type, Maker> makers{
        {Type::InfoPrimary, Make<ScreenStartingLevelInfoPrimary>},
        {Type::InfoOption, Make<ScreenStartingLevelInfoOptions>},
        {Type::ImagePrimary, Make<ScreenStartingLevelImagePrimary>},
        {Type::ImageOption, Make<ScreenStartingLevelImageOptions>},
        {Type::LevelQuestion, Make<ScreenStartingLevelQuestion>},
        {Type::Radial, Make<ScreenStartingLevelRadial>},
        {Type::Reminder, MakeReminder},
        {Type::IconOption, Make<ScreenStartingLevelIconOptions>},
        {Type::IconPrimary, Make<ScreenStartingLevelIconPrimary>},
        {Type::Programme, Make<ScreenStartingLevelProgramme>},
    };
    // The item must have a type, and one from the table: `at` throws std::out_of_range for others.
    // The function is looked up before `data` moves into its parameter, so the type can still be
    // read.
    return makers.at(*data.question.type)(parent, std::move(data));
}

} // namespace Tavro::UI
