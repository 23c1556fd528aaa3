#pragma once

#include "Platform/Text/Font.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Dimensions/DimArcSettings.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

/// Converts plain arcs to angular dimensions. Create it on the stack, for one gesture.
class aDimArcInfoRec
{
public:
    aDimArcInfoRec(TGPtr<TGDB> db, const aDimArcRec& settings);

    bool ArrowsIn() const { return mArrowsInside; }
    /// Puts the arrows inside if `wanted`, and if the arc is long enough for them.
    void CheckArcArrowsIn(const TGObject& arc, bool wanted = true);

    void ArcToDimArc(const TGObject& arc, TGObject& dimension) const;
    /// Sets `group` to the whole dimension. An extension line may be an empty object.
    void CreateDimArcGroup(const TGObject& arc, const TGObject& firstExtension,
                           const TGObject& secondExtension, TGObject& group) const;

private:
    TGPtr<TGDB> mDB;
    aDimArcRec mSettings;
    bool mArrowsInside = true;
    Platform::Font mFont;
    double mTextSize = 0;
};

/// Sets the arc that passes through p3, from the ray through p1 to the ray through p2. If p3 is too close to
/// the center, sets the radius to 0 and leaves the arc unchanged.
void CalcArcAngles(TGPoint centre, TGPoint p1, TGPoint p2, TGPoint p3, double& radius, TGObject& arc);
/// Sets an extension line on the ray through `end`: from `gap` beyond that point to `extend` beyond the
/// radius. Sets an empty object if the arc is closer than that.
void SetArcExtLine(double gap, double extend, double radius, TGPoint centre, TGPoint end, TGObject& line);
/// Returns the dimension between the rays from the center to two points, with its extension lines, or an
/// empty object if the arc would be too small.
TGObject MakeAngularDimension(TGPtr<TGDB> db, const aDimArcRec& settings, TGPoint centre, TGPoint end1,
                              TGPoint end2, TGPoint place, bool arrowsInside);
/// Returns an arc with the tool's attributes and an arrow at each end.
TGObject NewDimensionArc();

/// Sets `arc` to a plain arc in the place of the dimension.
void DimArcToArc(const TGObject& dimension, TGObject& arc);
