/*
 * Fills a drawing with sample objects that several tests render, measure and damage. The
 * constructor does all the work: a table of shapes, then single objects with contents, then layers
 * with display settings, then a reference. Static helpers build the objects by value, and the Add
 * methods move them into place and append them to a layer. Outlines() and States() are addressed
 * by position, here and in PlacedContentTest, so their order is part of what callers rely on.
 */
#pragma once

#include "Platform/Text/RichText.h"
#include "Platform/Text/RtfWriter.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <QBuffer>
#include <QPageSize>
#include <QPainter>
#include <QPdfWriter>

#include <functional>
#include <numbers>

// A drawing that holds one of every kind of object, in every state that changes how it is drawn.

/// Adds the objects to a drawing, on a page of 440 × 560 units.
class EveryObject
{
public:
    // The shapes take 10 states of 40 units by 13 outlines of 30 units, which is 400 × 390. The
    // other objects stand below that, from about 395 down.
    static constexpr double kWidth = 440, kHeight = 560;

    // The objects belong to the drawing, so tests can let the EveryObject go as soon as it is
    // constructed.
    explicit EveryObject(TGDB& db) : mDB(db)
    {
        db.SetUndo();
        AddShapes();
        AddContents();
        AddLayers();
        AddReference();
    }

    using Change = std::function<void(TGObject&)>;

private:
    using T = TGObjectType;
    static constexpr double kPi = std::numbers::pi;

    static TGSharedResource<TGColor> Color(double red, double green, double blue)
    {
        return TGSharedResource<TGColor>(TGColor(Platform::Color(red, green, blue)));
    }

    static TGObject Line(const TGPoint& from, const TGPoint& to)
    {
        TGObject line(T::line);
        line.SetLinePts(from, to);
        return line;
    }

    // Takes the object by value and returns the changed one, so that a variation can be made
    // within an expression without touching the caller's object.
    static TGObject With(TGObject object, const Change& change)
    {
        change(object);
        return object;
    }

    // The members are appended without a database, because the group is not part of a drawing yet.
    // It joins one when the finished object is appended to a layer.
    static TGObject Group(const std::vector<TGObject>& members)
    {
        TGObject group(T::grp);
        for (const TGObject& member : members)
            group.GroupList().Append(nullptr, member);
        return group;
    }

    // The lines are the motif of the hatch, held as a group inside the record. The type decides
    // how the motif is used, and the line weight of 0.5 is set in the record itself.
    static TGSharedResource<TGHatchRecord> Hatch(TGHatchType type, const std::vector<TGObject>& lines)
    {
        TGHatchRecord hatch(Group(lines));
        hatch.SetHatchType(type);
        hatch.SetHatchHasLineWeight(true);
        hatch.SetHatchLineWeight(0.5);
        return TGSharedResource<TGHatchRecord>(hatch);
    }

    static void Fill(TGObject& object)
    {
        object.SetFillPattern(kBlackPat());
        object.SetFillColor(Color(0.7, 0.85, 1));
    }

    // One outline of each kind, in a cell of 40 × 30 units.

