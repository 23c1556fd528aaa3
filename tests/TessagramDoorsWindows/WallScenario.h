#pragma once

#include "Platform/Defaults.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/ProceduralScenario.h"

/// A plan at 1 : 50 with a wall of two lines. The wall is 200 long and 12 thick on paper, and rotated around
/// its start.
class WallScenario : public ProceduralScenario
{
protected:
    static constexpr double kScale = 50, kLength = 200, kThickness = 12;

    WallScenario() { SetScale(kScale); }

    void SetScale(double scale) { db->SetEffectiveScale(scale); }

    /// The point at these distances along the wall from its start, and across the wall from its first line.
    TGPoint OnWall(double along, double across) const
    {
        TGPoint point = start + TGPoint(along, across);
        RotatePtAbout(point, angle, start);
        return point;
    }
    /// How far along the wall a click at this point is, since the pointer moves in whole pixels.
    double Reached(double along, double across) const
    {
        TGPoint pixel = QPointF(QPointF(OnWall(along, across)).toPoint());
        RotatePtAbout(pixel, -angle, start);
        return pixel.h - start.h;
    }
    TGObject WallLine(double from, double to, double across) const
    {
        return LineShape(OnWall(from, across), OnWall(to, across));
    }
    TGObject LineAcross(double along) const { return LineShape(OnWall(along, 0), OnWall(along, kThickness)); }
    Shapes Wall() const { return {WallLine(0, kLength, 0), WallLine(0, kLength, kThickness)}; }
    /// What a trimmed opening leaves of the wall, with the lines that close its ends.
    Shapes WallOpenBetween(double from, double to) const
    {
        return {WallLine(0, from, 0),
                WallLine(kLength, to, 0),
                WallLine(0, from, kThickness),
                WallLine(kLength, to, kThickness),
                LineAcross(from),
                LineAcross(to)};
    }
    void ClickBothFaces() { Clicks({OnWall(30, 0), OnWall(40, kThickness)}); }
    void GivenOnly(const Shapes& scene)
    {
        db->Clear();
        SetScale(kScale);
        Given(scene);
    }
    /// Types `width` into the tool's options while the opening follows the pointer.
    void PlaceAt(double along, double across, const QString& width = {})
    {
        ClickBothFaces();
        if (!width.isEmpty()) {
            Move(OnWall(along - 10, across));
            Key(Qt::Key_Tab);
            Type(width);
            Key(Qt::Key_Return);
        }
        Click(OnWall(along, across));
    }

    /// Like PlaceAt, but from a layer with another scale. Afterwards, the wall's layer is current again.
    void PlaceFromOtherLayerAt(double along, double across, const QString& width = {})
    {
        const Platform::TemporaryDefault allLayers("TX10_AllLayers", true);
        db->AddLayer();
        SetScale(kScale / 5);
        PlaceAt(along, across, width);
        EXPECT_TRUE(Objects().empty());
        db->SetCurrentLayerIndex(0);
    }

    void ExpectTypedWidthsHold()
    {
        constexpr double kAlong = 100, kAcross = -50;
        const auto expectWidth = [&](double inches) {
            const double wide = inches * 72 / kScale, from = Reached(kAlong, kAcross) - wide / 2;
            EXPECT_TRUE(SameShapes(ObjectsOfKind(TGObjectType::line), WallOpenBetween(from, from + wide)))
                << inches;
            Undo();
            EXPECT_TRUE(SameShapes(Objects(), Wall()));
        };
        Given(Wall());
        for (const int inches : {40, 24, 30}) {
            PlaceAt(kAlong, kAcross, QString::number(inches) + '"');
            expectWidth(inches);
        }
        PlaceFromOtherLayerAt(kAlong, kAcross, "20\"");
        expectWidth(20);
    }

    Shapes ObjectsOfKind(TGObjectType kind) const
    {
        Shapes objects = Objects();
        std::erase_if(objects, [kind](const TGObject& object) { return object.ObjectType() != kind; });
        return objects;
    }

    TGPoint start{300, 250};
    double angle = 0;
};
