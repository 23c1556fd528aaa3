/*
 * Paints the handles of draggable points and works out the areas in which a click hits them. Both
 * start from the same radius in the user defaults, but pictures are sized in screen units, while
 * hit areas are divided by the zoom to become drawing units. Painting and hit testing compare the
 * zoom with the same constant, so a scaled picture and its scaled area grow together.
 * EditHandleRec sits on top and picks a painter from its type and selection.
 */
#include "TessagramPro/Feedback/ToolHandles.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace Colors = Platform::Colors;

namespace {

constexpr double kLargeHandleZoom = 6;

// Without a database the zoom counts as 1, so hit areas keep their unzoomed size and large handles
// stay off.
double ZoomOf(TGPtr<TGDB> db)
{
    return db ? db->Zoom() : 1;
}

TGRect HitRect(TGPtr<TGDB> db, const TGPoint& point, double radii)
{
    // The division keeps the area constant on screen. With a radius of 4, `radii` of 1.5 and a
    // zoom of 2, half the side is 3 drawing units, which is 6 on screen.
    const double half = radii * TGUserDefaults::SelectionHandleRadius() / ZoomOf(db);
    return {point, half, half};
}

/// Draws four dots around a white one.
void PaintBezierControl(const FeedbackTarget& target, const TGPoint& point, double reach)
{
    // With a reach of 4, the dots are centered 4 away and extend 2 to each side, so they adjoin
    // the white square and the whole picture extends 6, or 1.5 times the reach. This is the size
    // that CalcBigHndl covers, and CalcLrgHndl for the doubled reach.
    QPainterPath dots;
    for (const TGPoint direction : {TGPoint(-1, 0), TGPoint(1, 0), TGPoint(0, -1), TGPoint(0, 1)})
        dots.addRect(TGRect(direction * reach, reach / 2, reach / 2));
    target.Mark(point, dots, FeedbackPaint::Fill(TGUserDefaults::HiliteColor()).Crisp());
    PaintSquare(target, point, reach / 2, Colors::White);
}

/// Draws a disc with two black quarters.
void PaintCenter(const FeedbackTarget& target, const TGPoint& point, double radius)
{
    const QRectF square = TGRect({}, radius, radius);
    QPainterPath disc, quarters;
    disc.addEllipse(square);
    for (const double start : {0, 180}) {
        // Each quarter needs its own start at the center: arcTo adds the line from there to the
        // arc, and closing adds the line back.
        quarters.moveTo(0, 0);
        quarters.arcTo(square, start, 90);
        quarters.closeSubpath();
    }
    target.Mark(point, disc, FeedbackPaint::Fill(Colors::White));
    target.Mark(point, quarters, FeedbackPaint::Fill(Colors::Black));
    // The outline comes last so that neither fill covers it.
    target.Mark(point, disc, FeedbackPaint::Pen(Colors::Black, 0.5));
}

} // namespace

void HandlePainter::operator()(const FeedbackTarget& target, const TGPoint& point) const
{
    const double radius = TGUserDefaults::SelectionHandleRadius();
    const Platform::Color color = TGUserDefaults::HiliteColor();
    // A painter with only one picture has the same value in both members, so the zoom changes
    // nothing for it.
    switch (target.Zoom() >= kLargeHandleZoom ? zoomedIn : picture) {
    case HandlePicture::standard:
        return PaintSquare(target, point, radius, color);
    case HandlePicture::largeStandard:
        return PaintSquare(target, point, 2 * radius, color);
    case HandlePicture::corner:
        // The white square must follow the colored one. With a radius of 4, it covers 4 of 6 units
        // and leaves a rim 2 wide.
        PaintSquare(target, point, 1.5 * radius, color);
        return PaintSquare(target, point, radius, Colors::White);
    case HandlePicture::edit:
        return PaintSquare(target, point, 1.5 * radius, color);
    case HandlePicture::bezierControl:
        return PaintBezierControl(target, point, radius);
    case HandlePicture::largeBezierControl:
        return PaintBezierControl(target, point, 2 * radius);
    case HandlePicture::center:
        return PaintCenter(target, point, 3 * radius);
    }
}

void PaintSquare(const FeedbackTarget& target, const TGPoint& center, double halfSize,
                 const Platform::Color& color)
{
    QPainterPath square;
    square.addRect(TGRect({}, halfSize, halfSize));
    target.Mark(center, square, FeedbackPaint::Fill(color.WithAlpha(1)).Crisp());
}

bool UseLargeHandle(TGPtr<TGDB> db)
{
    return ZoomOf(db) >= kLargeHandleZoom;
}

void CalcHndlR(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point)
{
    rect = HitRect(db, point, 1);
}

void CalcBigHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point)
{
    rect = HitRect(db, point, 1.5);
}

void CalcLrgStdHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point)
{
    rect = HitRect(db, point, 2);
}

void CalcLrgHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point)
{
    rect = HitRect(db, point, 3);
}

void CalcScaledHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point)
{
    (UseLargeHandle(db) ? CalcLrgStdHndl : CalcHndlR)(db, rect, point);
}

void CalcScaledBigHndl(TGPtr<TGDB> db, TGRect& rect, const TGPoint& point)
{
    (UseLargeHandle(db) ? CalcLrgHndl : CalcBigHndl)(db, rect, point);
}

bool IsGoodPolyHandle(TGPtr<TGDB> db, const TGPoint& click, const TGPoint& handle, short index,
                      short& hitIndex)
{
    // A miss leaves `hitIndex` as it was, so a caller can test one handle after another with the
    // same variable.
    if (!HitRect(db, handle, 1).Contains(click))
        return false;
    hitIndex = index;
    return true;
}

void EditHandleRec::DrawBezHdl(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& point,
                               bool showControls) const
{
    DrawPolyHdl(db, env, point);
    // A control point gets nothing from DrawPolyHdl, and a node gets nothing here, so at most one
    // picture is drawn. A record of type kNoHdl draws nothing at all.
    if (mType == kControlHdl && (showControls || mSelected))
        DrawScaledBezCtlHndl(env, point);
}

void EditHandleRec::DrawNodeHdl(TGPtr<TGDB> db, TGStrokeworks* env, const TGPoint& point) const
{
    DrawBezHdl(db, env, point, true);
}

void EditHandleRec::DrawPolyHdl(TGPtr<TGDB>, TGStrokeworks* env, const TGPoint& point) const
{
    if (mType == kNodeHdl)
        (mSelected ? DrawScaledCornerHndl : DrawScaledHndl)(env, point);
}
