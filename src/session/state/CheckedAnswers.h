#pragma once

namespace Tavro::Model {
struct DashboardResponse;
struct PersonalizedDashboardResponse;
struct PersonalizedDashboardV3Response;
struct SLTDashboardResponse;
struct WeekOnePersonalizedDashboardResponse;
} // namespace Tavro::Model

namespace Tavro {

// Makes a dashboard what pages and lessons are built from: every part is there, lists have no holes, and what
// is chosen is one of them. Progress isn't negative and has a denominator of 1 at least, and no last day or
// week comes before its first. Whatever had to be mended is told as a warning.
//
// An answer that has nothing to show isn't a dashboard: these functions throw.
void CheckAnswer(Model::DashboardResponse& answer);
void CheckAnswer(Model::PersonalizedDashboardResponse& answer);
void CheckAnswer(Model::PersonalizedDashboardV3Response& answer);
/// Keeps the first week only if it has steps and says which one is next. Without it the programme counts.
void CheckAnswer(Model::WeekOnePersonalizedDashboardResponse& answer);
/// Mends nothing.
void CheckAnswer(Model::SLTDashboardResponse& answer);

} // namespace Tavro
