// Replaces placed symbols by another symbol.

#include "Kitextras/Strings.h"
#include "Tessagram/Controls/SymbolListView.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QListWidget>

#include <set>

namespace {

/// A symbol to choose from, and the drawing or library that contains it.
struct Offered
{
    TGObject symbol;
    TGPtr<TGDB> source;
};

// Collects the symbols of the drawing and of all open libraries, each ID once.
std::vector<Offered> OfferedSymbols(TGPtr<TGDB> db)
{
    std::vector<Offered> offered;
    std::set<TGUUID> known;
    const auto add = [&](TGPtr<TGDB> source) {
        for (const TGObject& symbol : source->SymbolList()) {
            if (known.insert(symbol.SymbolData().ID()).second)
                offered.push_back({symbol, source});
        }
    };
    // The drawing comes first: if a library has a symbol with the same ID, the one in the drawing
    // is offered and the other skipped.
    add(db);
    for (const TGDBDocument* document : TGDBDocument::OpenDocuments()) {
        if (document->DocumentKind() == TGDBDocument::Kind::symbolLibrary)
            add(document->DB());
    }
    return offered;
}

// The items have the same order as the offered symbols. ReplaceSymbol() uses the current row as an
// index into them, so the list must not be sorted or filtered.
QListWidget* NewList(const std::vector<Offered>& offered)
{
    constexpr int kPictureSize = 56;
    constexpr QSize kAroundPicture(40, 36);
    auto* const list = new QListWidget;
    list->setViewMode(QListView::IconMode);
    list->setMovement(QListView::Static);
    list->setResizeMode(QListView::Adjust);
    list->setUniformItemSizes(true);
    list->setIconSize({kPictureSize, kPictureSize});
    list->setGridSize(list->iconSize() + kAroundPicture);
    // Room for five by three symbols: a cell is 56 + 40 = 96 wide and 56 + 36 = 92 high, which
    // makes 480 by 276.
    list->setMinimumSize(list->gridSize().width() * 5, list->gridSize().height() * 3);
    for (const auto& [symbol, source] : offered) {
        const QImage picture =
            PictureOfSymbol(symbol.SymbolData(), source, kPictureSize, list->devicePixelRatioF());
        auto* const item = new QListWidgetItem(QPixmap::fromImage(picture), symbol.SymbolName(), list);
        // Qt formats tool tips that look like HTML, but a name should appear as it was typed.
        item->setToolTip(LiteralText(symbol.SymbolName()));
    }
    return list;
}

using InstanceTest = std::function<bool(const TGObject&)>;

// Looks into groups but not into symbols. An instance counts as one if it passes the test,
// whatever it contains. Instances further inside are left to CountEnclosed().
long CountInstances(const TGObject& object, const InstanceTest& test)
{
    if (object.ObjectType() == TGObjectType::user)
        return test(object);
    long count = 0;
    if (object.ObjectType() == TGObjectType::grp) {
        for (const TGObject& member : object.GroupList())
            count += CountInstances(member, test);
    }
    return count;
}

/// Counts the instances inside other symbols.
long CountEnclosed(const TGObject& object, const InstanceTest& test)
{
    const bool isSymbol = object.ObjectType() == TGObjectType::user;
    // An instance that passes the test is replaced with all it contains, so nothing inside it
    // counts. Objects that are neither symbol nor group contain nothing.
    if (isSymbol ? test(object) : object.ObjectType() != TGObjectType::grp)
        return 0;
    long count = 0;
    // Members of a symbol count directly, those of a group only if they are inside a further
    // symbol. A symbol with a group of two matching instances gives 0 + 2 = 2, while the same
    // group on its own gives 0.
    for (const TGObject& member : isSymbol ? object.SymList() : object.GroupList())
        count += CountEnclosed(member, test) + (isSymbol ? CountInstances(member, test) : 0);
    return count;
}

constexpr TGPoint kMiddle(0.5, 0.5);

/// The point by which the symbol is placed, as a share of its box: the middle for symbols that were created
/// in a drawing, but the hinge for many doors.
TGPoint PlacedBy(const TGSymbolDataRef& symbol)
{
    const TGRect box = TGListBounds(symbol.List());
    // With a box from 0 to 40, an origin at 10 gives 0.25, and one at 50 is limited to 1. A box
    // without extent gives the middle, which avoids a division by zero.
    const auto share = [](double place, double from, double to) {
        return from < to ? std::clamp((place - from) / (to - from), 0., 1.) : 0.5;
    };
    const TGPoint point(share(symbol.Origin().h, box.left, box.right),
                        share(symbol.Origin().v, box.top, box.bottom));
    // A point that is nearly in the middle becomes exactly kMiddle, since ShowSymbol() compares
    // with ==.
    return SamePoint(point, kMiddle) ? kMiddle : point;
}

// Uses the box and transformation of the symbol that the instance shows now, so the result changes
// when its symbol is replaced.
TGPoint PointInDrawing(const TGObject& instance, const TGPoint& shareOfBox)
{
    const TGRect box = TGListBounds(instance.SymList());
    return TGSymbolTransformer::LocalTransform(instance).map(
        QPointF(box.TopLeft() + box.Size() * shareOfBox));
}

/// `scale` is that of the object's layer.
void ShowSymbol(TGObject& object, const TGSymbolDataRef& symbol, const InstanceTest& test, double scale)
{
    if (object.ObjectType() == TGObjectType::grp) {
        for (TGObject& member : object.GroupList())
            ShowSymbol(member, symbol, test, scale);
    } else if (object.ObjectType() == TGObjectType::user && test(object)) {
        // An instance in its true size, or twice that, keeps this ratio with the new symbol. Old definitions
        // don't store their scale: their instances count as being in their true size.
        const double known = object.SymbolData().Scale();
        const double before = known != 0 ? known : std::abs(object.SymHScale()) * scale;
        const TGPoint placedBy = PlacedBy(object.SymbolData()), placedByNow = PlacedBy(symbol);
        // The share of the box that should stay in place: that of the old symbol, or of the new
        // one if the old was placed by its middle.
        const TGPoint fixed = placedBy == kMiddle ? placedByNow : placedBy;
        const TGPoint place = PointInDrawing(object, fixed);
        // The old scale, placing point and position must all be read before this line, since the
        // object describes the new symbol afterwards.
        object.UserData().SetSymbolData(symbol);
        // Both factors change by the same ratio, which keeps their proportion. If the old scale is
        // 50 and SymScale() now gives 100, both are doubled. A scale of 0 would give no ratio.
        if (TGUserDefaults::ScaleSymbols() && before != 0) {
            const double change = object.SymScale() / before;
            object.SetSymHScale(object.SymHScale() * change);
            object.SetSymVScale(object.SymVScale() * change);
        }
        // Needed only if exactly one of the symbols is placed by its middle. If the new one has
        // its hinge in a corner of its box, the instance moves until that corner lies where the
        // same corner of the old box was.
        if ((placedBy == kMiddle) != (placedByNow == kMiddle)) // a changed copy of a door keeps the hinge
            object.SetSymbolPt(object.SymbolPt() + place - PointInDrawing(object, fixed));
    }
    // Also reached for groups, whose contents may have changed.
    object.SetChanged();
}

/// Adds the symbol's definition and its attributes to the drawing. Returns the added definition.
TGSymbolDataRef TakeUp(TGPtr<TGDB> db, const TGObject& symbol)
{
    // Has to exist until the copy below has been made, since it is the copying that adds the
    // definitions.
    const StAddSymbolsToList definitions(db);
    if (!TGUserDefaults::UseGlobalSettings())
        TGAttributeMapper(db).AddListAttr(symbol.SymList());
    return symbol.Copy().SymbolData();
}

// Takes only instances that are selected themselves. Symbols inside a selected group aren't
// included.
std::set<TGUUID> SelectedSymbols(TGPtr<TGDB> db)
{
    std::set<TGUUID> selected;
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();) {
        if (each.Object()->ObjectType() == TGObjectType::user)
            selected.insert(each.Object()->SymbolData().ID());
    }
    return selected;
}

