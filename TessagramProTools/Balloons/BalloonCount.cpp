#include "TessagramProTools/Balloons/BalloonCount.h"

#include "Platform/NotificationCenter.h"
#include "Platform/UndoManager.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <list>

namespace {

/// For both lines.
using Numbers = std::tuple<aNumMode, short, aNumMode, short>;

auto NumbersOf(auto& text)
{
    return std::tie(text.NumMode1, text.NumIndex1, text.NumMode2, text.NumIndex2);
}

/// Ignores the numbers. All drawings share the rest of the text, so it may have been changed in another
/// drawing.
bool SaysTheSame(const BaseBallText& a, const BaseBallText& b)
{
    const auto words = [](const BaseBallText& text) {
        return std::tie(text.PrefixStr1, text.NumMode1, text.SuffixStr1, text.PrefixStr2, text.NumMode2,
                        text.SuffixStr2);
    };
    return words(a) == words(b);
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
    std::size_t standing = 0; ///< how many of them are in the drawing; the others were undone
    BaseBallText atLeaving;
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

/// Finds the highest numbers in the drawing that have the prefixes and suffixes of gBalloon; 0 if there are
/// none.
class HighestPlaced
{
public:
    explicit HighestPlaced(const TGPtr<TGDB>& db)
    {
        for (TGObjectIterator each(db, false, &TGObject::NotDeletedObjectTest, AllLayers); each.Next();)
            Look(*each.Object(), false);
    }

    short number1 = 0, number2 = 0;

private:
    void Look(const TGObject& object, bool isInBalloon)
    {
        if (object.ObjectType() == TGObjectType::kAdvText)
            return Read(object.TextData()->GetText(), isInBalloon);
        if (!object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
            return;
        const TGUUID kind = object.XTNLObjectUUID();
        const bool isBalloon = object.ObjectType() == TGObjectType::xtnlGrp &&
                               (kind == XTNLObjectUUID::BallTextObjID || kind == XTNLObjectUUID::MarkerObjID);
        for (TGListIterator parts(object.GroupList(), false, &TGObject::NotDeletedObjectTest); parts.Next();)
            Look(*parts.Object(), isBalloon);
    }

    void Read(const QString& text, bool isInBalloon)
    {
        const BalloonRec& b = gBalloon;
        const QStringList lines = text.split(u'\n');
        // Outside a balloon, a bare number can also be a year or a size.
        if (isInBalloon || !(b.PrefixStr1 + b.SuffixStr1).isEmpty())
            number1 = std::max(number1,
                               NumberIn(lines.first(), b.NumMode1, b.PrefixStr1, b.SuffixStr1).value_or(0));
        if (isInBalloon || !(b.PrefixStr2 + b.SuffixStr2).isEmpty())
            number2 =
                std::max(number2, NumberIn(lines.last(), b.NumMode2, b.PrefixStr2, b.SuffixStr2).value_or(0));
    }
};

void GoOnFrom(short highest, aNumMode mode, short& number)
{
    if (highest > 0)
        AdvanceIndex(mode, number = highest);
    else if (mode != kNotNumbered)
        number = mode == kNumbered ? 1 : mode == kUpperCaseLetters ? 'A' : 'a';
}

void CountIn(const TGPtr<TGDB>& db)
{
    if (!db || db == gCounting)
        return;
    if (gCounting)
        CountOf(gCounting).atLeaving = gBalloon.Txt();
    const auto known = std::ranges::find(gCounts, db, &Count::drawing);
    gCounting = db;
    if (known != gCounts.end() && SaysTheSame(known->atLeaving, gBalloon)) {
        NumbersOf(gBalloon) = NumbersOf(known->atLeaving);
    } else {
        const HighestPlaced highest(db);
        GoOnFrom(highest.number1, gBalloon.NumMode1, gBalloon.NumIndex1);
        GoOnFrom(highest.number2, gBalloon.NumMode2, gBalloon.NumIndex2);
    }
}

/// Keeps numbers that the user has typed in the meantime.
void Exchange(const Numbers& from, const Numbers& to)
{
    if (NumbersOf(gBalloon) == from)
        NumbersOf(gBalloon) = to;
}

void FollowUndo(const TGPtr<TGDB>& db)
{
    const Platform::UndoManager* const manager = db ? db->UndoManager() : nullptr;
    // During a gesture, undone steps may still be redone.
    if (!manager || gCounts.empty() || StepOfOpenGesture(*db))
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
        placed.resize(standing); // a new step has replaced the undone one
    } else if (standing > 0 && placed[standing - 1].step > step) {
        placed.clear(); // the drawing has started to count its steps again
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
