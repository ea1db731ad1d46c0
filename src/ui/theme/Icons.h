#pragma once

/// Material icons by what they say in this app.
namespace Tavro::UI::Icons {

inline constexpr auto back = "arrow_back";
inline constexpr auto close = "close"; ///< leave lesson, exit
inline constexpr auto menu = "menu";
inline constexpr auto goal = "flag";
inline constexpr auto skip = "skip_next";
inline constexpr auto result = "arrow_forward";  ///< between a thing and what came of it
inline constexpr auto forward = "chevron_right"; ///< a row that leads on
inline constexpr auto more = "expand_more";      ///< opens what it stands beside
inline constexpr auto slideToCancel = "chevron_left";
inline constexpr auto settings = "settings";
inline constexpr auto help = "forum";

inline constexpr auto listen = "volume_up";
inline constexpr auto replay = "replay"; ///< own voice
inline constexpr auto play = "play_arrow";
inline constexpr auto pause = "pause";
inline constexpr auto slowDown = "slow_motion_video";
inline constexpr auto record = "mic";

inline constexpr auto hint = "lightbulb_outline";
inline constexpr auto tip = "lightbulb";
inline constexpr auto translate = "translate";
inline constexpr auto undo = "undo";
inline constexpr auto tryAgain = "refresh";
inline constexpr auto tap = "touch_app";

inline constexpr auto right = "check";
inline constexpr auto rightDisc = "check_circle";
inline constexpr auto wrong = "close";
inline constexpr auto error = "error";
inline constexpr auto warning = "priority_high";
inline constexpr auto showPassword = "visibility";
inline constexpr auto hidePassword = "visibility_off";
inline constexpr auto locked = "lock";
inline constexpr auto takesTime = "schedule";
inline constexpr auto star = "star";
inline constexpr auto goalReached = "emoji_events";

inline constexpr auto vocabulary = "style";
inline constexpr auto grammar = "extension";
inline constexpr auto reading = "menu_book";
inline constexpr auto writing = "edit";
inline constexpr auto listening = "hearing";
inline constexpr auto speaking = "record_voice_over";
inline constexpr auto revision = "history";
inline constexpr auto rolePlay = "question_answer";

} // namespace Tavro::UI::Icons
