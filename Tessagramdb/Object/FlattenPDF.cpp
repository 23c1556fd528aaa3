/*
 * FlattenPDF reads the elements of a page and passes each to the Add overload for its type, which
 * appends objects to a common vector. PagePlace gives these functions the mapping from the page to
 * the drawing, still without the page's rotation. When all elements are converted, the objects
 * outside the visible part are dropped, and the others are rotated with the page, selected and
 * appended to the list. Until then the list is untouched, so that stopping early leaves nothing
 * behind.
 */
#include "BMUtilities/SystemExtensions.h"
#include "Platform/Pdf/PdfContent.h"
#include "Platform/Pdf/PdfPage.h"
#include "Platform/Text/TextAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/CreateTextObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <cmath>
#include <numbers>
#include <utility>

// Converts a placed PDF page to drawing objects: outlines, texts and pictures, where the page shows them.

using Platform::PdfCaption;
using Platform::PdfOutline;
using Platform::PdfPicture;

namespace {

/// Converts page coordinates, with y upward, to the page's rectangle in the drawing, before the page is
/// rotated.
class PagePlace
{
public:
    explicit PagePlace(const TGObject& page) : mRotation(page.RotationAngle())
    {
        const std::vector<Platform::PdfPage> pages = Platform::PdfPage::Read(page.PDFData().PDFData());
        // The first page counts. If there is none or its box is empty, the transform remains the
        // identity, which also avoids a division by 0.
        const QRectF box = pages.empty() ? QRectF() : pages.front().MediaBox();
        const QRectF place = page.DestRect();
        // The factors apply from left to right. As y points upward, bottom() of the box is the
        // page's upper edge. A box of 600 x 800 at the origin, placed at (100, 50) with 300 x 400,
        // takes (0, 800) to (100, 50) and (600, 0) to (400, 450).
        if (!box.isEmpty())
            mTransform = QTransform::fromTranslate(-box.left(), -box.bottom()) *
                         QTransform::fromScale(place.width() / box.width(), -place.height() / box.height()) *
                         QTransform::fromTranslate(place.left(), place.top());
    }

