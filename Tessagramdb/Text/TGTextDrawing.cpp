/*
 * Draws a text in place, along a path or into a PDF, and converts it to outlines. Draw() places
 * the text with its rotation and flips, then tries letters, then a single line from the summary,
 * and at last the full layout. The layout, its letters and its dark copy are caches in mView that
 * these const methods fill and drop, so the order in which they are asked matters.
 */
#include "Kitextras/Colors.h"
#include "Platform/Graphics/GraphicsContext.h"
#include "Platform/Text/Letters.h"
#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPoly.h"
#include "QuorCommon/TGPolygonRef.h"
#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/TGDrawingContainer.h"
#include "Tessagramdb/Drawing/TextsInSymbols.h"
#include "Tessagramdb/Geometry/CurveSegments.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/Text/TextOnSheet.h"

#include <QScopeGuard>
#include <QTransform>

#include <algorithm>

namespace {

Platform::RichText ForDarkSheet(const Platform::RichText& text)
{
    namespace Attribute = Platform::TextAttribute;
    Platform::RichText dark = text;
    const auto turn = [&](const QString& name, const Platform::Color& usual) {
        // Runs are read from the original while the copy changes, so the loop isn't disturbed.
        // Text without a color counts as black and is turned too, but a missing background stays
        // missing.
        for (const auto& [range, value] : text.Runs(name, text.All()))
            if (const auto color = value.isValid() ? value.value<Platform::Color>() : usual; !color.IsNull())
                dark.SetAttribute(name, QVariant::fromValue(ToDarkMode(color)), range);
    };
    turn(Attribute::kColor, Platform::Colors::Black);
    turn(Attribute::kBackgroundColor, {});
    return dark;
}

} // namespace

/// Checks the revision, since changes to the working view send no notification.
const Platform::RichText& TGText::ViewOnDarkSheet() const
{
    const Platform::RichText& view = GetWorkingView();
    std::optional<Platform::RichText>& dark = mView.onDarkSheet;
    // The width is compared as well, because the copy has a layout of its own.
    if (!dark || mView.revisionOnDarkSheet != view.Revision() || dark->Width() != view.Width()) {
        dark = ForDarkSheet(view);
        mView.revisionOnDarkSheet = view.Revision();
    }
    return *dark;
}

void DrawTextOnSheet(const TGStrokeworks* env, const Platform::RichText& text, QPointF topLeft)
{
    if (DrawsOnDarkSheet(env))
        ForDarkSheet(text).Draw(*env->Context(), topLeft);
    else
        text.Draw(*env->Context(), topLeft);
}

// QTransform applies the last step first: the center moves to the origin, then come the flips, the
// rotation and the way back. With the center at 50, a horizontal flip takes an edge at 10 to -40,
// then to 40 and finally to 90.
QTransform TGText::Placement() const
{
    const TGPoint center = mBounds.MidPt();
    QTransform placed;
    placed.translate(center.h, center.v);
    placed.rotateRadians(mAngle);
    placed.scale(mFlipHorizontal ? -1 : 1, mFlipVertical ? -1 : 1);
    if (!mTrueFlip) {
        const TGPoint readable = TurnedOver(mAngle);
        placed.scale(readable.h, readable.v);
    }
    return placed.translate(-center.h, -center.v);
}

void TGText::Draw(TGStrokeworks* env) const
{
    Platform::GraphicsContext* const context = env->Context();
    if (!context || mData.isEmpty())
        return;
    const StGeometryCTM geometry(env);
    const StContextState state(context);
    context->SetAlpha(context->Alpha() * TextOpacity());
    context->Concat(Placement());

    // When printing and exporting, each text is drawn only once, so don't keep a hundred thousand layouts.
    const bool isKept = mView.text || context->DrawsToScreen();
    const bool isDark = DrawsOnDarkSheet(env);
    const bool isImage = context->DrawsToScreen() || !context->ImageSize().isEmpty();
    const Platform::Letters* const letters = isImage ? LettersToDraw() : GetLetters();
    if (letters && isImage)
        return letters->Draw(*context, mBounds.TopLeft(), isDark ? ToDarkMode : nullptr);
    // Drawing the line needs the width from the letters, so without them the summary isn't asked
    // for.
    const Platform::RtfSummary* const glance = letters ? AtAGlance() : nullptr;
    if (glance && Platform::DrawLine(*context, *glance, letters->width, mBounds.TopLeft()))
        return;

    const Platform::RichText& view = isDark ? ViewOnDarkSheet() : GetWorkingView();
    view.Draw(*context, mBounds.TopLeft());
    // isKept was decided before GetWorkingView() could fill the cache, so only a layout made by
    // this call is dropped.
    if (!isKept)
        mView.text.reset();
}

/// A layout takes 20 KB and is rarely needed again, so only the letters are kept.
const Platform::Letters* TGText::LettersToDraw() const
{
    // Changes that haven't been flushed exist only in the layout. Letters could show the old text,
    // and dropping the layout below would lose the changes.
    if (mView.text && mView.text->Revision() != mView.revisionInData)
        return nullptr;
    if (!mView.letters && !GetLetters())
        mView.letters = GetWorkingView().GetLetters();
    if (mView.letters)
        mView.text.reset();
    return mView.letters.get();
}

