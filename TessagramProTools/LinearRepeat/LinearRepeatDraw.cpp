/*
 * Derives the number of copies from the length of the drag, where the base class takes it from the
 * user. SetMove runs first and sets both count and offset; the tip then shows that count. With a
 * spacing of 54, a drag of 200 gives 3 copies, each 54 further on.
 */
#include "TessagramProTools/LinearRepeat/LinearRepeatDraw.h"

#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"

#include <climits>

short LinearRepeatDraw::GetRepeatDups(TGPoint from, TGPoint to) const
{
    const double count = mSpacing > 0 ? WholeSteps(LineLength(from, to), mSpacing) : 0;
    return count <= SHRT_MAX ? short(count) : 0;
}

void LinearRepeatDraw::SetMove(TGPoint from, TGPoint to)
{
    mCount = GetRepeatDups(from, to);
    TGPoint way = to - from;
    // The small remainder across the axis is dropped, so that it doesn't add up along the row.
    if (IsHorizontal(from, to))
        way.v = 0;
    else if (IsVertical(from, to))
        way.h = 0;
    // A zero length sets the count to 0, which also keeps the division below from being reached.
    const double length = LineLength(TGPoint(), way);
    if (length == 0)
        mCount = 0;
    mDelta = mCount > 0 ? way / length * mSpacing : TGPoint();
}

void LinearRepeatDraw::SayWhyNothingCame() const
{
    SayUntilNextPress(u"Shorter than the spacing in the tool's options"_qs);
}

void LinearRepeatDraw::DrawMoreStuff(TGStrokeworks* env)
{
    if (mCount > 0)
        ShowTipsNumber(mDB, env, mCount, mStartPt, mEndPt);
}
