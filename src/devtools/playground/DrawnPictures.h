#pragma once

#include "engine/inject/Inject.h"
#include "ui/ImageLoaderPrioritized.h"
#include "ui/theme/Art.h"

namespace Tavro::UI::Playground {

/// Has the app's own drawings in place of the content server's pictures.
class DrawnPictures : public ImageLoaderPrioritized {
    bool LoadImagePrioritized(const std::string& url, bool, OnImageLoaded loaded, OnError) override {
        std::string name = url.substr(url.rfind('/') + 1);
        loaded(url, art->Get(name.substr(0, name.find_first_of("@."))));
        return true;
    }
    void Prioritize(const std::string&, bool) override {}
    void ReduceUrlRefCount(const std::string&) override {}
    bool UrlContainsNoSubscriptions(const std::string&) const override { return true; }

    Inject<Art> art;
};

/// Parts that are made while this lives show drawings.
class Drawings {
public:
    explicit Drawings(Container& container)
        : container(container), usual(container.Get<ImageLoaderPrioritized>()) {
        container.Bind<ImageLoaderPrioritized>().One<DrawnPictures>();
    }
    ~Drawings() { container.Bind<ImageLoaderPrioritized>().To(usual); }

private:
    Container& container;
    std::shared_ptr<ImageLoaderPrioritized> usual;
};

} // namespace Tavro::UI::Playground
