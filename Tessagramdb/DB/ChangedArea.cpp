/*
 * Gathers stored boxes and measured bounds separately, and joins them when the result is
 * requested.
 */
#include "Tessagramdb/DB/ChangedArea.h"

#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

void ChangedArea::Add(const TGObjectSequence& list, unsigned long place)
{
    const auto& box = list.Boxes()[place];
    if (box == TGObjectSequence::Box::Everything())
        mMeasured |= list[place]->PixelBounds(mZoom);
    else
        mKnown |= box;
}

TGRect ChangedArea::Rect() const
{
    if (mKnown == TGObjectSequence::Box::Nothing())
        return mMeasured;
    TGRect known(mKnown.left, mKnown.top, mKnown.right, mKnown.bottom);
    // Dividing by the zoom keeps the margin constant on screen: a radius of 4 at zoom 2 adds 2.
    known.Outset(TGUserDefaults::SelectionHandleRadius() / mZoom); // the boxes already include the pens
    return known | mMeasured;
}
