/*
 * Binds a number control to a preferred length, which both functions copy and use with a drawing.
 */
#include "Tessagramdb/Forms/FormValue.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Preferences/PreferredLength.h"

template <>
FormValue<double>::FormValue(const PreferredLength& length)
    : FormValue([length](TGDB& db) { return length.On(&db); },
                [length](TGDB& db, double typed) { length.Type(&db, typed); })
{
}
