#include "media/pictures/ImageFetcher.h"
#include "media/pictures/ImageLoaderAndroid.h"
#include "media/testing/MediaStage.h"
#include "model/content/Shared.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

const std::string base = "https://content";

TEST(PictureFileName, NamesOnlyWhatCanBeKept) {
    struct Case {
        std::string address;
        std::optional<std::string> name;
        std::string contentBase = base;
    };
    for (auto& c : {
             Case{base + "/images/a/b.png", "_images_a_b.png"},
             Case{"https://elsewhere/b.png", "https:__elsewhere_b.png"},
             Case{"/images/a.png", "_images_a.png", ""},
             Case{base + "/pictures/me.jpg", {}},
             Case{base, {}},
             Case{base + "..", {}},
             Case{".", {}},
             Case{base + "/a\n.png", {}},
             Case{base + "/" + std::string(254, 'a'), "_" + std::string(254, 'a')},
             Case{base + "/" + std::string(255, 'a'), {}},
         })
        EXPECT_EQ(PictureFileName(c.address, c.contentBase), c.name) << c.address;
}

TEST(ImageUrlResolver, KnowsWhereThePicturesLie) {
    MediaStage stage;
    auto& resolver = stage.Get<ImageUrlResolver>();
    EXPECT_EQ(resolver.UrlForImage(Make(Model::Image{.url = "/a.png"})), base + "/a.png");
    EXPECT_EQ(resolver.UrlForImage(Make(Model::Image{.url = "https://b/a.png"})), "https://b/a.png");
    EXPECT_EQ(resolver.UrlForImage(Make(Model::Image{.url = "  "})), "");
    EXPECT_EQ(resolver.UrlForImage(nullptr), "");
    EXPECT_EQ(resolver.UrlForImage("x", "jpg"), base + "/questionnaire/v2/x@3x.jpg");
    EXPECT_EQ(resolver.UrlForQuestionnaireImageId("x"), base + "/questionnaire/x@3x.png");
    EXPECT_EQ(resolver.UrlForQuestionnaireImageId("x", 7), base + "/questionnaire/v2/x@2x.png");
    EXPECT_EQ(resolver.UrlForQuestionnaireCarousel("x"), base + "/questionnaire/v2/x@3x.jpg");
    EXPECT_EQ(resolver.UrlForQuestionnaireTestimonialImage("x"), base + "/questionnaire/v2/x.png");
    EXPECT_EQ(resolver.UrlForStartingLevelTestImageId("https://b/a.png"), "https://b/a.png");
}

/// Asks for pictures as a view does, and notes what comes.
class Pictures : public testing::Test {
protected:
    explicit Pictures(PlatformKind platform = PlatformKind::Desktop) : stage(platform) {
        stage.device.http.otherwise = [](const HttpRequest&) {
            return HttpResponse{.status = 200, .body = PictureFile(30, 20)};
        };
        stage.Get<ImageLoader>();
        Settle();
    }

    bool Ask(const std::string& name, bool isPriority = false) {
        return loader.LoadImagePrioritized(
            Address(name), isPriority,
            [=, this](const std::string&, DisposableSprite sprite) {
                came.push_back(name);
                sprites.push_back(std::move(sprite));
            },
            [=, this](const std::exception_ptr&) { came.push_back(name + " failed"); });
    }
    void GiveBack(const std::string& name) { loader.ReduceUrlRefCount(Address(name)); }
    static std::string Address(const std::string& name) { return base + "/" + name + ".png"; }

    void Settle() { stage.Advance(0.1f); }
    std::vector<std::string> Came() { return std::exchange(came, {}); }
    std::vector<std::string> Requested() {
        std::vector<std::string> names;
        for (auto& request : stage.device.http.Requests())
            names.push_back(std::filesystem::path(request.address).stem());
        return names;
    }

    MediaStage stage;
    ImageLoaderPrioritized& loader = stage.Get<ImageLoaderPrioritized>();
    std::vector<std::string> came;
    std::vector<DisposableSprite> sprites;
};