    const QTransform& Transform() const { return mTransform; }
    TGPoint operator()(const QPointF& point) const { return TGPoint(mTransform.map(point)); }
    // The determinant is the factor for areas, so its root is a mean factor for lengths where
    // width and height are scaled differently: 2 and 0.5 give 1.
    double Scaled(double length) const { return length * std::sqrt(std::abs(mTransform.determinant())); }
    /// Converts an angle on the page to an angle in the drawing.
    double Angle(double angle) const
    {
        // Mapping a direction instead of the angle itself takes the flipped y axis and uneven
        // scaling into account. A quarter turn upward on the page becomes -90 degrees.
        const QLineF along(mTransform.map(QPointF()),
                           mTransform.map(QPointF(std::cos(angle), std::sin(angle))));
        return std::atan2(along.dy(), along.dx());
    }
    /// Whether a text at this angle can be read once the page is rotated. A vertical one runs upward.
    bool IsReadable(double angle) const
    {
        constexpr double kTolerance = 0.001;
        // The cosine is positive for text that runs to the right. It is about 0 for vertical text,
        // where the tolerance decides: -90 degrees, upward, becomes readable and +90 degrees does
        // not.
        return std::cos(angle + mRotation + kTolerance) > 0;
    }

private:
    double mRotation;
    QTransform mTransform;
};

std::vector<TGPath> Subpaths(const QPainterPath& path, const PagePlace& place)
{
    std::vector<TGPath> subpaths;
    TGPoint start;
    for (int i = 0; i < path.elementCount(); ++i) {
        const TGPoint point = place(path.elementAt(i));
        if (path.elementAt(i).isMoveTo()) {
            subpaths.emplace_back().MoveTo(start = point);
        } else if (path.elementAt(i).isCurveTo()) {
            // Qt stores a curve as three elements, the first control point and two more for the
            // rest, so two are skipped. A QPainterPath begins with a move, hence back() exists
            // here.
            subpaths.back().CurveTo(point, place(path.elementAt(i + 1)), place(path.elementAt(i + 2)));
            i += 2;
        } else {
            subpaths.back().LineTo(point);
        }
        const bool isLast = i + 1 == path.elementCount() || path.elementAt(i + 1).isMoveTo();
        // The path has no element for closing. A subpath counts as closed if it ends exactly where
        // it began.
        if (isLast && subpaths.back().CurrentPoint() == start)
            subpaths.back().ClosePath();
    }
    return subpaths;
}

/// Joins all subpaths to one outline. The same line leads to each subpath and back, so that holes stay open.
TGPath Joined(const std::vector<TGPath>& subpaths)
{
    // A single subpath is returned as it is, so an open line stays open.
    if (subpaths.size() == 1)
        return subpaths.front();
    TGPath joined;
    TGPoint start, first;
    for (const TGPath& subpath : subpaths) {
        subpath.ForAll(
            [&](const TGPoint& point) {
                // `start` is the first point of the whole outline, `first` that of the current
                // subpath.
                if (joined.empty())
                    joined.MoveTo(start = point);
                joined.LineTo(first = point);
            },
            [&](const TGPoint& point) { joined.LineTo(point); },
            [&](const TGPoint& a, const TGPoint& b, const TGPoint& end) { joined.CurveTo(a, b, end); },
            [] {});
        // Closes the subpath, then returns to the common start. The connecting line is thus
        // traversed once in each direction and encloses no area.
        joined.LineTo(first);
        joined.LineTo(start);
    }
    joined.ClosePath();
    return joined;
}

TGSharedResource<TGColor> Solid(const Platform::Color& color)
{
    // The color is made opaque because AddOutline sets the alpha of pen and fill separately.
    return TGSharedResource<TGColor>(TGColor(color.WithAlpha(1)));
}

/// Adds the outline with its pen, its fill or both. A null color means that there is none.
void AddOutline(const TGPath& path, const PdfOutline& look, const PagePlace& place,
                std::vector<TGObject>& objects)
{
    TGObject object;
    if (!PathToObj(path, object))
        return;
    OptimizeBez(object);
    // A line has no area to fill, so without a pen nothing of it would show.
    if (object.ObjectType() == TGObjectType::line && look.stroke.IsNull())
        return;
    object.SetPenPattern(look.stroke.IsNull() ? kNonePat() : kBlackPat());
    object.SetFillPattern(look.fill.IsNull() ? kNonePat() : kBlackPat());
    if (!look.fill.IsNull()) {
        object.SetFillColor(Solid(look.fill));
        object.SetFillAlpha(look.fill.Alpha());
    }
    if (!look.stroke.IsNull()) {
        constexpr double kThinnest = 0.1;
        object.SetPenColor(Solid(look.stroke));
        object.SetPenAlpha(look.stroke.Alpha());
        // Keeps very thin lines, including those of width 0, from vanishing.
        object.SetLineWidth(std::max(place.Scaled(look.lineWidth), kThinnest));
        object.SetEndCaps(look.cap == Qt::RoundCap    ? TGLineCap::round
                          : look.cap == Qt::SquareCap ? TGLineCap::square
                                                      : TGLineCap::butt);
        object.SetLineJoin(look.join == Qt::RoundJoin   ? TGLineJoin::round
                           : look.join == Qt::BevelJoin ? TGLineJoin::bevel
                                                        : TGLineJoin::miter);
        if (std::vector<double> dashes = look.dashes; !dashes.empty()) {
            // Dashes and gaps alternate, so an odd pattern has to run twice to end with a gap: 1,
            // 2, 3 becomes 1, 2, 3, 1, 2, 3. The source is look.dashes because a vector can't
            // insert a range of its own.
            if (dashes.size() % 2 != 0)
                dashes.insert(dashes.end(), look.dashes.begin(), look.dashes.end());
            for (double& length : dashes)
                length = place.Scaled(length);
            object.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, std::move(dashes))));
        }
    }
    objects.push_back(std::move(object));
}

void Add(const PdfOutline& outline, const PagePlace& place, std::vector<TGObject>& objects)
{
    const std::vector<TGPath> subpaths = Subpaths(outline.path, place);
    // One object is enough here: there are no connecting lines, or no pen that would draw them.
    if (subpaths.size() == 1 || outline.stroke.IsNull()) {
        AddOutline(Joined(subpaths), outline, place, objects);
        return;
    }
    // The lines that join subpaths must not be drawn.
    PdfOutline filling = outline, lines = outline;
    filling.stroke = lines.fill = Platform::Color();
    // A filled and stroked ring gives three objects: the joined filling first, then the lines of
    // its two subpaths.
    if (!outline.fill.IsNull())
        AddOutline(Joined(subpaths), filling, place, objects);
    for (const TGPath& subpath : subpaths)
        AddOutline(subpath, lines, place, objects);
}

