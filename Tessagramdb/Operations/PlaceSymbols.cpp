/*
 * Turns the current symbol, which all these functions share, into objects for a drawing: either an
 * instance that refers to the symbol or a group with copies of its contents. Both get their size
 * from SymbolScale(). GetSymbolInstance() and GetSymbol() take it for granted that there is a
 * current symbol, so callers test HasCurrentSymbol() first or use MakeSymbol().
 */
#include "Tessagramdb/Operations/PlaceSymbols.h"

#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/ScaleObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

// A symbol with scale 48 in a drawing with the effective scale 96 gets the factor 0.5. Without the
// preference it keeps the size it was defined with.
double SymbolScale(const TGPtr<TGDB>& db, const TGObject& symbol)
{
    return TGUserDefaults::ScaleSymbols() ? symbol.SymScale() / db->EffectiveScale() : 1;
}

// Works on the shared current symbol itself, not on a copy. GetSymbolInstance() therefore calls it
// before it copies the symbol.
void TakeUpAttributes(const TGPtr<TGDB>& db)
{
    if (TGUserDefaults::UseGlobalSettings())
        return;
    const TGAttributeMapper mapper(db);
    mapper.AddAttr(CurrentSymbol());
    mapper.AddListAttr(CurrentSymbol().SymList());
}

TGPoint FlipFactors(bool horizontally)
{
    return horizontally ? TGPoint(-1, 1) : TGPoint(1, -1);
}

} // namespace

void SetTrueSize(TGPtr<TGDB> db, TGObject& instance)
{
    const double scale = SymbolScale(db, instance);
    instance.SetSymHScale(scale);
    instance.SetSymVScale(scale);
}

bool HasCurrentSymbol()
{
    return CurrentSymbol().ObjectType() == TGObjectType::user;
}

void SayWhereSymbolsAre()
{
    SayUntilNextPress(u"Choose or create a symbol in the sidebar's Symbols tab"_qs);
}

void GetSymbolInstance(TGPtr<TGDB> db, TGObject& instance, TGPoint point, bool addDefinitions)
{
    const StAddSymbolsToList definitions(addDefinitions ? db : nullptr);
    if (addDefinitions)
        TakeUpAttributes(db);
    instance = CurrentSymbol().Copy();
    // The copy still has the scales, angle and position of the current symbol, so all of them are
    // set again.
    SetTrueSize(db, instance);
    instance.SetSymbolAngle(0);
    instance.SetSymbolPt(point);
}

TGObject MakeSymbol(TGPtr<TGDB> db, const TGPoint& point, bool addDefinitions)
{
    TGObject instance;
    if (HasCurrentSymbol())
        GetSymbolInstance(db, instance, point, addDefinitions);
    return instance;
}

void GetSymbol(TGPtr<TGDB> db, TGObject& group, TGPoint point)
{
    const TGSymbolDataRef definition = CurrentSymbol().SymbolData();
    TGSimpleStream name(TGStreamBase::kNoHeader);
    name.PutPStr(definition.Name());

    TGGroupDataRef contents;
    contents.SetData(name.StreamData());
    {
        // The block ends this scope as soon as the contents are copied, before the attributes are
        // taken up.
        const StAddSymbolsToList innerDefinitions(db);
        contents.SetList(definition.List().Copy());
    }
    TakeUpAttributes(db);
    // Starts as a copy of the symbol object, then gets its own identity, type and contents.
    group = CurrentSymbol();
    group.AssignNewUUID();
    group.SetObjectType(TGObjectType::grp);
    group.SetGroupData(contents);
    const double scale = SymbolScale(db, CurrentSymbol());
    const StScaleSwitches textOnly(false, true);
    // Scaling about the origin leaves the origin in place, so the offset below brings it exactly
    // to the point.
    ScaleObject(db, &group, false, scale, scale, definition.Origin());
    group.Offset(db, point - definition.Origin());
}

void FlipSymbol(TGPtr<TGDB> db, TGPoint point, bool& horizontally, TGObject& symbol)
{
    if (symbol.ObjectType() == TGObjectType::user)
        FlipSymInstance(horizontally, symbol);
    else
        FlipSymGroup(db, point, horizontally, symbol);
    horizontally = !horizontally;
}

void FlipSymInstance(bool horizontally, TGObject& instance)
{
    const TGPoint factors = FlipFactors(horizontally);
    // Multiplying keeps the size: 0.5 becomes -0.5, and a second flip in the same direction
    // restores it.
    instance.SetSymHScale(instance.SymHScale() * factors.h);
    instance.SetSymVScale(instance.SymVScale() * factors.v);
}

void FlipSymGroup(TGPtr<TGDB> db, TGPoint point, bool horizontally, TGObject& group)
{
    const TGPoint factors = FlipFactors(horizontally);
    ScaleObjectAcur(db, group, false, factors.h, factors.v, point);
}
