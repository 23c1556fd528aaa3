#pragma once

#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

struct aTextLocRec;

/// On which side of the way from its first to its second point a section line has its legs, hook, flag and
/// pointer.
enum class SectionSide { left, right };
/// The upper one; that of before for an upright line. Tools take it when a line first is long enough, and
/// keep it.
SectionSide UpperSide(TGPoint from, TGPoint to, SectionSide before);

/// Makes a section line of a plain one, with the current tool's attributes.
class SectionLineJob
{
public:
    explicit SectionLineJob(const aStdSectRec& settings) : mSet(settings) {}

    /// False, and the result an empty object, when the line is too short.
    bool LineToSectionLine(TGPtr<TGDB> db, const TGObject& line, SectionSide side, TGObject& section);

private:
    double Radius() const;
    double Across() const { return mSide == SectionSide::right ? mAngle - 90 : mAngle + 90; }

    void MakeMechSectionLine(TGPtr<TGDB> db);
    void AppendLeg(TGPoint end, TGPoint inwards, double length, bool isFirst, const TGObject& cuttingLine);
    TGObject GetOurTextObj(TGPtr<TGDB> db, TGPoint end, TGPoint tip) const;

    void MakeArchSectionLine();
    /// Each gives the member whose pen colours the bubble.
    TGObject AppendNoTailLine(TGPoint edge);
    TGObject AppendDashTailLine(TGPoint edge);
    TGObject AppendStdTailLine(TGPoint edge);
    TGObject AppendCalTailLine(TGPoint edge);
    void AppendArrow(const TGObject& tail);
    TGObject AppendCircle(const TGObject& tail);
    void AppendDivider(TGPoint from, TGPoint to, const TGObject& tail);
    void AppendLabels(const TGObject& tail, const TGObject& circle);
    void AppendLabel(const QString& text, const aTextLocRec& place, TGPoint offset, const TGObject& circle);

    aStdSectRec mSet;
    TGPoint mFrom, mTo;
    double mAngle = 0;
    SectionSide mSide = SectionSide::left;
    TGObjectList mMembers;
};
