/*
 * Maintains the drawing's list of symbols and makes new ones from the selection or from another
 * drawing. Both ways of creating a symbol go through MakeSymbolOf(), which collects the objects,
 * fills in the definition and passes it to AddSymbol(). Adding, deleting and renaming each note a
 * change and post the same notification, so observers need only one. CreateSymbolFromSelection()
 * may then replace the selected objects with an instance of the new symbol.
 */
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/NumbersInSymbols.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>

// The drawing's symbol definitions. The symbol list contains one instance of each. Placed instances keep
// their definition, even if it is removed from the list.

void TGDB::AddSymbol(TGSymbolDataRef symbol)
{
    if (!ValidScribble())
        return;
    // The list holds objects, not definitions, so the definition is wrapped in an object of the
    // user type.
    TGObject instance(TGObjectType::user);
    instance.UserData().SetSymbolData(symbol);
    mImpl->symbols.Append(this, instance);
    NoteChange();
    PostStateChangeNotification(QStringLiteral("TGDBSymbolListChangedNotification"));
}

void TGDB::DeleteSymbol(unsigned long index)
{
    if (!ValidScribble() || index >= mImpl->symbols.size())
        return;
    mImpl->symbols.Delete(index);
    // The selection must follow its symbol when the list closes up. With symbol 4 selected,
    // deleting 2 makes it 3, deleting 4 makes it -1, and deleting 5 leaves it alone.
    long& selected = mImpl->selectedSymbol;
    if (selected == long(index))
        selected = -1;
    else if (selected > long(index))
        --selected;
    NoteChange();
    PostStateChangeNotification(QStringLiteral("TGDBSymbolListChangedNotification"));
}

void RenameSymbol(TGPtr<TGDB> db, unsigned long index, const QString& name)
{
    // For a missing drawing SymbolList() is empty, so the size test also covers that case.
    if (!db || index >= db->SymbolList().size())
        return;
    db->SymbolList()[index].SymbolData().SetName(name);
    db->NoteChange();
    db->PostStateChangeNotification(QStringLiteral("TGDBSymbolListChangedNotification"));
}

// Making symbols

namespace {

/// Returns "Symbol 1", or the same with the first number that no symbol of the drawing uses.
QString FreeSymbolName(const TGObjectList& symbols)
{
    const QString name = LocalizedText(QStringLiteral("Symbol"));
    // Gaps are filled first: if numbers 1 and 3 are taken, the result ends in 2.
    for (int number = 1;; ++number) {
        const QString numbered = name + u' ' + QString::number(number);
        if (std::ranges::none_of(symbols.begin(), symbols.end(), [&numbered](const TGObject& symbol) {
                return symbol.SymbolName() == numbered;
            }))
            return numbered;
    }
}

/// Creates a symbol from the objects and appends it to the drawing's symbols. Returns false if there are
/// none.
bool MakeSymbolOf(TGDB& db, TGPtr<TGDB> source, TGObjectTest objects, TGLayerFilter layers,
                  TGSymbolDataRef& symbol)
{
    TGObjectList members;
    bool scaleDiffers;
    {
        // The inner block ends the life of this helper right after the copying, before the new
        // symbol itself is added.
        const StAddSymbolsToList symbols(&db); // symbols that the new one contains
        CompressDBToList(source, members, scaleDiffers, objects, layers);
    }
    // Runs backwards because Delete() moves the later entries down; going forwards would skip the
    // one after each deleted entry.
    for (unsigned long i = members.size(); i-- > 0;) {
        if (members[i].ObjectType() == TGObjectType::kRef)
            members.Delete(i);
        else
            members[i].Deselect();
    }
    // Checked only now, since a selection of nothing but kRef objects is empty after the loop.
    if (members.empty()) {
        BMU::TGSysBeep();
        return false;
    }
    // The name must be free in the receiving drawing, while the scale below comes from the source,
    // which may be a different drawing.
    symbol.SetName(FreeSymbolName(db.SymbolList()));
    symbol.SetOrigin(TGListBounds(members).MidPt());
    source->InvalSelectionInfo();
    symbol.SetScale(source->EffectiveScaleForList(ListOfSelection(source)));
    symbol.SetList(members);
    // Added last, so that observers of the list find a symbol with its name, origin, scale and
    // contents.
    db.AddSymbol(symbol);
    SayUntilNextPress(u"Coordinates and baseline dimensions keep their numbers wherever the symbol goes"_qs,
                      HoldsCoordinates(members));
    return true;
}

} // namespace

void TGDB::CreateSymbolFromSelection()
{
    if (!ValidScribble())
        return;
    SelectOtherHalves(this);
    const bool replace = TGUserDefaults::ReplaceSelectionOnSymbolCreate();
    TGSymbolDataRef symbol;
    // Permission is needed only for replacing, and is requested before the symbol is made, so a
    // refusal leaves the list unchanged. Without replacement the symbol is still made, and the
    // method ends here.
    if ((replace && !UnlockedOrModifyPermissionGranted()) ||
        !MakeSymbolOf(*this, this, &TGObject::SelectedObjectTest, RequestedLayers, symbol) || !replace)
        return;

    TGObject instance(TGObjectType::user);
    instance.UserData().SetSymbolData(symbol);
    // The origin is the middle of the members' bounds, so the instance takes the place of the
    // original objects.
    instance.SetSymbolPt(symbol.Origin());
    instance.Select();

    SetUndo();
    InvalSelection();
    TGObjectSpec frontmost;
    bool isOfSeveralLayers = false;
    for (TGObjectIterator selected(this, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();) {
        if (selected.Object()->ObjectType() == TGObjectType::kRef)
            continue;
        // The first object has no predecessor and can't set the flag. For objects in lists A, A
        // and B, only the third does.
        isOfSeveralLayers |= frontmost && frontmost.List() != selected.Spec().List();
        frontmost = selected.Spec();
        selected.Object()->VirtualDelete(this);
    }
    // MakeSymbolOf() succeeded with the same test and layers, which is why an object is expected
    // to have been found. The instance goes to the position of the last one visited.
    frontmost.List().Insert(this, (unsigned long)frontmost.Index(), instance);
    const auto layer = std::ranges::find(*Layers(), frontmost.List(), &TGLayer::LayerList);
    if (isOfSeveralLayers && layer != Layers()->end())
        SayUntilNextPress(u"The symbol and all its parts are on the layer “%1”"_qs.arg((*layer)->Name()));
    ShowNewSelection(this);
}

void TGDB::CreateSymbolFromClipboard(TGPtr<TGDB> clipboard)
{
    // MakeSymbolOf() needs somewhere to put the definition; it is not used here, since no instance
    // is placed.
    TGSymbolDataRef symbol;
    if (ValidScribble())
        MakeSymbolOf(*this, clipboard, &TGObject::VisibleObjectTest, AllLayers, symbol);
}
