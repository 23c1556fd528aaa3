/*
 * Collects a fixed number of different objects, one per click, and builds a new object from them.
 * Tracking and insertion both start with picksSoFar(), which adds the object under the pointer
 * provisionally and keeps it once a click has confirmed it. The result is then built by
 * construct(), and picked objects are changed only at insertion.
 */
#include "Tessagram/Tools/Construct/PickSequenceDelegate.h"

#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <algorithm>

bool PickSequenceDelegate::accepts(const std::vector<Pick>& picks, const Pick& next) const
{
    // Compares the outer objects, so two members of the same group count as one pick.
    return std::ranges::none_of(picks, [&](const Pick& taken) { return taken.object == next.object; });
}

std::vector<Pick> PickSequenceDelegate::picksSoFar()
{
    // Once the set is complete, later clicks and pointer moves no longer pick anything.
    if (mPicks.size() == mWanted)
        return mPicks;
    std::vector<Pick> picks = mPicks;
    const Pick next = pick(picks.size(), mKinds);
    if (next && accepts(picks, next))
        picks.push_back(next);
    // After one click, a second object under the pointer makes two picks, which is more than the
    // clicks placed, so it is only shown. After the second click it is stored.
    if (picks.size() <= placed())
        mPicks = picks;
    return picks;
}

std::vector<TGObjectSpec> PickSequenceDelegate::ObjectsOf(const std::vector<Pick>& picks)
{
    std::vector<TGObjectSpec> objects;
    for (const Pick& pick : picks)
        objects.push_back(pick.object);
    return objects;
}

TGObject PickSequenceDelegate::constructed(const std::vector<Pick>& picks)
{
    TGObject object = picks.size() == mWanted ? construct(picks) : TGObject();
    if (takesToolAttributes())
        ApplyToolAttributesToObject(object);
    return object;
}

TGObjectList PickSequenceDelegate::createObjectsForTracking()
{
    const std::vector<Pick> picks = picksSoFar();
    // Fewer picks than clicks means that a click hit nothing acceptable. Clicks beyond mWanted
    // need no pick.
    if (picks.size() < std::min(placed(), mWanted))
        return giveUp();
    const StLayerOfList layer(db(), MeasuredObject(db(), ObjectsOf(picks)).List());
    if (placed() < mWanted)
        showLine(mPicks.back().at, tool()->rawTrackPt());
    TGObjectList shown = listOf({constructed(picks)});
    for (const Pick& picked : picks)
        shown.Append(db(), highlighted({picked.inner}));
    return shown;
}

TGObjectList PickSequenceDelegate::createObjectsForInsertion()
{
    const std::vector<Pick> picks = picksSoFar();
    const StLayerOfList layer(db(), MeasuredObject(db(), ObjectsOf(picks)).List());
    const TGObject object = constructed(picks);
    if (!object.NotEmptyObject()) {
        // A remark that is already showing is more specific and is not replaced.
        if (picks.size() == mWanted && RemarkOfLastPress().isEmpty())
            SayUntilNextPress(u"Nothing fits there: try another size or another place"_qs);
        return giveUp();
    }
    if (changesPicked()) {
        std::vector<TGObjectSpec> changing;
        for (const Pick& picked : picks) {
            if (changes(picked))
                changing.push_back(picked.object);
        }
        // Asked once for all objects before the first change, so a refusal leaves every one of
        // them as it was.
        if (!mayChange(changing))
            return giveUp();
        changePicked(picks);
    }
    SayIfUnseen(db(), std::max(object.Bounds().Width(), object.Bounds().Height()));
    return listOf({object});
}
