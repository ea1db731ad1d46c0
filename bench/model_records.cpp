// Reading and writing an exercise answer, beside the bare walk of the JSON parser over the same text.
#include "model/content/ExerciseExchange.h"

#include <benchmark/benchmark.h>
#include <simdjson.h>

using namespace Tavro::Model;

namespace {

// An item with five follow-ups, about 30 KB as the backend sends it.
std::string ExerciseAnswer() {
    const auto envelope = [](const std::string& followingItems) {
        std::string steps;
        for (int i = 0; i < 16; ++i)
            steps +=
                std::string(i ? "," : "") +
                R"({"answer":{"target":"Could you tell me the way to the {station}, please?",)"
                R"("translation":"¿Podría decirme cómo llegar a la {estación}, por favor?"},)"
                R"("answerAudio":{"url":"/audio/items/10234/step.mp3"},"placeholder":"Could you tell me",)"
                R"("isUser":true,"options":[{"indices":[0],"text":"station"},{"indices":[],"text":"nation"}]})";
        return R"({"conversation":{"id":"b7c1","exerciseItemId":10234,"followingItems":[)" + followingItems +
               R"(],"sessionProgress":{"current":{"numerator":3,"denominator":12,"unreduced":false}},)"
               R"("profileImage":{"width":300,"height":300,"url":"/images/people/emma.png"},)"
               R"("tip":{"title":"Asking","description":"Start with \"Could you\".","force":false},"steps":[)" +
               steps + "]}}";
    };
    std::string following;
    for (const char* result : {"Correct", "Incorrect", "NearCorrect", "Correct", "Incorrect"})
        following += std::string(following.empty() ? "" : ",") + R"({"result":")" + result +
                     R"(","sessionItem":)" + envelope("") + "}";
    return R"({"sessionItem":)" + envelope(following) + "}";
}

std::size_t Walk(simdjson::ondemand::value value) {
    using simdjson::ondemand::json_type;
    std::size_t size = 0;
    switch (json_type(value.type())) {
    case json_type::object:
        for (auto field : value.get_object()) {
            size += std::string_view(field.unescaped_key()).size();
            size += Walk(field.value());
        }
        return size;
    case json_type::array:
        for (auto element : value.get_array())
            size += Walk(element.value());
        return size;
    case json_type::string: return std::string_view(value.get_string()).size();
    case json_type::number: return double(value.get_double()) > 0;
    case json_type::boolean: return bool(value.get_bool());
    case json_type::null: return value.is_null();
    }
    return size;
}

void BareWalk(benchmark::State& state) {
    const simdjson::padded_string json(ExerciseAnswer());
    simdjson::ondemand::parser parser;
    for (auto _ : state) {
        auto document = parser.iterate(json);
        benchmark::DoNotOptimize(Walk(document.get_value()));
    }
    state.SetBytesProcessed(state.iterations() * json.size());
}
BENCHMARK(BareWalk);

void Read(benchmark::State& state) {
    const auto json = ExerciseAnswer();
    for (auto _ : state)
        benchmark::DoNotOptimize(FromJson<ExerciseResponse>(json));
    state.SetBytesProcessed(state.iterations() * json.size());
}
BENCHMARK(Read);

void Write(benchmark::State& state) {
    const auto json = ExerciseAnswer();
    const auto answer = FromJson<ExerciseResponse>(json);
    for (auto _ : state)
        benchmark::DoNotOptimize(ToWire(answer));
    state.SetBytesProcessed(state.iterations() * json.size());
}
BENCHMARK(Write);

void Compare(benchmark::State& state) {
    const auto answer = FromJson<ExerciseResponse>(ExerciseAnswer());
    const auto copy = Copy(answer);
    for (auto _ : state)
        benchmark::DoNotOptimize(answer == copy);
}
BENCHMARK(Compare);

} // namespace
