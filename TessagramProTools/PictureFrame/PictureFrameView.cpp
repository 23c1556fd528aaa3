/*
 * Previews gPictureFrame around a sample photo, with compressed neighboring styles on both sides.
 * The wheel and the mouse creep the photo sideways in small steps until StepImage loads another
 * one; the slide show calls StepImage directly. Drawing reads gPictureFrame afresh each time, so a
 * change of the settings shows at the next repaint.
 */
#include "TessagramProTools/PictureFrame/PictureFrameView.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/SampleDrawing.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramProTools/Colors/FrameColorPicker.h"
#include "TessagramProTools/Colors/FrameColors.h"
#include "TessagramProTools/PictureFrame/PictureFrameJob.h"
#include "TessagramProTools/PlugIn.h"

#include <QWheelEvent>

using Platform::GraphicsContext;

namespace {

constexpr QSize kSize(520, 270);
constexpr int kMostImageSteps = 6;

} // namespace

PictureFrameView::PictureFrameView() : FernCoverFlow(kSize)
{
    constexpr int kInterval = 4000;
    setMaxX(kFrameStyleCount);
    setX(short(gPictureFrame.FrameStyle));
    // A step of 0 loads the photo at the current index without moving on. The timer gets its
    // interval here but runs only after setDoingSlideShow(true).
    StepImage(0);
    mSlideShow.setInterval(kInterval);
    connect(&mSlideShow, &QTimer::timeout, this, [this] { doNextImage(); });
}

void PictureFrameView::setDoingSlideShow(bool on)
{
    on ? mSlideShow.start() : mSlideShow.stop();
}

// The picture

void PictureFrameView::StepImage(int by)
{
    const std::vector<SamplePhoto>& photos = GetSamplePhotos();
    mImageXStep = 0;
    if (photos.empty())
        return;
    const int count = int(photos.size());
    // Adding count keeps the remainder from being negative: with 5 photos, one step back from 0
    // gives (0 - 1 + 5) % 5 = 4, the last one.
    mImageIndex = (mImageIndex + by + count) % count;
    mImage = OurBundle().Picture(photos[size_t(mImageIndex)].name);
    update();
}

void PictureFrameView::CreepImage(int direction)
{
    // With the offset at 6, one more step the same way changes the photo, and StepImage sets the
    // offset back to 0. A step the other way just gives 5.
    if (std::abs(mImageXStep + direction) > kMostImageSteps)
        return StepImage(direction);
    mImageXStep += direction;
    update();
}

QRectF PictureFrameView::ImageRect() const
{
    // The size allows for the pixel ratio: 400 pixels at a ratio of 2 take up 200. The rectangle
    // leaves out the creeping offset, so the frame and the area for the mouse stay in place.
    const QSizeF size = mImage.deviceIndependentSize();
    return CenterOnNSPoint(ObjectCenter(), size.width(), size.height());
}

bool PictureFrameView::scrollWheelOther(QWheelEvent* event)
{
    if (!ImageRect().contains(event->position()))
        return false;
    const QPoint turn = event->angleDelta();
    // A vertical turn wins over a horizontal one, which counts with the opposite sign. Only the
    // direction matters: a turn of 120 and one of 15 both creep by one step.
    if (const int delta = turn.y() != 0 ? turn.y() : -turn.x(); delta != 0)
        CreepImage(delta > 0 ? -1 : 1);
    return true;
}

bool PictureFrameView::mouseInOther()
{
    return mDragsImage = ImageRect().contains(MousePt());
}

bool PictureFrameView::mouseDraggedOther(TGPoint previous)
{
    // Moving left raises the offset, and drawMyContent shifts the image by its negative, so the
    // photo follows the pointer. Purely vertical moves are ignored.
    if (mDragsImage && MousePt().h != previous.h)
        CreepImage(MousePt().h < previous.h ? 1 : -1);
    return mDragsImage;
}

// Drawing

void PictureFrameView::drawMyContent()
{
    constexpr double kRoom = 0.5 * 0.75 * 0.75;
    constexpr double kCaptionSize = 14;
    GraphicsContext* const context = GraphicsContext::Current();
    FernQuartzEnv env(context);
    env.DrawUprightImage(mImage, ImageRect().translated(-mImageXStep, 0));

    // The picture keeps its size. If the frame has no room, its widths are reduced.
    const TGRect picture = ImageRect();
    // A width of 0 leaves coreRect equal to the picture, as CreateObj requires without a core.
    const double core = gPictureFrame.UseCore ? gPictureFrame.CoreSize : 0;
    const double whole = core + gPictureFrame.MatSize;
    const double room = ObjectRect().width() * kRoom;
    const double need = std::max(picture.Width(), picture.Height()) / 2 + whole;
    // One factor for both widths keeps their proportion, and the limit of 1 keeps a narrow frame
    // from being widened.
    const double scale = std::min(1.0, room / need);
    TGRect coreRect = picture, outer = picture;
    coreRect.Outset(core * scale);
    outer.Outset(whole * scale);

    // Drawn before the current frame, so that it lies on top where they overlap.
    DrawNeighbors(picture, coreRect, outer);
    NSDrawItem(PictureFrameJob(gPictureFrame).CreateObj(picture, coreRect, outer));
    // False when there are no sample photos, as the index is then still 0.
    if (size_t(mImageIndex) < GetSamplePhotos().size())
        DrawCentredText(env, GetSamplePhotos()[size_t(mImageIndex)].caption,
                        {Platform::Font::Message(kCaptionSize)}, {outer.MidPt().h, outer.top / 2});
    DrawCoverFlow();
}

/// Draws the styles before and after this one, compressed, and the farthest ones first.
void PictureFrameView::DrawNeighbors(const TGRect& picture, const TGRect& core, const TGRect& outer) const
{
    constexpr short kNeighbors = 3;
    constexpr double kSqueeze = 0.2, kPitch = 0.42;
    const double side = ObjectRect().width() / 2;
    const double pitch = kPitch * (width() / 2.0 - side);
    const auto draw = [&](short steps) {
        PictureFrameRec frame = gPictureFrame;
        frame.FrameStyle += steps;
        TGObject neighbor = PictureFrameJob(frame, PictureFrameJob::sample).CreateObj(picture, core, outer);
        // With side 100 and pitch 20, the second neighbor gets an offset of 140 to the right or,
        // for -2 steps, to the left. XStep shifts both sides the same way.
        const TGPoint about =
            ObjectCenter() + TGPoint((steps > 0 ? side : -side) + steps * pitch - 2 * XStep(), 0);
        ScaleTheObj(neighbor, false, kSqueeze, 1, about);
        NSDrawItem(neighbor);
    };
    for (short steps = kNeighbors; steps > 0; --steps) {
        // Leaves out styles beyond either end of the range: at style 22 only one step forward
        // passes, since 22 + 2 is not below 24.
        if (gPictureFrame.CanDoNextStyle(steps))
            draw(steps);
        if (gPictureFrame.CanDoPreviousStyle(steps))
            draw(-steps);
    }
}