void Add(const PdfCaption& caption, const PagePlace& place, std::vector<TGObject>& objects)
{
    const Platform::Font font = caption.font.WithSize(place.Scaled(caption.font.Size()));
    const TGPoint start = place(caption.start);
    const TGTextStyleRecord style(font, Solid(caption.color), Platform::TextAlignment::Left, 1);
    TGObject& object = objects.emplace_back();
    // caption.start lies on the baseline, but the text is placed by its top left corner, hence the
    // ascent. The offset below corrects for the extra ascent in the same direction.
    CreateTextObject(caption.text, style, Platform::TextAlignment::Left, start - TGPoint(0, font.Ascent()),
                     TextBaseLoc::topLeft, object);
    object.TextData()->Offset({0, -object.TextData()->ExtraAscent()});
    const double angle = place.Angle(caption.angle);
    if (caption.isMirrored) { // on a flipped page: covers the same area, but stays readable
        const TGRect box = object.TextData()->Bounds();
        // Mirrors the box at the baseline. With the baseline at 100 and a box from 90 to 103, the
        // shift is 200 - 193 = 7, and the box then reaches from 97 to 110. This must precede the
        // rotation, as it works on the upright box.
        object.TextData()->Offset({0, 2 * start.v - box.top - box.bottom});
        // Half a turn about the middle keeps the covered area and makes the text readable.
        if (!place.IsReadable(angle))
            RotateObj(nullptr, &object, std::numbers::pi, object.TextData()->Bounds().MidPt());
    }
    if (std::abs(angle) > 1e-9)
        RotateObj(nullptr, &object, angle, start);
}

void Add(const PdfPicture& picture, const PagePlace& place, std::vector<TGObject>& objects)
{
    // Takes the unit square of the picture to the page and on to the drawing. The page's transform
    // flips y, so a picture that isn't mirrored has a negative determinant here.
    const QTransform toDrawing = picture.place * place.Transform();
    const QLineF across(toDrawing.map(QPointF()), toDrawing.map(QPointF(1, 0)));
    const QLineF up(toDrawing.map(QPointF()), toDrawing.map(QPointF(0, 1)));
    // Built from the centre and half the side lengths. The rectangle is upright; the rotation is
    // set separately below.
    const TGRect rect(TGPoint(toDrawing.map(QPointF(0.5, 0.5))), across.length() / 2, up.length() / 2);
    // The sum is infinite or not a number as soon as one of the sides is, so one test covers the
    // four.
    if (picture.image.isNull() || !std::isfinite(rect.left + rect.top + rect.right + rect.bottom))
        return;
    TGObject object(TGObjectType::bits);
    // y grows upward on the page, but downward in the drawing.
    object.SetImage(toDrawing.determinant() < 0 ? picture.image : picture.image.mirrored());
    object.SetDestRect(rect);
    object.SetCropRect(rect);
    object.SetRotationAngle(std::atan2(across.dy(), across.dx()));
    object.SetFillPattern(kNonePat());
    objects.push_back(std::move(object));
}

} // namespace

void FlattenPDF(const TGObject* page, TGObjectList list)
{
    const PagePlace place(*page);
    std::vector<TGObject> objects;
    for (const Platform::PdfElement& element : Platform::ReadPdfContent(page->PDFData().PDFData(), Aborted)) {
        // Aborted is also passed to the reader, so this test catches a stop during reading as well
        // as during conversion.
        if (Aborted())
            return; // adds nothing rather than half a page
        // The overload is chosen at compile time; an element type without a matching Add does not
        // compile.
        std::visit([&](const auto& part) { Add(part, place, objects); }, element);
    }

    const TGRect seen = page->CropRect();
    const TGPoint centre = seen.MidPt();
    for (TGObject& object : objects) {
        // Compared before the rotation, while the objects and the crop rectangle share the
        // unrotated coordinates. An object that crosses the edge is kept whole, not cut.
        if (!NaiveSectTRect(object.Bounds(), seen))
            continue;
        if (page->RotationAngle() != 0)
            RotateObj(nullptr, &object, page->RotationAngle(), centre);
        object.Select();
        list.Append(ActiveDrawingWindow(), object);
    }
}
