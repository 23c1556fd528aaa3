#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGDB;
class TGObject;

/// How a projected point is marked on the reference line.
enum class ProjectionMark : qint32 { shortLine, lineFromPoint, point };

/// Projects points onto a reference line.
struct ProjLineChoices : SettingsRecord<ProjLineChoices>
{
    ProjectionMark LineMode = ProjectionMark::shortLine;
    TGPoint PLPt1{234, 36};
    TGPoint PLPt2{234, 360};
    /// The length of the short line, in the real world.
    double TheLength = 36;

    void Keys(SettingKeys& key);

    /// Sets the line through a and b, from edge to edge of the drawing. Changes nothing if the line misses
    /// the drawing.
    void SetReferenceLine(const TGPtr<TGDB>& db, TGPoint a, TGPoint b);
    void GetProjLineObj(const TGPtr<TGDB>& db, TGPoint picked, TGPoint& foot, TGObject& object) const;
};
extern ProjLineChoices gProjLnSet;