    static std::vector<TGObject> Outlines()
    {
        // The box keeps 6 units free on each side of the cell, which leaves room for wide pens,
        // arrows and shadows that reach beyond the outline.
        const TGRect box(6, 6, 34, 24);
        const std::vector<TGPoint> zigzag{{6, 22}, {14, 7}, {22, 22}, {34, 8}};
        std::vector<TGObject> outlines{Line({6, 22}, {34, 8})};
        for (const T type : {T::rect, T::oval, T::arc, T::rtRect, T::rrect, T::rOval, T::rtArc}) {
            TGObject& shape = outlines.emplace_back(type);
            shape.SetUnRtRect(box);
            if (type == T::arc || type == T::rtArc) {
                shape.SetStartAngle(0.5);
                shape.SetArcAngle(4);
            }
            // Of the types in this loop, the three plain ones stay upright and the others are
            // turned. The round rectangle is both turned and given corners.
            if (type != T::rect && type != T::oval && type != T::arc)
                shape.SetRotationAngle(0.3);
            if (type == T::rrect)
                shape.SetOvalRad(10);
        }
        outlines.emplace_back(T::poly).SetPolygonRef(TGPolygonRef(zigzag));
        // The first point is repeated as the last one and the object is marked as closed, in
        // contrast to the open zigzag before it.
        outlines.emplace_back(T::poly).SetPolygonRef(TGPolygonRef({{6, 6}, {34, 10}, {24, 24}, {6, 6}}));
        outlines.back().SetClosed(true);
        outlines.emplace_back(T::smooth).SetPolygonRef(TGPolygonRef(zigzag));
        // Both end points are given twice, and between them stand the two points that pull the
        // curve away from a straight line. These lie outside the cell, though the curve itself
        // stays within it.
        outlines.emplace_back(T::bez).SetPolygonRef(
            TGPolygonRef({{6, 22}, {6, 22}, {8, -8}, {32, 38}, {34, 8}, {34, 8}}));
        TGPath path;
        path.MoveTo({6, 10});
        path.CurveTo({16, -2}, {20, 26}, {34, 8});
        path.LineTo({30, 24});
        path.ClosePath();
        outlines.emplace_back(T::kPath).SetPath(path);
        // Outlines start without a fill, so a state that wants one has to set it.
        // PlacedContentTest relies on this when it compares the bounds with the painted lines.
        for (TGObject& outline : outlines)
            outline.SetFillPattern(kNonePat());
        return outlines;
    }

public:
    /// Attributes to apply to each outline.
    static std::vector<Change> States()
    {
        const auto crossed = Hatch(TGHatchType::hatch, {Line({0, 0}, {3, 3}), Line({0, 0}, {-3, 3})});
        // Together the lines make a tile of 8 × 8 units with two rows of bricks. The upright joint
        // is at 0 in the first row and at 4 in the second, so the rows are shifted by half a
        // brick.
        const auto bricks = Hatch(TGHatchType::vector, {Line({0, 0}, {8, 0}), Line({0, 4}, {8, 4}),
                                                        Line({0, 0}, {0, 4}), Line({4, 4}, {4, 8})});
        const TGSharedResource<TGLineEndType> arrow(TGLineEndType({8, 3}, TGArrowType::arrow, 1));
        const TGSharedResource<TGLineEndType> ball(TGLineEndType({2, 0}, TGArrowType::ball, 1));
        TGGradientData gradient;
        gradient.SetAngle(0.5);
        gradient.Colors() = {{1, 0.9, 0.3, 1, 0}, {0.8, 0.1, 0.3, 1, 1}};
        // Captures the line ends by value, as the states below capture this lambda, because the
        // returned functions outlive the local variables.
        const auto marked = [=](TGObject& object) {
            object.SetArrow1(ball);
            object.SetArrow2(arrow);
            object.SetArrowAtStart(true);
            object.SetArrowAtEnd(true);
        };
        // The first state must leave the object as it is, because PlacedContentTest picks the
        // plain outlines by taking each object at a multiple of the number of states. Cluster()
        // uses the positions 4 and 6 to 9.
        return {
            [](TGObject&) {},
            [](TGObject& object) { // sharp joins
                Fill(object);
                object.SetLineWidth(3);
            },
            [](TGObject& object) {
                Fill(object);
                // Replaces the solid pattern that Fill has just set, so it has to come after that
                // call. The fill color stays.
                object.SetFillPattern(TGSharedResource<TGPattern>(TGPattern(TGPageBreakPattern())));
                object.SetPenPattern(kGrayPat());
                object.SetLineWidth(2);
            },
            [=](TGObject& object) { object.SetHatch(crossed); },
            [=](TGObject& object) {
                Fill(object);
                object.SetHatch(bricks);
                object.SetHatchOrigin(5);
            },
            [](TGObject& object) {
                object.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {6, 3, 1, 3})));
                object.SetEndCaps(TGLineCap::butt);
            },
            marked,
            [](TGObject& object) {
                Fill(object);
                object.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.5, {3, -3}, 2, kBlackColor())));
            },
            [=](TGObject& object) {
                Fill(object);
                marked(object);
                object.SetLineWidth(3);
                // Fill and pen are both translucent here, with a wide line and arrows, so places
                // where outline, arrows and fill overlap can show in the picture.
                object.SetFillAlpha(0.5);
                object.SetPenAlpha(0.4);
            },
            [=](TGObject& object) {
                Fill(object);
                object.SetGradient(TGSharedResource<TGGradient>(TGGradient(gradient)));
            },
        };
    }

