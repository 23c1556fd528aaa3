// Places the current symbol at a random angle, so that trees don't all look the same.

#include "TessagramPro/Geometry/RandomNumbers.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/SymObjs.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"

namespace {

struct aSymbolSetRec : SettingsRecord<aSymbolSetRec>
{
    bool DoInstances = true; ///< false: plain groups
    bool RandRotSyms = true;

    void Keys(SettingKeys& key)
    {
        key("DoInstances", DoInstances);
        key("RandRotSyms", RandRotSyms);
    }
};
aSymbolSetRec gSymbolSet;
const StoredSetting kStored("SymbolSet", gSymbolSet);

// One object serves one press, and mTurn gets its value when that object is made. The symbol made
// at the start and the one finally placed are built separately, but both by Symbol with the same
// mTurn, so they show the same angle. The next press makes a new object and so draws a new angle.
class SymbolDraw : public BasicPointDraw
{
public:
    using BasicPointDraw::BasicPointDraw;

private:
    // The flag addDefinitions matters only for instances, since GetSymbol has no such parameter.
    TGObject Symbol(TGPoint where, bool addDefinitions) const
    {
        TGObject symbol;
        if (gSymbolSet.DoInstances)
            symbol = MakeSymbol(mDB, where, addDefinitions);
        else
            GetSymbol(mDB, symbol, where);
        // The turn is about the insertion point itself, so the symbol stays where it was put,
        // whatever the angle.
        if (gSymbolSet.RandRotSyms)
            RotateTheObj(mDB, &symbol, mTurn, where);
        return symbol;
    }
    void InitOurObject() override
    {
        mOurObject = Symbol(mFirstPt, false);
        mObjPt = mFirstPt;
    }
    void PlaceOurObject() override
    {
        // Builds the symbol anew at the last point, now with addDefinitions set, before the base
        // class goes on with mOurObject.
        mOurObject = Symbol(mCurPt, true);
        BasicPointDraw::PlaceOurObject();
    }

    const double mTurn = GetRandom(360);
};

const ProceduralTool kScatteredSymbolTool({
    .id = fwSymbolToolID,
    .name = "Symbol, Scattered",
    .tip = "Click where the symbol selected in the sidebar goes; each copy is rotated at random.",
    .row = ToolRow::symbols,
    .place = 1,
    .icon = DrawSymbolIcon,
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            // Without a current symbol no SymbolDraw is made, and the press returns what
            // AskForSymbol returns.
            return HasCurrentSymbol() ? SymbolDraw(db).ToolDraw(click) : AskForSymbol(db);
        },
    .options =
        [](FWDialog& dialog) {
            aSymbolSetRec& set = dialog.Edit(gSymbolSet);
            dialog.radio({"mPlaceBtns", "Places:"}, {{"Symbols", 1}, {"Plain groups", 0}}, set.DoInstances);
            dialog.check({"mRotateBtn", "Rotated at random"}, set.RandRotSyms);
        },
    .help =
        {.purpose = "Scatters trees, shrubs and stones.",
         .steps = {"Select a symbol in the sidebar or in a library.", "Click where each copy goes."},
         .keys = {"To place copies that do not change with the symbol, choose Plain groups in the options."}},
});

} // namespace
