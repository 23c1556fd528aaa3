/*
 * Keeps the scale and the wall that the builders of openings work with, and converts their lengths
 * to paper. The wall has to be set before DrawWallLines, which uses it as the pattern for both
 * faces.
 */
#include "TessagramDoorsWindows/Walls/OpeningJob.h"

#include "TessagramDoorsWindows/Walls/OpeningParts.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"

// Changes the lengths in place, so each may be passed only once. At a scale of 1/48 an inch
// becomes 72 / 48 = 1.5 points.
void OpeningJob::Scale(double scale, std::initializer_list<double*> lengths)
{
    for (double* const length : lengths)
        *length *= scale;
    mInch = Inches2Points(scale);
}

void OpeningJob::SetWall(double thickness, const TGObject& wall)
{
    mWallThickness = thickness;
    mWall = NewObjectLike(wall, TGObjectType::line);
    RemoveArrows(mWall);
}

void OpeningJob::SetSampleWall(double thickness)
{
    SetWall(thickness, Styled(TGObjectType::line, GetNormalStyle));
}

void OpeningJob::GetC1C2(TGPoint& first, TGPoint& second) const
{
    first = {0, 0};
    second = {0, mWallThickness};
}

void OpeningJob::DrawWallLines(double reach, TGObjectList& list) const
{
    for (const double face : {0.0, mWallThickness})
        SelectAppendObj(Spanning(mWall, {-reach, face}, {reach, face}), list);
}
