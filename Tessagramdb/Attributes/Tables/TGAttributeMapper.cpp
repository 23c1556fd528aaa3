/*
 * Collects the attributes of objects in the tables of one drawing. Each value is checked against
 * the table just before it is appended, so a color used for both pen and fill, or by many objects,
 * is added once.
 */
#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

// Equality is decided by hash, not by operator==. New values go to the end, so the indexes of
// existing entries stay valid.
template <typename T>
void Add(const TGSharedResource<T>& value, const TGTableRef<T>& table)
{
    if (value && table && !table->FindByHashID(value))
        table->push_back(value);
}

} // namespace

// The destination must not be null. Pen widths are not added to its table of pens.
void TGAttributeMapper::AddAttr(const TGObject& object) const
{
    Add(object.PenColor(), mDestination->ColorTable());
    Add(object.FillColor(), mDestination->ColorTable());
    Add(object.PenPattern(), mDestination->PatternTable());
    Add(object.FillPattern(), mDestination->PatternTable());
    Add(object.Arrow1(), mDestination->ArrowTable());
    Add(object.Arrow2(), mDestination->ArrowTable());
    Add(object.Dash(), mDestination->DashTable());
    Add(object.Hatch(), mDestination->HatchTable());
}

void TGAttributeMapper::AddListAttr(const TGObjectList& list) const
{
    for (const TGObject& object : list)
        AddAttr(object);
}
