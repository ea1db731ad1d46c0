/*
 * Checks how a picture gets from an address into its container: fetching, fading in, trying again,
 * the order of requests and the return of references. A container subscribes to its address at the
 * prioritized loader, and the tests ask that loader whether a subscription is left over. The
 * stage's network is prepared with answers and delays before a container asks, and Advance then
 * moves the time to just before or after an answer. Pictures differ in size where a test has to
 * tell them apart.
 */
#include "core/preferences/UserPreferences.h"
#include "engine/draw/Picture.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LinearGroup.h"
#include "media/pictures/ImageLoader.h"
#include "media/testing/MediaStage.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

const std::string a = "https://content/a.png", b = "https://content/b.png";

class ImageContainer : public testing::Test {
protected:
    ImageContainer() {
        stage.Get<ImageLoader>();
        stage.Advance(0.1f); // until it knows its files
    }

    template<class Container = ImageContainerFetched>
    Container& Add(float y = 0) {
        Node& node = stage.Root().AddChild("picture");
        node.rect.SetY(y);
        return node.Add<Container>();
    }
    ImageLoaderPrioritized& Loader() { return stage.Get<ImageLoaderPrioritized>(); }
    // Gives an empty size unless there is an image and its alpha is above 0, so a picture that is
    // loaded but still invisible counts as not shown.
    static Vec2 Shown(const ImageContainerFetched& container) {
        auto& image = container.GetImageRef();
        return image.Shown() && image.Alpha() > 0 ? image.Shown()->Size() : Vec2();
    }

    MediaStage stage;
};

TEST_F(ImageContainer, FadesInWhatItFetched) {
    auto& container = Add();
    // The fade has to end at this value and not at 1.
    container.endAlpha = 0.8f;
    stage.Serve(a, PictureFile(30, 20), 0.5);
    container.LoadFromUrl(a);
    stage.Advance(0.4f);
    EXPECT_FALSE(container.IsLoaded());
    EXPECT_EQ(Shown(container), Vec2());
    // After 0.7 seconds the answer, due at 0.5, is in and the fade has begun. IsLoaded is
    // therefore true before the picture has its final alpha.
    stage.Advance(0.3f);
    EXPECT_TRUE(container.IsLoaded());
    EXPECT_LT(container.GetImageRef().Alpha(), 0.8f);
    stage.Advance(0.3f);
    EXPECT_FLOAT_EQ(container.GetImageRef().Alpha(), 0.8f);
}

TEST_F(ImageContainer, ShowsTheAddressItWasGivenLast) {
    auto& container = Add();
    stage.Serve(a, PictureFile(1, 1), 0.5);
    stage.Serve(b, PictureFile(2, 2), 1);
    container.LoadFromUrl(a);
    stage.Advance(0.1f);
    container.LoadFromUrl(b);
    // Now 0.7 seconds have passed. The answer for a was due at 0.5, the one for b not before 1.1.
    stage.Advance(0.6f);
    EXPECT_FALSE(container.IsLoaded()) << "the answer for a changes nothing";
    stage.Advance(1.5f);
    EXPECT_EQ(Shown(container), Vec2(2, 2));
    // Turning to another address has to give back the subscription to the first one.
    EXPECT_TRUE(Loader().UrlContainsNoSubscriptions(a));
}

TEST_F(ImageContainer, ALateFailureOfAnotherAddressChangesNothing) {
    auto& container = Add();
    auto& other = Add();
    stage.Advance(); // Else workers look for stored pictures first, and who of them is done first is open.
    stage.device.http.Next(a, {.error = "no network"}, 0.3);
    stage.Serve(b, PictureFile(2, 2), 0.3);
    container.LoadFromUrl(a);
    // Two containers now wait for a. One of them leaves for b, so the failure still has somebody
    // to reach, but not the one who left.
    other.LoadFromUrl(a); // keeps the load of a alive
    container.LoadFromUrl(b);
    stage.Advance(0.35f);
    EXPECT_FALSE(container.IsLoaded());
    // A failure also counts as loaded. That is how the test knows that the failure has arrived,
    // and that the first container ignored it.
    EXPECT_TRUE(other.IsLoaded());
    stage.Advance(1);
    EXPECT_EQ(Shown(container), Vec2(2, 2));
}

