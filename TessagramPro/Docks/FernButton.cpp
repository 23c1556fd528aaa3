/*
 * Builds, hit-tests and draws one dock button. The constructors fill the list of pictures, and its
 * length alone decides whether the button is segmented. Draw prepares the state and the dimming,
 * then hands over to the button's own painter, to the segments or to the plain look. Picks and
 * tips count segments from 1, while the selection counts from 0.
 */
#include "TessagramPro/Docks/FernButton.h"

#include "Platform/ThemedIcon.h"
#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Docks/DockLook.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolModeRec.h"

namespace {

constexpr double kDimmedAlpha = 0.45;
constexpr double kNumberFontSize = 12;
constexpr double kNumberMargin = 2;

QIcon::Mode LookOf(bool onBlue)
{
    return onBlue ? QIcon::Selected : QIcon::Normal;
}

} // namespace

// Adds no pictures, so the button is plain even if the style has segments.
FernButton::FernButton(aFernBtnStyle style, QSizeF size) : mStyle(style), mSize(size) {}

FernButton::FernButton(aFernBtnStyle style, short count, double segmentWidth, QSizeF size)
    : FernButton(ButtonFace(style), size.height())
{
    mSize = size;
    mSegmentWidth = segmentWidth;
    // Cuts the style's pictures to the count or adds blank ones. A negative count would otherwise
    // become a huge size.
    mPictures.resize(std::max<short>(count, 0));
}

FernButton::FernButton(short count, double segmentWidth, QSizeF size)
    : FernButton(kBlankButton, count, segmentWidth, size)
{
}

FernButton::FernButton(const ButtonFace& face, double height)
    : mSize(face.segmentWidth * double(face.segments.size()), height), mSegmentWidth(face.segmentWidth)
{
    for (const ButtonSegment& segment : face.segments) {
        mPictures.push_back(segment.Icon());
        mTips.push_back(segment.tip);
    }
}

FernButton::FernButton(Painter painter, QSizeF size) : mSize(size), mPainter(std::move(painter)) {}

void FernButton::SetSelectedToolModeSegment(const ToolModeRec& mode)
{
    // Mode 1 gives segment 0, and mode 0 gives segment 1.
    SetSelectedSegment(short(1 - mode.TheMode()));
}

short FernButton::PickedSegment(const QRectF& rect, TGPoint point) const
{
    const double segment = std::floor((point.h - rect.left()) / mSegmentWidth);
    // With segments 23 wide, a point 30 from the left edge gives index 1, so segment 2. Space to
    // the right of the last segment gives -1, and so does a plain button, whose width of 0 makes
    // the quotient useless but which has no pictures. Comparing as double keeps such values away
    // from the cast.
    const bool isInside = rect.contains(point) && segment < double(mPictures.size());
    return isInside ? short(segment + 1) : -1;
}

QString FernButton::Tip(short segment) const
{
    if (mStyle == kGearButton || mStyle == kNumberButton)
        return GetTessagramProLocalizedNSString(u"Options"_qs);
    // For an index outside the list, as with segment -1, value() returns an empty string.
    return mStyle == kHelpButton ? GetTessagramProLocalizedNSString(u"Help"_qs) : mTips.value(segment - 1);
}

void FernButton::Draw(FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot)
{
    // Also undoes the dimming below, so it can't leak into the next button.
    const StContextState state(env.Context());
    const QRectF body = TransformOrIdentity(transform).mapRect(rect);
    if (!mEnabled) {
        // Hides the drawing behind the dimmed button.
        env.DrawButtonBackground(false, body, nullptr);
        // Set after the background, which has to be opaque to cover the drawing.
        env.Context()->SetAlpha(kDimmedAlpha);
    }
    // Gets the original rectangle and the transform, while the other two get the transformed body.
    if (mPainter)
        mPainter(env, rect, transform, hot);
    else if (IsSegmented())
        DrawSegments(env, body, hot);
    else
        DrawPlain(env, body, hot);
}

void FernButton::DrawPlain(FernQuartzEnv env, const QRectF& body, bool hot) const
{
    // Under the pointer, the number gives way to the gear.
    if (mStyle == kNumberButton && !hot)
        return DrawNumber(env, body);
    env.DrawButtonBackground(hot, body, nullptr);
    if (mStyle == kGearButton || mStyle == kNumberButton)
        env.DrawMiniGear(body, nullptr, LookOf(hot));
    else if (mStyle == kHelpButton)
        env.DrawPicture(Platform::ThemedIcon(ButtonPicture("Help")), body, LookOf(hot));
}

void FernButton::DrawNumber(FernQuartzEnv env, const QRectF& body) const
{
    env.SetFillColor(DockLook::kBlue);
    env.AddPath(DockLook::ButtonOutline(body));
    env.Fill();

    const QString text = mFlag < 0 ? u"!"_qs : QString::number(mFlag);
    Platform::Font font = Platform::Font::Message(kNumberFontSize).WithTraits(Platform::Font::Bold);
    const double room = body.width() - 2 * kNumberMargin;
    // Shrinks long numbers in proportion. In a button 24 wide the room is 20, so a text 30 wide
    // goes from size 12 to 8.
    if (const double width = font.Width(text); width > room)
        font = font.WithSize(kNumberFontSize * room / width);
    DrawCentredText(env, text, {font, Platform::Colors::White}, body.center());
}

void FernButton::DrawSegments(FernQuartzEnv env, const QRectF& body, bool hot) const
{
    const QPainterPath outline = DockLook::ButtonOutline(body);
    DockLook::PaintButton(env, outline, body, hot ? DockLook::kHot : DockLook::kPlain);

    QRectF cell(body.topLeft(), QSizeF(mSegmentWidth, body.height()));
    // Pictures have an even width, so that their lines stay on the pixels for which they were drawn.
    const double overhang = std::fmod(mSegmentWidth, 2);
    for (short segment = 0; segment < std::ssize(mPictures); ++segment, cell.translate(mSegmentWidth, 0)) {
        const bool isSelected = segment == mSelectedSegment;
        if (isSelected) {
            const StContextState state(env.Context());
            // Repaints the whole button but shows only this cell, so a selected end segment keeps
            // the rounded corners. The clip ends with this block, before the picture is drawn.
            env.Context()->ClipToRect(cell);
            DockLook::PaintButton(env, outline, body, DockLook::kSelectedSegment);
        } else if (segment > 0 && segment - 1 != mSelectedSegment) {
            // Separators next to the selected segment are left out. With the first of three
            // selected, only the line between the second and third is drawn.
            env.SetPenColor(DockLook::kPlain.frame);
            env.DrawVertLine(cell.topLeft(), cell.height());
        }
        // A segment 23 wide gives its picture 24, and one 38 wide adds nothing.
        env.DrawPicture(mPictures[segment], cell.adjusted(0, 0, overhang, 0), LookOf(isSelected));
    }
}