bool IsAlive(const TGObject* object)
{
    return !object->Deleted();
}

/// The numbers of hidden instances that are replaced, and of locked and enclosed ones that are not.
struct Unseen
{
    long hidden = 0;
    long locked = 0;
    long enclosed = 0;
};

// Builds a remark such as "3 symbols replaced, 1 of them hidden. Locked and not replaced: 2".
// Parts with a count of zero are left out.
void SayHowManyAreReplaced(long count, const Unseen& unseen)
{
    QString remark = count == 1 ? u"1 symbol replaced"_qs : u"%1 symbols replaced"_qs.arg(count);
    if (unseen.hidden > 0)
        remark += u", %1 of them hidden"_qs.arg(unseen.hidden);
    if (unseen.locked > 0)
        remark += u". Locked and not replaced: %1"_qs.arg(unseen.locked);
    if (unseen.enclosed > 0)
        remark += u". Inside other symbols and not replaced: %1"_qs.arg(unseen.enclosed);
    SayUntilNextPress(remark);
}

void Replace(TGPtr<TGDB> db, const TGObject& symbol, bool all)
{
    const std::set<TGUUID> replaced = SelectedSymbols(db);
    // Nothing to do if the selection consists only of instances of the chosen symbol. If others
    // are selected too, the work goes on.
    if (replaced == std::set{symbol.SymbolData().ID()})
        return;
    const TGGesture step(db);
    // Only the selection needs permission as a whole. When all copies are replaced, locked objects
    // are skipped one by one below and reported.
    if (!all && !db->UnlockedOrModifyPermissionGranted())
        return;
    const InstanceTest test = [&](const TGObject& instance) {
        return replaced.contains(instance.SymbolData().ID());
    };
    // The objects are collected first and changed after the iteration has ended.
    std::vector<TGObjectSpec> objects;
    long count = 0;
    Unseen unseen;
    for (TGObjectIterator each(db, false, all ? IsAlive : IsSelected, all ? AllLayers : RequestedLayers);
         each.Next();) {
        // Counted before the tests below, so that enclosed instances are reported even if the
        // object around them isn't changed.
        unseen.enclosed += CountEnclosed(*each.Object(), test);
        const long instances = CountInstances(*each.Object(), test);
        if (instances == 0)
            continue;
        // Decides for the whole object: a locked group adds all its matching instances to the
        // locked ones.
        if (all && !ToolMayChange(*each.Object())) {
            unseen.locked += instances;
            continue;
        }
        objects.push_back(each.Spec());
        count += instances;
        // Hidden copies are replaced as well, but the user can't see that, so the remark mentions
        // them. A copy also counts as hidden if its layer is.
        if (each.Object()->Hidden() || !each.CurrentIterationLayer()->Visible())
            unseen.hidden += instances;
    }
    const TGSymbolDataRef shown = TakeUp(db, symbol);
    // The number is the position in the collected objects, which gives the list and thus the scale
    // of the layer on which each object lies.
    ChangeObjects(db, objects, [&](TGObject& object, size_t number) {
        ShowSymbol(object, shown, test, db->EffectiveScaleForList(objects[number].List()));
    });
    if (all)
        SayHowManyAreReplaced(count, unseen);
}