/// Such as a card that can't be matched without it.
TEST_F(ImageContainer, APictureComesOnceTheNetworkIsBack) {
    bool online = false;
    // Answers requests for which nothing was prepared. It reads the flag at each request, so the
    // network comes back in the middle of the test.
    stage.device.http.otherwise = [&](const HttpRequest&) {
        return online ? HttpResponse{.status = 200, .body = PictureFile(3, 2)}
                      : HttpResponse{.error = "no network"};
    };
    for (float gap : {1.f, 40.f}) {
        online = false;
        auto& container = Add<ImageContainerFetchedWithPlaceholder>();
        // The gap is part of the address, so the second round can't be served with the picture of
        // the first.
        container.LoadFromUrl("https://content/" + std::to_string(gap));
        stage.Advance(gap);
        EXPECT_TRUE(container.IsLoaded()) << "it holds nobody up";
        online = true;
        // Allows gap + 4 seconds after the network's return, 5 for the short outage and 44 for the
        // long one. The pause between two attempts may grow, but not beyond that.
        EXPECT_TRUE(stage.AdvanceUntil([&] { return Shown(container) == Vec2(3, 2); }, gap + 4));
        // Copied, because the container is gone after the next line.
        std::string url = container.Url();
        container.node.Destroy();
        stage.Advance();
        EXPECT_TRUE(Loader().UrlContainsNoSubscriptions(url));
    }
}

TEST_F(ImageContainer, APictureThatTakesLongerThanItsRequestIsShownNevertheless) {
    stage.device.http.NextSlowly(a, {.status = 200, .body = PictureFile(3, 2)}, 30);
    auto& container = Add();
    container.LoadFromUrl(a);
    EXPECT_TRUE(stage.AdvanceUntil([&] { return Shown(container) == Vec2(3, 2); }, 40));
    // One request shows that the slow answer was waited for and not broken off and asked for anew.
    EXPECT_EQ(stage.RequestsFor(a), 1u);
}

TEST_F(ImageContainer, OnlyWhoeverStillShowsAPictureAsksForItAgain) {
    stage.device.http.otherwise = [](const HttpRequest&) { return HttpResponse{.error = "no network"}; };
    auto& hidden = Add();
    auto& changed = Add();
    hidden.LoadFromUrl(a);
    changed.LoadFromUrl(b);
    stage.Advance(0.1f);
    hidden.node.SetActive(false);
    // An empty address takes back the wish for b, as hiding the node does for a.
    changed.LoadFromUrl("");
    stage.Advance(300);
    // The empty text fits every address, so this counts all requests: the first attempt of each
    // container and, in 300 seconds, no second one.
    EXPECT_EQ(stage.RequestsFor(""), 2u);

    stage.Serve(a, PictureFile(3, 2));
    // Becoming visible again is what starts the next attempt. No new LoadFromUrl is needed.
    hidden.node.SetActive(true);
    stage.Advance(4);
    EXPECT_EQ(Shown(hidden), Vec2(3, 2));
}

TEST_F(ImageContainer, GivesEachReferenceBackOnce) {
    auto& failed = Add();
    auto& waiting = Add();
    auto& first = Add();
    auto& second = Add();
    stage.device.http.Next("broken", {.status = 500});
    failed.LoadFromUrl("https://content/broken");
    waiting.LoadFromUrl("https://content/slow");
    stage.Serve(b, PictureFile(2, 2));
    first.LoadFromUrl(b);
    // Asking again for the same address mustn't take a second reference, or one would be left when
    // the node goes.
    first.LoadFromUrl(b);
    second.LoadFromUrl(b);
    stage.Advance(1);

    // Weak, so that the test itself doesn't keep the picture alive.
    std::weak_ptr<const Engine::Image> picture = first.GetImageRef().Shown();
    first.node.Destroy();
    stage.Advance();
    // The second container still shows the picture, so it has to outlive the first.
    EXPECT_FALSE(picture.expired());
    EXPECT_FALSE(Loader().UrlContainsNoSubscriptions(b));
    // These stand for three states: failed, still waiting and loaded. Each has to give its
    // reference back when destroyed.
    for (auto* container : {&failed, &waiting, &second})
        container->node.Destroy();
    stage.Advance();
    EXPECT_TRUE(picture.expired());
    for (const std::string& url :
         {b, std::string("https://content/broken"), std::string("https://content/slow")})
        EXPECT_TRUE(Loader().UrlContainsNoSubscriptions(url)) << url;
}

TEST_F(ImageContainer, APictureMayComeInTheFrameInWhichItsScreenGoes) {
    stage.Serve(a, PictureFile(3, 2));
    // The callback reads this by reference, so it has to be set before time moves on.
    Node* screen = nullptr;
    auto leave = [&](const std::string&, const DisposableSprite&) {
        stage.scheduler.OnMain([&] { screen->Destroy(); });
    };
    // Asks for the same picture as the container. When it comes, the callback queues the
    // destruction of the container's node, which can then meet the container's own handling of
    // that picture.
    Loader().LoadImagePrioritized(a, true, leave, nullptr);
    auto& container = Add();
    screen = &container.node;
    container.LoadFromUrl(a);
    EXPECT_NO_THROW(stage.Advance(0.5f));
}

TEST_F(ImageContainer, TakesThePicturesProportions) {
    auto& container = Add();
    container.resizeOnLoad = true;
    stage.Serve(a, PictureFile(750, 500));
    container.LoadFromUrl(a);
    stage.Advance(0.1f);
    // Half a unit for each pixel: 750 by 500 becomes 375 by 250.
    EXPECT_EQ(container.node.rect.Size(), Vec2(375, 250));
}

