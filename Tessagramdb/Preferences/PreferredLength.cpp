/*
 * Keeps a typed length constant in the real world by storing it with its scale and converting it
 * whenever it is read.
 */
#include "Tessagramdb/Preferences/PreferredLength.h"

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Layers/TGLayer.h"

double PreferredLength::On(TGPtr<TGDB> db) const
{
    return LengthTypedAt(mScale(), mLength(), db);
}

void PreferredLength::Type(TGPtr<TGDB> db, double length) const
{
    if (length == -On(db)) {
        // Making an untyped length positive again restores the default itself: after -36 for a
        // default of 36, typing 36 removes the stored value, while the scale stays 0.
        const bool isFirstAgain = length > 0 && mScale() == 0;
        if (isFirstAgain)
            mReset();
        else
            mSetLength(-mLength());
        return;
    }
    mSetScale(db->EffectiveScale());
    mSetLength(length);
}

void PreferredLength::TypeIfNew(TGPtr<TGDB> db, double length) const
{
    if (length != On(db))
        Type(db, length);
}

double LengthTypedAt(double scale, double length, TGPtr<TGDB> db)
{
    const std::shared_ptr<TGLayer> current = db ? db->CurrentLayer() : nullptr;
    if (!current)
        return length;
    // A length of 10 typed at scale 50 becomes 10 * 50 / 100 = 5 at scale 100.
    return length * ((scale > 0 ? scale : current->EffectiveScale()) / db->EffectiveScale());
}