void ReplaceSymbol(TGPtr<TGDB> db)
{
    const std::vector<Offered> offered = OfferedSymbols(db);
    // Declared before the dialog, whose radio buttons write to it, so that it outlives them.
    bool all = false;
    BMDialogBase dialog(u"ReplaceSymbol"_qs, u"Replace Symbol"_qs);
    dialog.setDb(db);
    QListWidget* const list = NewList(offered);
    dialog.custom({"symbolList", "New symbol:"}, list);
    dialog.radio({"extentControl", "Replace:"},
                 {{"The selected symbols", false}, {"All copies of these symbols", true}}, all);
    // Starts with the first offered symbol that is among the selected ones, or with the first row
    // if there is none.
    const auto now = std::ranges::find_if(offered, [selected = SelectedSymbols(db)](const Offered& each) {
        return selected.contains(each.symbol.SymbolData().ID());
    });
    list->setCurrentRow(now == offered.end() ? 0 : int(now - offered.begin()));
    // Activating a symbol, for example by a double-click, works like choosing it and pressing OK.
    QObject::connect(list, &QListWidget::itemActivated, &dialog, &BMDialogBase::okAction);
    const bool isAccepted = dialog.runModal(list) == BMDialogBase::kAccepted;
    // The drawing is tested again after the dialog has run. Without a current item the row is -1,
    // which must not be used as an index.
    if (isAccepted && db && list->currentRow() >= 0)
        Replace(db, offered[size_t(list->currentRow())].symbol, all);
}

const Commands kCommands{
    {cmdReplaceSymbol, OnDrawing<ReplaceSymbol>, AnySelected<IsOfKind<TGObjectType::user>>}};

} // namespace
