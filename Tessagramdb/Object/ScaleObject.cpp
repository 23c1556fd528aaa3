/*
 * Scales an object by mapping a rectangle around it to the scaled rectangle. The ScaleObject()
 * functions replace tiny factors and then call ScaleObjectAcur(), which chooses the center and
 * calls Map().
 */
#include "Tessagramdb/Object/ScaleObject.h"

#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"

double UsableScaleFactor(double factor)
{
    return std::abs(factor) <= 1e-5 ? 1 : factor;
}

void ScaleObjectAcur(TGPtr<TGDB> db, TGObject& object, bool aboutCentre, double horizontal, double vertical,
                     TGPoint about)
{
    if (horizontal == 1 && vertical == 1)
        return;
    if (aboutCentre)
        about = ObjCenterPt(&object);
    // Map() can't calculate a factor from a rectangle without width or height.
    constexpr double kMargin = 10;
    // The margin scales along and so cancels out. A flat line from 0 to 100, doubled about 0, maps
    // -10 to 110 onto -20 to 220, and its end lands on 200.
    TGRect from = object.Bounds(db);
    from.Outset(kMargin);
    object.Map(db, from, (from - about) * TGPoint(horizontal, vertical) + about);
}

void ScaleObject(TGPtr<TGDB> db, TGObject* object, bool aboutCentre, double horizontal, double vertical,
                 TGPoint about)
{
    if (object)
        ScaleObjectAcur(db, *object, aboutCentre, UsableScaleFactor(horizontal), UsableScaleFactor(vertical),
                        about);
}

void ScaleObject(TGPtr<TGDB> db, unsigned long index, TGObjectList list, bool aboutCentre, double horizontal,
                 double vertical, TGPoint about)
{
    TGObject& object = list[index];
    const bool isSymbol = object.ObjectType() == TGObjectType::user;
    ScaleObject(db, &object, aboutCentre, horizontal, vertical, isSymbol ? object.SymbolPt() : about);
}
