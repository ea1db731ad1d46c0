/*
 * Draws the cards of a matching exercise and passes touches on. Make picks the class for an option
 * and builds the card empty, then SetData stores the option and preloads its sound. A touch
 * changes nothing here: it goes out through the two callbacks, and the owner answers with
 * SetState, PlaySound or a movement. SetState colours the plate that all kinds share and hands the
 * palette to ShowState, where each kind colours its own content.
 */
#include "exercises/matching/MatchingItem.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "lesson/FitLetters.h"
#include "media/audio/AudioVisualizer.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonBase.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

// Shared by the plate, the words, the icon and the sound bars, so that a card changes colour as
// one.
static constexpr float colourSeconds = 0.1f;

void MatchingItem::Look(Build b) {
    plate = b.Fill(Plate::option);
    plateTint = *plate;
}

void MatchingItem::OnCreated() {
    View::OnCreated();
    verdictDisc = VerdictDisc::Over(Build(node));
}

void MatchingItem::SetData(Data next) {
    data = std::move(next);
    // Reads from data, because next has been moved from by now. The option must not be null.
    sound = sessionItemAudioController->Preload(data.option->audio);
}

void MatchingItem::SetState(State next) {
    // The state's value is the index, so the rows must keep the order of the enum. Result is 5 and
    // takes the sixth row: mint plate, leaf content, no frame.
    static constexpr Palette palettes[] = {
        {Colours::white, Colours::ink, Colours::clear}, // Default
        {Colours::blue, Colours::white, Colours::blue}, // Selected
        {Colours::mint, Colours::leaf, Colours::green}, // MatchedCorrect
        {Colours::blush, Colours::brick, Colours::red}, // MatchedIncorrect
        {Colours::pale, Colours::off, Colours::clear},  // AfterMatched
        {Colours::mint, Colours::leaf, Colours::clear}, // Result
    };
    // Stored before ShowState runs, since the picture and sound cards ask for CurrentState()
    // there.
    state = next;
    const Palette& palette = palettes[size_t(next)];
    TweenTo(plateTint, palette.plate);
    ShowShadow(*plate, next == State::Default);
    verdictDisc->Show(next == State::MatchedCorrect     ? VerdictDisc::Correct
                      : next == State::MatchedIncorrect ? VerdictDisc::Incorrect
                                                        : VerdictDisc::None);
    ShowState(palette);
}

void MatchingItem::TweenTo(Tint& part, Colour colour) {
    Change(part.change, part.To(colour, colourSeconds));
}

void MatchingItem::OnPointerDown(Pointer&) {
    data.onTouched(*this);
}

void MatchingItem::OnPointerExit(Pointer&) {
    data.onDragged(*this);
}

void MatchingItem::PlaySound() {
    // Any change other than Play clears the flag, so once the sound has ended StopSound has
    // nothing to do.
    sound->Play({*this, [this](AudioPlaybackStateChange change) {
                     sounding = change == AudioPlaybackStateChange::Play;
                 }});
    sounding = true; // only now: the one before has ended with this
}

void MatchingItem::StopSound() {
    // The controller stops whatever is playing. Without the flag, a silent card would cut off the
    // sound of another one.
    if (sounding) sessionItemAudioController->StopAudio();
}

// Each axis has its own slot, so a card can move sideways and upwards at once, each with its own
// easing.
void MatchingItem::MoveAcross(float x, float seconds, Easing easing) {
    Change(across, DOMoveX(node, x, seconds).Ease(easing));
}

void MatchingItem::MoveUpOrDown(float y, float seconds, Easing easing) {
    Change(upOrDown, DOMoveY(node, y, seconds).Ease(easing));
}

// ---- Words

void MatchingItemText::Look(Build b) {
    MatchingItem::Look(b);
    label = b.Text(Type::button.Centred());
    label->SetMargins(Edges::Sides(8, 7));
    labelTint = *label;
}