QByteArray TGText::CreatePDF() const
{
    const Platform::RichText& view = GetWorkingView();
    const QRectF used = view.UsedRect();
    // The page of a caption is just as wide as its used part, and the shift by -left brings that
    // part to the edge: used from 30 to 70 gives a page 40 wide, drawn at -30. Other texts get the
    // full width of their bounds.
    const double left = mIsCaption ? used.left() : 0, width = mIsCaption ? used.width() : mBounds.Width();
    TGDrawingContainer page({0, 0, width, view.Height()}, 1, true, 0,
                            TGDrawingContainer::Page::forOtherPrograms);
    page.BeginRecording();
    view.Draw(*page.Context(), {-left, 0});
    page.EndRecording();
    return page.PDFData();
}

void TGText::DrawOnPath(TGStrokeworks* env, const TGPolygonRef& path) const
{
    Platform::GraphicsContext* const context = env->Context();
    if (!context || path.size() < 2)
        return;
    const StGeometryCTM geometry(env);
    const StContextState state(context);
    context->SetAlpha(context->Alpha() * TextOpacity());
    const TGPoly line(path);
    const double length = line.Length();
    const auto pointAt = [&](double distance) {
        return line.CalcPtFromEnd(std::clamp(distance, 0.0, length), true);
    };
    const QList<Platform::TextGlyph> glyphs = GetWorkingView().Glyphs();
    double textWidth = 0;
    for (const Platform::TextGlyph& glyph : glyphs)
        textWidth += glyph.rect.width();
    // Each letter gets a part of the path in proportion to its width, so that words stay together.
    double before = 0;
    const TGPoint readable = TurnedOver(0);
    const bool isMirrored = readable.h * readable.v < 0;
    for (const Platform::TextGlyph& glyph : glyphs) {
        // A letter that starts at 25 in a text 100 wide goes to 50 on a path 200 long. If the text
        // has no width, everything starts at 0.
        const double distance = textWidth > 0 ? before / textWidth * length : 0;
        before += glyph.rect.width();
        const TGPoint place = pointAt(distance);
        QTransform placed;
        placed.translate(place.h, place.v);
        // The letter follows the chord from its start to the point one letter width further on,
        // which pointAt() limits to the end of the path.
        placed.rotateRadians(TGLine(place, pointAt(distance + glyph.rect.width())).Angle());
        placed.scale(1, isMirrored ? -1 : 1);
        context->BeginPath();
        context->AddPath(placed.map(glyph.outline));
        context->SetFillPaint(DrawsOnDarkSheet(env) ? ToDarkMode(glyph.color) : glyph.color);
        context->DrawPath(Platform::PathMode::Fill);
    }
}

namespace {

using Contour = std::vector<TGPoint>;

/// Converts the elements of a path from `first` up to `end` to the points of a closed Bezier polygon.
Contour BezierContour(const QPainterPath& path, int first, int end)
{
    const auto point = [&path](int i) { return TGPoint(path.elementAt(i)); };
    const TGPoint start = point(first);
    Contour contour{start, start}; // incoming handle and node; the segment adds the outgoing handle
    const auto lineTo = [&contour](const TGPoint& node) {
        contour.insert(contour.end(), {contour.back(), node, node});
    };
    for (int i = first + 1; i < end;) {
        // A curve takes three elements, two handles and a node. A line takes one, and its handles
        // lie on its nodes.
        if (path.elementAt(i).isCurveTo()) {
            contour.insert(contour.end(), {point(i), point(i + 1), point(i + 2)});
            i += 3;
        } else {
            lineTo(point(i++));
        }
    }
    if (contour.back() != start)
        lineTo(start);
    if (contour.size() == 2)
        return {};
    // The last node repeats the first, with the same handles.
    contour.push_back(contour[2]);
    // Each node has three points, and the first incoming handle was only a placeholder until now.
    // A triangle has 2 + 3 × 3 + 1 = 12 points, so four nodes, the last equal to the first.
    contour.front() = contour[contour.size() - 3];
    return contour;
}

} // namespace

std::vector<Contour> TGText::GetOutlines(double flatness) const
{
    constexpr double kFlattened = 0.1;
    QPainterPath path;
    for (const Platform::TextGlyph& glyph : GetWorkingView().Glyphs())
        path.addPath(glyph.outline.translated(glyph.origin));
    path.translate(mBounds.TopLeft());

    std::vector<Contour> outlines;
    for (int first = 0, end = 0; first < path.elementCount(); first = end) {
        // The first step passes this contour's own move, which would otherwise end the loop at
        // once.
        do
            ++end;
        while (end < path.elementCount() && !path.elementAt(end).isMoveTo());
        const Contour contour = BezierContour(path, first, end);
        // A move without any segment gives no outline. A flatness of zero keeps the curves, and
        // any other value flattens them by kFlattened.
        if (!contour.empty())
            outlines.push_back(flatness == 0 ? contour : BPoly(TGPolygonRef(contour), kFlattened).Vertices());
    }
    return outlines;
}
