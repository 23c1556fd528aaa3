#pragma once

#include "TessagramPro/Settings/ToolSettings.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Object/TGObject.h"

struct aTextLocRec;

/// The side of a section line with its legs, hook, flag and pointer, seen from its first to its second point.
enum class SectionSide { left, right };
/// Returns the upper side, or `before` for a vertical line. Tools set the side when the line first gets long
/// enough, and then keep it.
SectionSide UpperSide(TGPoint from, TGPoint to, SectionSide before);

/// Converts a plain line to a section line, with the current tool's attributes.
class SectionLineJob
{
public:
    explicit SectionLineJob(const aStdSectRec& settings) : mSet(settings) {}

    /// If the line is too short, returns false and sets an empty object.
    bool LineToSectionLine(TGPtr<TGDB> db, const TGObject& line, SectionSide side, TGObject& section);

private:
    double Radius() const;
    double Across() const { return mSide == SectionSide::right ? mAngle - 90 : mAngle + 90; }

    void MakeMechSectionLine(TGPtr<TGDB> db);
    void AppendLeg(TGPoint end, TGPoint inwards, double length, bool isFirst, const TGObject& cuttingLine);
    TGObject GetOurTextObj(TGPtr<TGDB> db, TGPoint end, TGPoint tip) const;

    void MakeArchSectionLine();
    /// Each returns the member whose pen color the bubble uses.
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
