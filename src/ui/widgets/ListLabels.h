#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"

namespace Tavro::UI {

/// One line of a list: a bullet and a text, which may take several lines.
class LabelBulletpoint : public View {
public:
    explicit LabelBulletpoint(const Type& lettering = Type::body) : lettering(lettering) {}

    struct Data {
        std::string text;
        float fontSize = 0; ///< 0 keeps the size
    };
    void SetData(Data next);
    std::string Text() const;
    void ForceLayoutUpdate() { node.RebuildLayout(); }

protected:
    void Look(Build b) override;
    /// What stands before the text, as high as its first line.
    virtual void LookOfBullet(Build place);
    virtual float TextIndent() const { return 20; }

    Type lettering;
    Handle<Label> label;
    Handle<Node> mark;    ///< with the bullet, or what stands there instead
    Handle<Shape> bullet; ///< may be missing
};

class LabelNumberedPoint : public LabelBulletpoint {
public:
    using LabelBulletpoint::LabelBulletpoint;

    struct Data {
        std::string text;
        int number = 1;
        float fontSize = 0;
    };
    void SetData(Data next);

private:
    void LookOfBullet(Build place) override;
    float TextIndent() const override { return 28; }

    Handle<Label> number;
};

/// A green disc with a white check, on any ground.
void TickDisc(Build place, float size);

/// What a lesson is about, for the lists before and after it.
class TalkingPoint : public LabelBulletpoint {
public:
    explicit TalkingPoint(const Type& lettering = Type::body.In(Colours::white))
        : LabelBulletpoint(lettering) {}

    struct Data {
        std::string text;
        float fontSize = 0;
        bool disableTranslation = false; ///< despite its name, translates the text when it is set
        bool reviewInPropgress = false;
        Colour reviewColor;
    };
    void SetData(Data next);

private:
    Inject<LocalizationContext> localizationContext;
};

/// The same with a tick in place of the bullet.
class TalkingPointDone : public TalkingPoint {
public:
    using TalkingPoint::TalkingPoint;

private:
    void LookOfBullet(Build place) override;
    float TextIndent() const override { return 30; }
};

} // namespace Tavro::UI
