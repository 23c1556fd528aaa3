/*
 * Builds the object that a pattern repeats, from one of four sources chosen by PatMode. Each
 * source fills the same local object, and one test at the end replaces an empty result. HasSeed
 * tells beforehand whether a chosen clone or symbol can be had, and SeedToStore prepares a seed
 * for copies that will stay in the drawing.
 */
#include "TessagramPro/Tools/Patterns/PatternSeed.h"

#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/SymObjs.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Tools/Marks/CloneObject.h"
#include "TessagramPro/Tools/Marks/MarkerJob.h"
#include "TessagramPro/Tools/Patterns/LinePatSettings.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"

namespace {

/// Returns the chosen symbol, or else the first one in the frontmost library.
TGObject SymbolSeed(const TGPtr<TGDB>& db)
{
    if (HasCurrentSymbol())
        return MakeSymbol(db, {}, false);
    TGObject seed;
    TGPoint origin;
    if (const TGPtr<TGDB> library = TopSymWindow())
        GetSymObjR(library, false, seed, origin);
    // If no library is open, the seed is still empty here, and GetSeedObj replaces it.
    seed.Offset(nullptr, -origin);
    return seed;
}

} // namespace

TGObject GetSeedObj(const TGPtr<TGDB>& db, const aLinePatRec& settings)
{
    TGObject seed;
    switch (settings.PatMode) {
    case PatternSeed::crossPoint:
        InitACrossPointObj(&seed);
        GetPointStyle(&seed);
        GetToolPen(&seed);
        seed.SetDataPoint({});
        break;
    case PatternSeed::marker:
        GetMarkerToolObj({}, seed);
        break;
    case PatternSeed::clone:
        seed = CloneObjectIn(db, {});
        break;
    case PatternSeed::symbol:
        seed = SymbolSeed(db);
        break;
    }
    if (seed.EmptyObject())
        GetUnHappyFace(seed);
    return seed;
}

bool HasSeed(const aLinePatRec& settings)
{
    if (settings.PatMode == PatternSeed::clone)
        return CanGetCloneObject();
    // Asks in the same order as SymbolSeed. Points and markers pass without a check.
    return settings.PatMode != PatternSeed::symbol || HasCurrentSymbol() || TopSymWindow();
}

TGObject SeedToStore(const TGPtr<TGDB>& db, const TGObject& seed)
{
    // Lives until the function returns, so it spans both the attribute mapping and the copy.
    const StAddSymbolsToList symbols(db);
    TGAttributeMapper(db).AddAttr(seed);
    return seed.Copy();
}