void MatchingItemText::SetData(Data next) {
    // The text is taken before the move empties next. An option without text gives an empty label.
    label->SetPlainText(next.option->text.OrEmpty());
    MatchingItem::SetData(std::move(next));
}

void MatchingItemText::OnResized() {
    FitLetters({label}, node.rect.Size());
}

void MatchingItemText::ShowState(const Palette& palette) {
    TweenTo(labelTint, palette.content);
}

// ---- Pictures

void MatchingItemImage::Look(Build b) {
    constexpr Corners corners = Corners::All(Radius::option);
    MatchingItem::Look(b);
    Build content = b.Box();
    // The group holds the picture alone, so fading it leaves the plate and the frame as they are.
    fade = content.Target().Add<Engine::Group>();
    picture = content.Inset({}).Add<ImageContainerFetched>(Fit::Cover, corners);
    frame = b.Fill({.fill = Colours::clear, .corners = corners, .stroke = 4, .strokeColour = Colours::clear});
}

void MatchingItemImage::SetData(Data next) {
    MatchingItem::SetData(std::move(next));
    // Option() reads what the base class has just stored, so this can't come before the call
    // above.
    picture->LoadFromUrl(imageUrlResolver->UrlForImage(Option().image));
}

// A picture has colours of its own and ignores palette.content. The frame shows the state instead:
// blue when selected, clear but with the picture at half alpha when locked.
void MatchingItemImage::ShowState(const Palette& palette) {
    fade->SetAlpha(CurrentState() == State::AfterMatched ? 0.5f : 1);
    BoxStyle style = frame->Style();
    style.strokeColour = palette.frame;
    frame->SetStyle(style);
}

// ---- Sounds

void MatchingItemAudio::Look(Build b) {
    MatchingItem::Look(b);
    // The icon reaches from -41.5 to -17.5 and the bars from -9.5 to 41.5, so both together are
    // centred with a gap of 8.
    icon = b.Pin({0.5f, 0.5f}, {24, 24}, {-29.5f, 0}).Icon(Icons::listen, Colours::blue);
    // Nine bars of 3 and eight gaps of 3 fill the width of 51.
    audioVisualizer = b.Pin({0.5f, 0.5f}, {51, 32}, {16, 0})
                          .Add<AudioVisualizer>(AudioVisualizer::Bars{
                              .amount = 9, .width = 3, .gap = 3, .minHeight = 4, .maxHeight = 32});
}

void MatchingItemAudio::SetData(Data next) {
    MatchingItem::SetData(std::move(next));
    // The sound exists only once the base class has preloaded it. The bars follow the sound itself
    // and not the touch.
    sound->IsAudioPlaying().Subscribe(life, [this](bool playing) {
        if (playing)
            audioVisualizer->SetData(*sessionItemAudioController);
        else
            audioVisualizer->Reset();
    });
}

void MatchingItemAudio::ShowState(const Palette& palette) {
    // At rest the palette says ink, but a sound card keeps the blue that its icon was made with.
    Colour colour = CurrentState() == State::Default ? Colours::blue : palette.content;
    TweenTo(icon, colour);
    audioVisualizer->TweenColor(colour, colourSeconds);
}

// ---- Which card for which option

using Kind = Model::SessionItemMatchingOptionType;

bool MatchingItem::CanShow(const Model::SessionItemMatchingOption& option, bool isLeft) {
    return option.type == Kind::Text || option.type == (isLeft ? Kind::Audio : Kind::Image);
}

// Words are the fallback for any other kind. SetData must follow before Id(), IsLeft() or
// HasSound() is asked.
MatchingItem& MatchingItem::Make(Node& parent, const Model::SessionItemMatchingOption& option) {
    Build place(parent);
    if (option.type == Kind::Image) return place.Add<MatchingItemImage>();
    if (option.type == Kind::Audio) return place.Add<MatchingItemAudio>();
    return place.Add<MatchingItemText>();
}

} // namespace Tavro::UI
