#include "TessagramProTools/Balloons/BalloonCount.h"

#include "Platform/NotificationCenter.h"
#include "Platform/UndoManager.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"

#include <list>

namespace {

/// Of both lines.
using Numbers = std::tuple<aNumMode, short, aNumMode, short>;

auto NumbersOf(auto& text)
{
    return std::tie(text.NumMode1, text.NumIndex1, text.NumMode2, text.NumIndex2);
}

struct Placed
{
    long step;
    Numbers number, next;
};

struct Count
{
    TGPtr<TGDB> drawing;
    std::vector<Placed> placed;
    std::size_t standing = 0; ///< of them; the others are undone
    Numbers atLeaving;
};

// Never destroyed: the last drawings may close while the program ends.
auto& gCounts = *new std::list<Count>;
auto& gCounting = *new TGPtr<TGDB>;

Count& CountOf(const TGPtr<TGDB>& db)
{
    std::erase_if(gCounts, [](const Count& count) { return !count.drawing; });
    const auto known = std::ranges::find(gCounts, db, &Count::drawing);
    return known != gCounts.end() ? *known : gCounts.emplace_back(Count{.drawing = db});
}

bool HasBalloons(const TGPtr<TGDB>& db)
{
    for (TGObjectIterator each(db, false, &TGObject::VisibleObjectTest, AllLayers); each.Next();) {
        if (each.Object()->ObjectType() != TGObjectType::xtnlGrp)
            continue;
        const TGUUID kind = each.Object()->XTNLObjectUUID();
        if (kind == XTNLObjectUUID::BallTextObjID || kind == XTNLObjectUUID::MarkerObjID)
            return true;
    }
    return false;
}

void BeginAnew(aNumMode mode, short& number)
{
    if (mode != kNotNumbered)
        number = mode == kNumbered ? 1 : mode == kUpperCaseLetters ? 'A' : 'a';
}

void CountIn(const TGPtr<TGDB>& db)
{
    if (!db || db == gCounting)
        return;
    if (gCounting)
        CountOf(gCounting).atLeaving = NumbersOf(gBalloon);
    const bool isKnown = std::ranges::count(gCounts, db, &Count::drawing) > 0;
    gCounting = db;
    if (isKnown) {
        NumbersOf(gBalloon) = CountOf(db).atLeaving;
    } else if (!HasBalloons(db)) {
        BeginAnew(gBalloon.NumMode1, gBalloon.NumIndex1);
        BeginAnew(gBalloon.NumMode2, gBalloon.NumIndex2);
    }
}

/// Numbers that the user has typed meanwhile stay.
void Exchange(const Numbers& from, const Numbers& to)
{
    if (NumbersOf(gBalloon) == from)
        NumbersOf(gBalloon) = to;
}

void FollowUndo(const TGPtr<TGDB>& db)
{
    const Platform::UndoManager* const manager = db ? db->UndoManager() : nullptr;
    if (!manager || gCounts.empty() || StepOfOpenGesture(*db)) // what is undone may still be redone
        return;
    auto& [drawing, placed, standing, atLeaving] = CountOf(db);
    const long step = db->UndoRec().current;
    if (manager->IsUndoing()) {
        for (; standing > 0 && placed[standing - 1].step > step; --standing)
            Exchange(placed[standing - 1].next, placed[standing - 1].number);
    } else if (manager->IsRedoing()) {
        for (; standing < placed.size() && placed[standing].step <= step; ++standing)
            Exchange(placed[standing].number, placed[standing].next);
    } else if (standing < placed.size() && placed[standing].step <= step) {
        placed.resize(standing); // a new step stands in the place of the undone one
    } else if (standing > 0 && placed[standing - 1].step > step) {
        placed.clear(); // the drawing has begun to count its steps anew
        standing = 0;
    }
}

} // namespace

void InstallBalloonCount()
{
    auto& center = Platform::NotificationCenter::Default();
    static const auto& observers = *new std::array{
        center.Observe(u"TGDBActiveDrawingWindowDidChangeNotification"_qs,
                       [](const auto& heard) { CountIn(heard.info["TGDB"].template value<TGPtr<TGDB>>()); }),
        center.Observe(u"TGDBSelectionInfoInvalidNotification"_qs,
                       [](const auto&) { FollowUndo(gCounting); })};
    Q_UNUSED(observers);
}

void NoteBalloon(TGPtr<TGDB> db, const BaseBallText& placed)
{
    Count& count = CountOf(db);
    count.placed.resize(count.standing);
    const long step = StepOfOpenGesture(*db).value_or(db->UndoRec().current);
    count.placed.push_back({step, NumbersOf(placed), NumbersOf(gBalloon)});
    ++count.standing;
}
