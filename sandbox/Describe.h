#pragma once

#include "Backend.h"

namespace Tavro::SandboxParts {

Json Picture(const std::string& address);
Json Ratio(std::size_t numerator, std::size_t denominator);

/// What a record says of a lesson, by its name there.
std::string StatusIn(const std::map<std::string, std::string>& record, const std::string& name);
std::string LessonStatus(const Account& account, int lessonId);
std::size_t CompletedLessons(const Account& account, const Course& course);

/// A course as dashboards show it to this learner.
Json DescribeCourse(const Account& account, const Course& course);

Json DescribeGoal(const Account& account, const Goal& goal);

/// The card that starts a lesson on the personalised dashboards.
Json DescribeCard(const Library& library, int lessonId, const std::string& status);

} // namespace Tavro::SandboxParts
