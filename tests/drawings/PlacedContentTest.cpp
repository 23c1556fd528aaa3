/*
 * Places the objects from EveryObject in symbols and references, paints them and compares the
 * pixels with what the program computes. Ink turns a picture into bounds and sample points in page
 * units. The fixture collects the contents once for each test: plain outlines for the strict
 * checks, and the objects of the second layer for the wider ones. Symbols are checked for their
 * extents and for snapping, references for their line weights and for a clip mask that cuts
 * nothing off.
 */
#include "EveryObject.h"

#include "Tessagram/Documents/References/ReferenceObjects.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Lists/CopyObjects.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Snap/Snapping.h"

#include <QLocale>

// Symbols and references can contain every kind of object, and be placed at any angle and scale. Each must be
// painted completely, and snapping and selecting must find it where it is painted.

using T = TGObjectType;

namespace {

// Ink divides pixels by this zoom, so its results are right only for pictures that were drawn with
// it.
constexpr double kZoom = 2;
const TGRect kPage(0, 0, 500, 500);
const TGPoint kPlace(250, 250);

// The angle is in radians. The scale has a horizontal and a vertical part, and a negative part
// mirrors.
struct Placing
{
    const char* name;
    double angle;
    TGPoint scale;
};

const Placing kPlacings[] = {
    {"as it is", 0, {1, 1}},  {"turned", 0.6, {1, 1}},
    {"large", 0, {2, 2}},     {"small and turned", 2.4, {0.5, 0.5}},
    {"stretched", 0, {2, 1}}, {"stretched and turned", 0.6, {0.7, 2}},
    {"mirrored", 0, {-1, 1}}, {"mirrored, stretched and turned", 4, {1.5, -0.8}},
};

/// The pixels of an image that are not white.
class Ink
{
public:
    explicit Ink(const QImage& image) : mImage(image)
    {
        // If nothing is painted the bounds stay empty, and Places() then returns no points.
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x)
                if (IsAt(x, y))
                    mBounds |= QRect(x, y, 1, 1);
    }

    TGRect Bounds() const
    {
        // Ten pixels from column 100 become a width of 5 units from 50.
        return QRectF(mBounds.x() / kZoom, mBounds.y() / kZoom, mBounds.width() / kZoom,
                      mBounds.height() / kZoom);
    }

    bool IsNear(const TGPoint& point) const
    {
        // Three pixels are 1.5 units at this zoom, the same distance that the snapping test allows
        // for surfaces. The search covers a square, so it reaches a little further diagonally.
        constexpr int kReach = 3;
        const int x = int(point.h * kZoom), y = int(point.v * kZoom);
        for (int dy = -kReach; dy <= kReach; ++dy)
            for (int dx = -kReach; dx <= kReach; ++dx)
                if (mImage.rect().contains(x + dx, y + dy) && IsAt(x + dx, y + dy))
                    return true;
        return false;
    }

    /// A sample of points all over the painted area.
    std::vector<TGPoint> Places() const
    {
        // Takes one in 13 painted pixels, counted row by row through the whole picture, so 1300
        // pixels give 100 points. Each point is the center of its pixel: column 100 gives 50.25.
        constexpr int kStep = 13;
        std::vector<TGPoint> places;
        int count = 0;
        for (int y = mBounds.top(); y <= mBounds.bottom(); ++y)
            for (int x = mBounds.left(); x <= mBounds.right(); ++x)
                if (IsAt(x, y) && ++count % kStep == 0)
                    places.emplace_back((x + 0.5) / kZoom, (y + 0.5) / kZoom);
        return places;
    }

private:
    // White is 255, so the limit also counts faint pixels at smoothed edges but leaves out the
    // faintest ones.
    bool IsAt(int x, int y) const { return qGray(mImage.pixel(x, y)) < 250; }

    QImage mImage;
    QRect mBounds;
};

class PlacedContent : public Snapping
{
protected:
    PlacedContent()
    {
        QLocale::setDefault(QLocale(QLocale::English));
        const EveryObject fill(mSource);
        const TGObjectList shapes = mSource.GetLayer(1)->LayerList();
        const auto states = (unsigned long)EveryObject::States().size();
        // The states of an outline follow each other and the first one changes nothing. With 10
        // states, the objects 0, 10, 20 and so on are therefore the plain outlines.
        for (unsigned long plain = 0; plain < shapes.size(); plain += states)
            outlines.push_back(shapes[plain].Copy());
        for (const TGObject& object : mSource.GetLayer(2)->LayerList())
            others.push_back(object.Copy());
    }

