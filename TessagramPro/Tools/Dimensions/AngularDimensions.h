#pragma once

#include "Platform/Text/Font.h"
#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Tools/Dimensions/DimArcSettings.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

/// All that makes an angular dimension of a plain arc. Made on the stack, for one gesture.
class aDimArcInfoRec
{
public:
    aDimArcInfoRec(TGPtr<TGDB> db, const aDimArcRec& settings);

    bool ArrowsIn() const { return mArrowsInside; }
    /// Inside if that is wanted and the arc is long enough for them.
    void CheckArcArrowsIn(const TGObject& arc, bool wanted = true);

    void ArcToDimArc(const TGObject& arc, TGObject& dimension) const;
    /// The whole dimension. An extension line may be an empty object.
    void CreateDimArcGroup(const TGObject& arc, const TGObject& firstExtension,
                           const TGObject& secondExtension, TGObject& group) const;

private:
    TGPtr<TGDB> mDB;
    aDimArcRec mSettings;
    bool mArrowsInside = true;
    Platform::Font mFont;
    double mTextSize = 0;
};

/// The arc from the ray through p1 to the ray through p2 that passes through p3. Too close to the centre
/// there is none: the radius is 0, and the arc stays.
void CalcArcAngles(TGPoint centre, TGPoint p1, TGPoint p2, TGPoint p3, double& radius, TGObject& arc);
/// Runs along the ray to `end`, from a gap beyond it to beyond the radius. Becomes an empty object when the
/// arc does not reach that far.
void SetArcExtLine(double gap, double extend, double radius, TGPoint centre, TGPoint end, TGObject& line);
/// The dimension between the rays from the centre to two points, with its extension lines; empty when the arc
/// would be too small.
TGObject MakeAngularDimension(TGPtr<TGDB> db, const aDimArcRec& settings, TGPoint centre, TGPoint end1,
                              TGPoint end2, TGPoint place, bool arrowsInside);
/// With the tool's attributes and an arrow at each end.
TGObject NewDimensionArc();

/// A plain arc in the dimension's place.
void DimArcToArc(const TGObject& dimension, TGObject& arc);
