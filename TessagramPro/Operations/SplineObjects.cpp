/*
 * Turns polygons into spline objects and reads the settings back from them. ConvertPolyToSpline
 * stores the type as the group's kind, the squeezing as data and the curve as the member;
 * GetOldSpline reverses each of these. A change to what one stores must be matched in the other.
 */
#include "TessagramPro/Operations/SplineObjects.h"

#include "TessagramPro/Geometry/SplineCurve.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

/// In the order of aSplineType.
constexpr const TGUUID* kKinds[] = {&XTNLObjectUUID::SkewSplineObjID, &XTNLObjectUUID::StdSplineObjID,
                                    &XTNLObjectUUID::SimpSplineObjID};

void StoreSqueezing(bool squeezed, const TGObject& spline)
{
    // Writes two bytes even for false, so that a stored false differs from empty data, which
    // GetOldSpline takes as not stated.
    spline.GroupData().SetData(QByteArray(1, '\0') + (squeezed ? '\x64' : '\0'));
}

aEndEffect EffectOf(const TGPoint& outer, const TGPoint& node, const TGPoint& inner)
{
    // A distinct outer point means a mirrored end. If it coincides with the node, the inner point
    // decides: on the node it is a corner, elsewhere a free end.
    return outer != node ? kMirrorEnd : inner == node ? kCornerEnd : kFreeEnd;
}

} // namespace

void SplinePoly(const TGObject& polygon, const aSplineRec& settings, TGObject& path)
{
    PolyToBezier(polygon, path);
    SplineBezPts(settings, path.PolygonRef(), path.Closed());
    path.SetChanged();
}

void ConvertPolyToSpline(const aSplineRec& settings, const TGObject& polygon, TGObject& spline)
{
    // The type is an index into kKinds, so it is checked before anything is made.
    if (settings.SplineType < 0 || settings.SplineType >= std::ssize(kKinds))
        return;
    TGObject path;
    SplinePoly(polygon, settings, path);
    InitXTNLObj(*kKinds[settings.SplineType], spline);
    StoreSqueezing(settings.SqzCnrs, spline);
    SelectAppendObj(path, spline.GroupList());
}

void GetOldSpline(const TGObject& spline, aSplineRec& settings)
{
    if (spline.GroupList().empty())
        return;
    const auto kind =
        std::ranges::find(kKinds, spline.GroupData().ExternalKind(), [](const TGUUID* id) { return *id; });
    // An unknown kind leaves the caller's type as it is.
    if (kind != std::end(kKinds))
        settings.SplineType = qint32(kind - kKinds);

    const TGPolygonRef path = spline.GroupList()[0].PolygonRef();
    const int last = path.LastIndex();
    // Both ends are read from the outside inwards, so the last three points are passed in reverse.
    settings.EndEffect1 = EffectOf(path.GetPoint(0), path.GetPoint(1), path.GetPoint(2));
    settings.EndEffect2 = EffectOf(path.GetPoint(last), path.GetPoint(last - 1), path.GetPoint(last - 2));

    if (spline.GroupData().Data().isEmpty())
        StoreSqueezing(gSpline.SqzCnrs, spline);
    const QByteArray& data = spline.GroupData().Data();
    // A non-zero value in either of the first two bytes means squeezed.
    settings.SqzCnrs = std::ranges::any_of(data.left(2), [](char byte) { return byte != 0; });
}