    static TGObject SymbolWith(const TGObject& content, const Placing& placing)
    {
        // SymbolOf takes degrees, so 0.6 becomes about 34.4.
        TGObject symbol = SymbolOf({content}, kPlace, RadToDeg(placing.angle), placing.scale);
        // Puts the middle of the content at kPlace, whatever the angle and scale. The snapping
        // test relies on this to recognize the center of an oval.
        symbol.SymbolData().SetOrigin(content.Bounds().MidPt());
        return symbol;
    }

    static Ink Painted(const TGObject& object)
    {
        return Ink(DrawnOnPage(kPage, kZoom, [&](TGStrokeworks* env) { DrawItem(env, &object, nullptr); }));
    }

    std::vector<TGObject> outlines; ///< shapes without a fill
    std::vector<TGObject> others;

private:
    TGDB mSource;
};

} // namespace

TEST_F(PlacedContent, SymbolsAreAsLargeAsTheyArePainted)
{
    std::vector<TGObject> contents = outlines;
    contents.insert(contents.end(), others.begin(), others.end());
    int wrong = 0;
    for (const TGObject& content : contents)
        for (const Placing& placing : kPlacings) {
            const TGObject symbol = SymbolWith(content, placing);
            const TGRect ink = Painted(symbol).Bounds();
            // The extents with their shadows must hold all the ink. One unit is added for pixels
            // that are only partly covered.
            TGRect covered = WithShadows(symbol.Extents(&db), symbol, kZoom);
            covered.Outset(1);
            // The outlines come first in the list, so the position of an element tells them apart.
            // This needs the loop variable to be a reference into the vector and not a copy.
            const bool isOutline = &content - contents.data() < std::ptrdiff_t(outlines.size());
            // Tests the other direction for outlines: the bounds may reach beyond the ink by a few
            // units at most, so a box that is far too large fails as well.
            TGRect most = ink;
            most.Outset(content.ObjectType() == T::rrect ? 5 : 2); // the box ignores the rounded corners
            const bool isRight = covered.Contains(ink) && (!isOutline || most.Contains(symbol.Bounds(&db)));
            // Counts the failures, so that the last check can report how many of all combinations
            // are wrong.
            wrong += !isRight;
            EXPECT_TRUE(isRight) << qPrintable(content.ObjectName()) << ' ' << placing.name << ": ink "
                                 << qPrintable(ink.Description()) << ", extents "
                                 << qPrintable(symbol.Extents().Description()) << ", bounds "
                                 << qPrintable(symbol.Bounds().Description());
        }
    EXPECT_EQ(wrong, 0) << "of " << contents.size() * std::size(kPlacings);
}

TEST_F(PlacedContent, SymbolsSnapWhereTheyArePainted)
{
    // Snapping has to work at the same zoom as the picture it is compared with.
    db.SetZoom(kZoom);
    for (const TGObject& content : outlines)
        for (const Placing& placing : kPlacings) {
            // Arcs also snap to their center, and round rectangles to the corners of the full rectangle.
            const bool snapsToOutline = !content.WhatObjInSet(T::arc, T::rtArc, T::rrect);
            // The center of a small oval is close enough to snap from its outline.
            const bool hasCentre = content.WhatObjInSet(T::oval, T::rOval);
            // Removes the symbol of the round before, which could otherwise attract the snap.
            db.Clear();
            const Ink ink = Painted(Draw(SymbolWith(content, placing)));
            // Deviations are counted over the sample points and reported once for each placing,
            // not for each point.
            int beside = 0;
            for (const TGPoint& place : ink.Places()) {
                beside += LineLength(At(Snap::surface, place), place) > 1.5;
                const TGPoint vertex = At(Snap::vertex, place);
                const bool isCentre = hasCentre && LineLength(vertex, kPlace) < 0.01;
                // A vertex must lie on painted ink. Excepted are shapes with vertices away from
                // their outline, and the center of an oval, which is recognized by its distance
                // from kPlace.
                beside += snapsToOutline && !isCentre && !ink.IsNear(vertex);
            }
            EXPECT_EQ(beside, 0) << qPrintable(content.ObjectName()) << ' ' << placing.name;
        }
}