TEST_F(ImageContainer, WithoutAnAddressNothingIsAskedForOrMissed) {
    auto& container = Add();
    container.LoadFromUrl("");
    stage.Advance(0.1f);
    // Having no address counts as done, so nobody waits for it, and no event reports a missing
    // picture.
    EXPECT_TRUE(container.IsLoaded());
    EXPECT_EQ(stage.RequestsFor(""), 0u);
    EXPECT_THAT(stage.analytics->events, testing::IsEmpty());
}

TEST_F(ImageContainer, AsksForNothingWhilePicturesAreOff) {
    stage.Get<UserPreferences>().disabledExerciseImages.Set(true);
    auto& container = Add();
    container.LoadFromUrl(a);
    stage.Advance(1);
    // Unlike an empty address, a picture held back by the setting isn't reported as loaded.
    EXPECT_FALSE(container.IsLoaded());
    EXPECT_EQ(stage.RequestsFor(""), 0u);
}

TEST_F(ImageContainer, WhatScrollsIntoViewGoesFirst) {
    stage.device.http.otherwise = [](const HttpRequest&) {
        return HttpResponse{.status = 200, .body = PictureFile(3, 2)};
    };
    Loader();
    stage.Advance(0.1f); // it knows now that it has no files
    // The first two answers take a second each and keep the loader busy, so 3 and 4 are still
    // waiting when the fourth container moves.
    stage.Serve("/1", PictureFile(3, 2), 1);
    stage.Serve("/2", PictureFile(3, 2), 1);
    std::vector<ImageContainerFetched*> below;
    for (const char* name : {"1", "2", "3", "4"}) {
        // Far outside the view, so at first the order of the calls decides.
        below.push_back(&Add(-2000));
        below.back()->LoadFromUrl(std::string("https://content/") + name);
    }
    stage.Advance(0.2f);
    // The last one comes into view and has to pass the third, hence 1243.
    below.back()->node.rect.SetY(0);
    stage.Advance(3);
    std::string order;
    // The last character of an address is the picture's name.
    for (auto& request : stage.device.http.Requests())
        order += request.address.back();
    EXPECT_EQ(order, "1243");
}

/// As on a page that is built, and opens at its end.
TEST_F(ImageContainer, WhatHasNoPlaceYetIsSeenOnlyOnceItHasOne) {
    stage.device.http.otherwise = [](const HttpRequest&) {
        return HttpResponse{.status = 200, .body = PictureFile(3, 2)};
    };
    // Twenty pictures of 300 make a page 6000 high. With its pivot at the lower edge the end is in
    // view, but the places are known only after the layout. Until then the pictures lie where they
    // were created, which mustn't pass for being seen.
    Node& page = stage.Root().AddChild("page");
    page.Add<VerticalGroup>().SetControl(false, false);
    page.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    page.rect.SetPivot({0.5f, 0});
    page.rect.SetY(-400);
    for (int i = 0; i < 20; ++i) {
        Node& node = page.AddChild("picture");
        node.rect.SetSize({300, 300});
        node.Add<ImageContainerFetched>().LoadFromUrl("https://content/" + std::string(1, char('a' + i)));
    }
    stage.Advance(2);
    std::string order;
    for (auto& request : stage.device.http.Requests())
        order += request.address.back();
    EXPECT_EQ(order.size(), 20u);
    // The twentieth picture is t. It was asked for last, but lies in view, so it has to be among
    // the first eight requests. If it were missing, find would give a huge number and fail here,
    // too.
    EXPECT_LT(order.find('t'), 8u) << order;
}

TEST_F(ImageContainer, ThePlaceholderStaysUntilThePictureIsThere) {
    auto& container = Add<ImageContainerFetchedWithPlaceholder>();
    Node* placeholder = container.node.FindChild("Plate");
    stage.Serve(a, PictureFile(3, 2));
    container.LoadFromUrl(a);
    stage.Advance(0.2f);
    EXPECT_TRUE(placeholder->ActiveSelf());
    stage.Advance(0.3f);
    EXPECT_FALSE(placeholder->ActiveSelf());

    stage.Serve(b, PictureFile(3, 2));
    container.LoadFromUrl(b);
    // The placeholder returns within the call, before a frame passes.
    EXPECT_TRUE(placeholder->ActiveSelf());
    // The picture arrives while the node is inactive. Once the node is active again, the container
    // has to show it and take the placeholder away.
    container.node.SetActive(false);
    stage.Advance(1);
    container.node.SetActive(true);
    stage.Advance(1);
    EXPECT_EQ(Shown(container), Vec2(3, 2));
    EXPECT_FALSE(placeholder->ActiveSelf()) << "the picture came while nobody could see it";
}

} // namespace
} // namespace Tavro::UI