TEST_F(Pictures, AllViewsOfAnAddressShareOnePicture) {
    EXPECT_FALSE(Ask("a"));
    EXPECT_FALSE(Ask("a"));
    Settle();
    EXPECT_THAT(Came(), ElementsAre("a", "a"));
    EXPECT_TRUE(Ask("a")) << "it is delivered in the same call";
    EXPECT_THAT(Came(), ElementsAre("a"));
    EXPECT_THAT(Requested(), ElementsAre("a"));
    EXPECT_EQ(sprites[0], sprites[1]);
    EXPECT_EQ(sprites[0], sprites[2]);

    std::weak_ptr<const Engine::Image> picture = sprites[0];
    for (int left = 2; left >= 0; --left) {
        EXPECT_FALSE(picture.expired());
        GiveBack("a");
        EXPECT_EQ(loader.UrlContainsNoSubscriptions(Address("a")), left == 0);
        sprites.pop_back();
    }
    EXPECT_TRUE(picture.expired());

    // Now it lies in a file, and is shared again.
    EXPECT_FALSE(Ask("a"));
    EXPECT_FALSE(Ask("a"));
    Settle();
    EXPECT_EQ(sprites.at(0), sprites.at(1));
    EXPECT_THAT(Requested(), ElementsAre("a"));
}

TEST_F(Pictures, WaitForTheBackendButFilesDoNot) {
    Ask("stored");
    Settle();
    GiveBack("stored");
    sprites.clear();
    Came();

    Lifetime lesson;
    auto request = Stream<Done>::Of({}).Delay(stage.scheduler, 2);
    stage.container.Get<ObservableRequestFactory>()
        ->CreateExerciseOrImageObservable("exercise", request)
        .Subscribe(lesson, [](const Outcome<Done>&) {});
    Ask("new");
    Ask("stored");
    stage.Advance(1);
    EXPECT_THAT(Came(), ElementsAre("stored"));
    EXPECT_THAT(Requested(), ElementsAre("stored"));
    stage.Advance(1.1f);
    EXPECT_THAT(Came(), ElementsAre("new"));
}

TEST_F(Pictures, FilesComeInTheOrderInWhichTheyAreSeenAndBeforeSlowDownloads) {
    std::vector<std::string> stored{"1", "2", "3", "4", "5", "6", "7", "8"};
    for (auto& name : stored) {
        Ask(name);
        Settle();
        GiveBack(name);
    }
    sprites.clear();
    Came();

    for (const char* name : {"/slow", "/slower"})
        stage.Serve(name, PictureFile(3, 2), 5);
    Ask("slow");
    Ask("slower");
    for (auto& name : stored)
        Ask(name, name == "8");
    stage.Advance(1);
    auto came = Came();
    ASSERT_THAT(came, testing::UnorderedElementsAreArray(stored));
    EXPECT_LT(std::ranges::find(came, "8") - came.begin(), 4);
}

TEST_F(Pictures, AnAddressThatWasGivenUpCanBeAskedForAgain) {
    Lifetime lesson;
    auto request = Stream<Done>::Of({}).Delay(stage.scheduler, 1);
    stage.container.Get<ObservableRequestFactory>()
        ->CreateExerciseOrImageObservable("exercise", request)
        .Subscribe(lesson, [](const Outcome<Done>&) {});
    Ask("a");
    Settle();
    GiveBack("a");
    Settle();
    Ask("a");
    stage.Advance(1);
    EXPECT_THAT(Came(), ElementsAre("a"));
    EXPECT_EQ(stage.analytics->Count("tavro_missing_image"), 0u);
}

TEST_F(Pictures, FailuresAreToldAndKeptNowhere) {
    HttpResponse failures[] = {
        {.status = 500, .body = PictureFile(3, 2)},
        {.status = 200, .body = "<html>Welcome to this hotel's network</html>"},
        {.status = 200},
        {.error = "no network"},
    };
    size_t missing = 0;
    for (auto& failure : failures) {
        stage.device.http.Next("a.png", failure);
        Ask("a");
        Ask("a");
        Settle();
        EXPECT_THAT(Came(), ElementsAre("a failed", "a failed"));
        EXPECT_EQ(stage.analytics->Count("tavro_missing_image"), ++missing);
    }
    EXPECT_THAT(stage.device.files.List("Images"), IsEmpty());
    Ask("a");
    Settle();
    EXPECT_THAT(Came(), ElementsAre("a"));
}

TEST_F(Pictures, OneLostAnswerKeepsNoPictureAway) {
    stage.Serve("a.png", PictureFile(3, 2), 90);
    Ask("a");
    stage.Advance(10.5f);
    EXPECT_THAT(Came(), ElementsAre("a failed"));
    Ask("a");
    Ask("b");
    Settle();
    EXPECT_THAT(Came(), UnorderedElementsAre("a", "b"));
}