private:
    void AddShapes()
    {
        // PlacedContentTest finds this layer by the number 1 and "Contents" by the number 2, so
        // the layers must be added in this order.
        const std::shared_ptr<TGLayer> layer = mDB.AddLayer(QStringLiteral("Shapes"));
        TGPoint place;
        for (const TGObject& outline : Outlines()) {
            // Each outline makes a row and each state a column. Object 23, for example, is outline
            // 2 in state 3, an oval with the crossed hatch, and is moved by (120, 60).
            for (const Change& state : States()) {
                TGObject object = With(outline.Copy(), state);
                object.Offset(nullptr, place);
                layer->LayerList().Append(&mDB, object);
                place.h += 40;
            }
            place = {0, place.v + 30};
        }
    }

    // Objects that contain text, pictures or other objects.

    static TGObject Text(const TGRect& bounds, double angle)
    {
        const auto look = [](const char* font, double size, const Platform::Color& color) {
            return Platform::TextAttributes{
                {Platform::TextAttribute::kFont, QVariant::fromValue(Platform::Font(font, size))},
                {Platform::TextAttribute::kColor, QVariant::fromValue(color)}};
        };
        Platform::RichText text(QStringLiteral("Kitchen "),
                                look("LiberationSans-Bold", 10, Platform::Colors::Black));
        // Replacing an empty range at the end appends the second piece, so one text object holds
        // two fonts, sizes and colors.
        text.Replace({text.Length(), 0}, QStringLiteral("with a view of the yard"),
                     look("LiberationSerif", 8, Platform::Color(0, 0.3, 0.7)));
        TGObject object(T::kAdvText);
        object.TextData()->SetBounds(bounds, false);
        object.TextData()->SetRTFData(Platform::WriteRtf(text), false);
        object.TextData()->SetAngle(angle);
        object.SetFillPattern(kNonePat());
        return object;
    }

    // Builds a dimension in millimetres with one decimal setting and arrows at both ends. The
    // caller's change can override these defaults.
    static TGObject Dimension(const TGLine& line, const Change& change)
    {
        const TGSharedResource<TGLineEndType> arrow(TGLineEndType({8, 3}, TGArrowType::arrow, 1));
        TGObject dimension(T::dimLine);
        dimension.SetLine(line);
        dimension.SetArrow1(arrow);
        dimension.SetArrow2(arrow);
        dimension.SetArrowAtStart(true);
        dimension.SetArrowAtEnd(true);
        dimension.SetFillPattern(kNonePat());
        dimension.SetUnits(kMillimetres);
        dimension.SetAccuracy(1);
        dimension.SetTextFont(Platform::Font("LiberationSans", 8));
        dimension.SetTextSize(8);
        dimension.SetDimFlag(TGDimensionDataRef::rotatedText, true);
        dimension.SetDimFlag(TGDimensionDataRef::arrowsInside, true);
        // The change has to come before DimLine, so that DimLine works with the final flags,
        // tolerances and justification.
        change(dimension);
        DimLine(nullptr, dimension, TGUnitRecord(kMetres, 2));
        return dimension;
    }

    /// Green, with a red pixel at the top left and a transparent one in the middle.
    static QImage Image()
    {
        QImage image(5, 5, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::green);
        // One marked corner is enough to tell a turned or mirrored picture from an upright one.
        image.setPixelColor(0, 0, Qt::red);
        image.setPixelColor(2, 2, Qt::transparent);
        return image;
    }

    // Writes a PDF of one page in memory. At 72 dots per inch a unit of the painter is one point,
    // so the drawing commands use the same 40 × 30 as the page size.
    static QByteArray Page()
    {
        QByteArray bytes;
        QBuffer buffer(&bytes);
        buffer.open(QIODevice::WriteOnly);
        QPdfWriter writer(&buffer);
        writer.setResolution(72);
        writer.setPageSize(QPageSize(QSizeF(40, 30), QPageSize::Point));
        writer.setPageMargins({});
        QPainter painter(&writer);
        painter.fillRect(0, 0, 40, 30, QColor(255, 240, 200));
        painter.drawEllipse(4, 4, 20, 20);
        // Ending the painter completes the PDF. Left to the destructor, that would happen only
        // after the return value had been taken from the bytes.
        painter.end();
        return bytes;
    }

    static TGObject Placed(TGObject object, double angle)
    {
        object.SetDestRect({0, 0, 40, 30});
        // The crop is narrower than the destination, 32 of 40 units, so that cutting off is
        // covered along with placing and turning.
        object.SetCropRect({0, 0, 32, 30});
        object.SetRotationAngle(angle);
        // The fill gives the transparent pixel of the image something to show.
        object.SetFillPattern(kBlackPat());
        object.SetFillColor(Color(1, 0.6, 1));
        return object;
    }

    // The origin (10, 10) of the definition comes to lie at the location (20, 20), and angle and
    // scale act around it. With a horizontal scale of -1 and no angle, the content point (14, 10)
    // lands at (16, 20).
    static TGObject Symbol(const TGObject& content, double angle, double hScale)
    {
        TGSymbolDataRef definition;
        definition.SetOrigin({10, 10});
        definition.SetList(TGObjectList(nullptr, content));
        TGUserDataRef data;
        data.SetSymbolData(definition);
        data.SetLocation({20, 20});
        data.SetAngle(angle);
        data.SetHScale(hScale);
        TGObject symbol(T::user);
        symbol.SetUserData(data);
        return symbol;
    }

    /// A group of overlapping objects with different attributes.
    static TGObject Cluster()
    {
        const std::vector<Change> states = States();
        const std::vector<TGObject> outlines = Outlines();
        std::vector<TGObject> members;
        // Each pair is a position in Outlines() and one in States(): a rectangle with bricks, a
        // translucent oval with arrows, an open polygon with a shadow, a line with arrows and a
        // turned rectangle with a gradient.
        for (const auto& [outline, state] :
             {std::pair(1, 4), std::pair(2, 8), std::pair(8, 7), std::pair(0, 6), std::pair(4, 9)}) {
            TGObject member = With(outlines[std::size_t(outline)].Copy(), states[std::size_t(state)]);
            // The size is read before the member is added, so the first stays in place and the
            // fifth moves by (24, 12). The members overlap, which makes their order visible.
            member.Offset(nullptr, TGPoint(6, 3) * double(members.size()));
            members.push_back(member);
        }
        return Group(members);
    }

    void AddContents()
    {
        const std::shared_ptr<TGLayer> layer = mDB.AddLayer(QStringLiteral("Contents"));
        // Takes the object by value and moves it before it is appended, so the builders can work
        // near the origin.
        const auto add = [&](TGObject object, const TGPoint& place) {
            object.Offset(nullptr, place);
            layer->LayerList().Append(&mDB, object);
        };
        const auto nothing = [](TGObject&) {};

        add(Dimension({{0, 0}, {100, 0}}, nothing), {10, 405});
        // Two arrows of 8 units do not fit on a line of 12, so this dimension has its arrows
        // outside and its text beside the line.
        add(Dimension({{0, 0}, {12, 0}},
                      [](TGObject& dimension) {
                          constexpr int kBeyondRight = 4;
                          dimension.SetDimFlag(TGDimensionDataRef::arrowsInside, false);
                          dimension.SetTextJustification(kBeyondRight);
                      }),
            {160, 405});
        add(Dimension({{0, 50}, {70, 0}},
                      [](TGObject& dimension) {
                          dimension.SetNumTolerances(kTwoTolerances);
                          dimension.SetTolerance1(0.1);
                          dimension.SetTolerance2(-0.2);
                      }),
            {10, 415});
        // Starts as a linear dimension to get the same arrows and settings, then becomes an angle.
        // DimLine is not called again after that, so the text and its rectangle are set by hand:
        // 1.5 radians are 85.9 degrees, hence "86°".
        TGObject angle = Dimension({}, nothing);
        angle.SetObjectType(T::dimArc);
        angle.SetUnRtRect({0, 0, 50, 50});
        angle.SetStartAngle(0.3);
        angle.SetArcAngle(1.5);
        angle.SetTextFont(Platform::Font("LiberationSans", 8));
        angle.SetTextSize(8);
        angle.SetTextRect({44, 0, 60, 10});
        angle.SetDimText(QStringLiteral("86°"));
        add(angle, {80, 415});
        for (TGPointStyle style = 1; style <= 7; ++style)
            add(With(TGObject(T::point),
                     [style](TGObject& point) {
                         point.SetPointStyle(style);
                         point.SetPointSize(8);
                     }),
                TGPoint(150 + 14 * style, 425));

        add(Text({0, 0, 70, 34}, 0), {280, 395});
        add(With(Text({0, 0, 70, 34}, -0.4), Fill), {360, 400});
        // Outline 1 is the upright rectangle. It is enlarged from 28 × 18 to 60 × 30 to make room
        // for the area and the perimeter.
        TGObject labeled = With(Outlines()[1].Copy(), Fill);
        labeled.SetDataRect({0, 0, 60, 30});
        TGLiveArea label(kSquareMillimetres, 1);
        label.SetTextFont(Platform::Font("LiberationSans", 6));
        label.SetTextSize(6);
        label.SetShowArea(true);
        label.SetShowPerim(true);
        labeled.SetLiveArea(TGSharedResource<TGLiveArea>(label));
        add(labeled, {160, 440});
        // Outline 11 is the bez curve. The text is set in a copy of its attributes, and the whole
        // record is then put back.
        TGObject written = Outlines()[11].Copy();
        TGAttributeRec attributes = written.Attributes();
        attributes.SetTextOnPath(
            TGSharedResource<TGTextOnPath>(TGTextOnPath(*Text({0, 0, 200, 20}, 0).TextData())));
        written.SetAttributes(attributes);
        // Stretches the curve from 28 to about 92 units, to give the text more length to run
        // along. It then ends near 342, before the pictures that start at 350.
        written.Map(nullptr, {0, 0, 1, 1}, {0, 0, 3.3, 1.5});
        add(written, {230, 440});

        TGObject faint = Cluster();
        // The alpha is set on the group and not on its members, beside an unchanged cluster for
        // comparison.
        faint.SetFillAlpha(0.5);
        add(Cluster(), {0, 480});
        add(faint, {70, 480});
        add(Symbol(Cluster(), 0.5, 1), {140, 468});
        add(Symbol(Cluster(), 0, -1), {248, 470});
        add(With(Cluster(), [](TGObject& group) { group.SetObjectType(T::xtnlGrp); }), {283, 480});

        TGObject bitmap(T::bits);
        bitmap.SetImage(Image());
        add(Placed(bitmap.Copy(), 0), {350, 450});
        add(Placed(bitmap.Copy(), 0.4), {395, 450});
        TGObject page;
        CreatePDF(Page(), page);
        add(Placed(page.Copy(), 0), {350, 490});
        add(With(Placed(page.Copy(), 0.4), [](TGObject& object) { object.SetFillAlpha(0.5); }), {395, 490});
        TGObject hardened(T::vector);
        // Gives 16 points in pairs, one at the top and one 20 units below it, with 5 units between
        // the pairs.
        for (int i = 0; i < 8; ++i)
            for (const double v : {0.0, 20.0})
                hardened.VectorData().Points().emplace_back(5 * i, v);
        add(hardened, {350, 530});

        // Guide lines have a list of their own in the drawing and do not belong to a layer.
        mDB.GuideLineList().Append(&mDB, With(TGObject(T::guideLine), [](TGObject& line) {
            line.SetLine({{0, 540}, {440, 380}});
        }));
    }

    /// The same objects on layers with different display settings.
    void AddLayers()
    {
        // Returns the layer so that each call below can give it one display setting. Cluster and
        // text overlap, so the picture also shows how a setting treats objects that cover each
        // other.
        const auto add = [this](const char* name, double left) {
            const std::shared_ptr<TGLayer> layer = mDB.AddLayer(QString::fromLatin1(name));
            TGObject cluster = Cluster();
            cluster.Offset(nullptr, {left, 520});
            layer->LayerList().Append(&mDB, cluster);
            TGObject text = Text({0, 0, 70, 34}, 0);
            text.Offset(nullptr, {left, 525});
            layer->LayerList().Append(&mDB, text);
            return layer;
        };
        add("Faint", 0)->SetAlpha(0.4);
        add("Grey", 80)->SetGray(true);
        add("Red", 160)->SetColor(kRedColor());
    }

    /// The contents of another drawing, visible together with the layer "Contents".
    void AddReference()
    {
        TGObject content = Cluster();
        content.Offset(nullptr, {250, 520});
        TGReferenceDataRef site;
        site.SetLayerNames({QStringLiteral("Contents")});
        // The content is wrapped in a group inside the list, the same nesting that
        // PlacedContentTest reads from a reference made by MakeReference.
        site.SetObjList(TGObjectList(nullptr, Group({content})));
        // The mask starts at 255 while the content was moved to 250, so the left edge is cut off
        // and the clipping shows. The last point repeats the first to close the outline.
        site.SetClipMask(TGPolygonRef({{255, 525}, {300, 520}, {310, 550}, {260, 558}, {255, 525}}));
        TGObject reference(T::kRef);
        reference.SetReferenceData(site);
        mDB.AddLayer(QStringLiteral("References"))->LayerList().Append(&mDB, reference);
    }

    TGDB& mDB;
};