TEST_F(PlacedContent, ScaledLineWeightsOfAReferenceOutlastAnUpdate)
{
    TGDB source, drawing;
    source.CurrentList().Append(&source, outlines[0].Copy())->SetLineWidth(3);
    TGObject reference = MakeReference(&drawing, &source, {}, 1);
    // Reads the pen anew at each call, because the update may replace the objects in the
    // reference.
    const auto pen = [&] { return reference.ReferenceData().ObjList()[0].GroupList()[0].PenSize(); };
    {
        // The switches apply only within this block. The update below runs without them, so the
        // doubled weight has to come from the reference itself.
        const StScaleSwitches lines(true, false);
        reference.Map(&drawing, {0, 0, 1, 1}, {0, 0, 2, 2});
    }
    EXPECT_EQ(pen(), 6);
    RefillReference(&drawing, reference, &source);
    // The source still has a weight of 3. A result of 3 would mean that the scale was lost, and 12
    // that it was applied twice.
    EXPECT_EQ(pen(), 6);
}

TEST_F(PlacedContent, ReferencesAreNotCutOff)
{
    const std::pair<const char*, void (*)(TGDB&, const TGObjectSpec&)> changes[] = {
        {"smaller",
         [](TGDB& db, const TGObjectSpec& object) {
             object->Map(&db, {0, 0, 2, 2}, {0, 0, 1, 1});
         }},
        {"larger",
         [](TGDB& db, const TGObjectSpec& object) {
             object->Map(&db, {0, 0, 1, 1}, {0, 0, 2, 2});
         }},
        {"stretched",
         [](TGDB& db, const TGObjectSpec& object) {
             object->Map(&db, {0, 0, 1, 1}, {0, 0, 2, 1});
         }},
        {"turned", [](TGDB& db, const TGObjectSpec& object) { object->Rotate(&db, 0.6, kPlace); }},
        {"mirrored",
         [](TGDB& db, const TGObjectSpec& object) {
             // Mirroring works on a position in a list, which is why the changes take a
             // TGObjectSpec and not an object. The axis leans, so the content is turned as well as
             // flipped.
             MirrorObject(&db, object.Index(), object.List(), {200, 0}, {300, 500}, false);
         }},
    };
    std::vector<TGObject> contents = outlines;
    contents.insert(contents.end(), others.begin(), others.end());
    for (const TGObject& content : contents)
        for (const auto& [name, change] : changes) {
            TGDB source, drawing;
            drawing.SetZoom(kZoom);
            // A wide line reaches beyond the points of its shape, so a mask that follows the
            // points alone would cut into it.
            source.CurrentList().Append(&source, content.Copy())->SetLineWidth(3);
            const TGObject made = MakeReference(&drawing, &source, {}, 1);
            const std::shared_ptr<TGLayer> layer = LayerForReference(&drawing, made);
            layer->LayerList().Append(&drawing, made);
            // The drawing is new and the reference is the first object appended to its layer,
            // hence index 0.
            const TGObjectSpec reference(0, layer->LayerList());
            change(drawing, reference);
            // Scaling about the origin and mirroring move the reference, so its middle is brought
            // back to the center of the page.
            reference->Offset(&drawing, kPlace - reference->Bounds().MidPt());

            const auto draw = [&](TGStrokeworks* env) { drawing.DrawDB(env, &kPage); };
            const QImage seen = DrawnOnPage(kPage, kZoom, draw);
            // With a mask as large as the page nothing visible is cut off. If the picture stays
            // the same, the mask made with the reference did not cut anything either.
            reference->ReferenceData().SetClipMask(TGPolygonRef(kPage));
            // The mask was changed in the data and not through the object, so the object is told
            // about it before it is drawn again.
            reference->SetChanged();
            // Both pictures come from the same drawing at the same zoom, so they are compared
            // without a tolerance.
            EXPECT_TRUE(seen == DrawnOnPage(kPage, kZoom, draw))
                << qPrintable(content.ObjectName()) << ' ' << name;
        }
}