TEST_F(Pictures, OnASlowLineTheyComeOneAfterTheOtherThoseToBeSeenFirst) {
    auto preload = [&](const std::string& name) {
        stage.Get<ImageLoader>().Preload({Make(Model::Image{.url = "/" + name + ".png"})});
    };
    for (std::string name : {"a", "b", "c", "d"}) {
        stage.device.http.NextSlowly(name + ".png", {.status = 200, .body = PictureFile(3, 2)}, 5);
        preload(name);
    }
    Ask("c");
    Ask("d");
    preload("b"); // passes nothing
    stage.Advance(4.9f);
    EXPECT_THAT(Requested(), ElementsAre("a"));
    stage.Advance(10.3f);
    EXPECT_THAT(Came(), UnorderedElementsAre("c", "d"));
    EXPECT_THAT(Requested(), ElementsAre("a", "d", "c", "b"));
}

TEST_F(Pictures, OneThatHangsOrIsRefusedLetsTheNextBegin) {
    stage.Serve("a.png", PictureFile(3, 2), 90);
    stage.device.http.NextSlowly("b.png", {.status = 200, .body = PictureFile(3, 2)}, 1e6);
    stage.device.http.Next("c.png", {.status = 404});
    for (auto* name : {"a", "b", "c", "d"})
        Ask(name);
    stage.Advance(10.1f);
    EXPECT_THAT(Came(), ElementsAre("a failed"));
    stage.Advance(299);
    EXPECT_THAT(Came(), IsEmpty());
    stage.Advance(1.2f);
    EXPECT_THAT(Came(), ElementsAre("b failed", "c failed", "d"));
}

TEST_F(Pictures, DamagedFilesAreFetchedAgainAndFullDisksDoNoHarm) {
    Ask("a");
    Settle();
    stage.device.files.Write("Images/_a.png", "half a pict");
    sprites.clear();
    Settle();
    Ask("a");
    stage.Advance(0.3f);
    EXPECT_THAT(Came(), ElementsAre("a", "a"));
    EXPECT_EQ(*stage.device.files.Read("Images/_a.png"), PictureFile(30, 20));

    stage.device.files.full = true;
    Ask("b");
    Settle();
    EXPECT_THAT(Came(), ElementsAre("b"));
    EXPECT_THAT(stage.device.files.List("Images"), ElementsAre("_a.png"));
}

TEST_F(Pictures, FilesOfAnEarlierRunAreFound) {
    stage.device.files.Write("Images/_old.png", PictureFile(3, 2));
    auto next = stage.container.New<ImageLoaderAndroid>();
    Settle();
    EXPECT_TRUE(next->HasLocal(Address("old")));
    EXPECT_FALSE(next->HasLocal(Address("other")));
}

TEST_F(Pictures, GivingBackTooOftenChangesNothing) {
    GiveBack("never");
    Ask("a");
    Settle();
    EXPECT_THAT(Came(), ElementsAre("a"));
}

/// Where downloads go out side by side.
class PicturesOnIPhone : public Pictures {
protected:
    PicturesOnIPhone() : Pictures(PlatformKind::IPhone) {}
};

TEST_F(PicturesOnIPhone, TwoLoadAtATimeTheVisibleOnesFirst) {
    for (const char* name : {"1", "2", "3", "4", "5"})
        stage.Serve(std::string("/") + name, PictureFile(3, 2), 1);
    for (const char* name : {"1", "2", "3", "4", "5"})
        Ask(name, name == std::string("3"));
    stage.Advance(0.5f);
    EXPECT_THAT(Requested(), UnorderedElementsAre("1", "2"));
    loader.Prioritize(Address("5"), true);
    loader.Prioritize(Address("5"), false);
    stage.Advance(1);
    EXPECT_THAT(Requested(), UnorderedElementsAre("1", "2", "3", "5"));
    stage.Advance(3);
    EXPECT_EQ(Came().size(), 5u);
    EXPECT_FALSE(stage.Get<ImageLoader>().HasLocal(Address("1")));
}

TEST_F(PicturesOnIPhone, MayTakeMinutes) {
    stage.device.http.NextSlowly("a.png", {.status = 200, .body = PictureFile(3, 2)}, 120);
    Ask("a");
    stage.Advance(120.2f);
    EXPECT_THAT(Came(), ElementsAre("a"));
    EXPECT_THAT(Requested(), ElementsAre("a"));
}

TEST_F(PicturesOnIPhone, PreloadedPicturesNeedNoRequestLater) {
    stage.Get<ImageLoader>().Preload({Make(Model::Image{.url = "/a.png"})});
    Settle();
    Ask("a");
    Settle();
    EXPECT_THAT(Came(), ElementsAre("a"));
    EXPECT_THAT(Requested(), ElementsAre("a"));
}

} // namespace
} // namespace Tavro::UI
