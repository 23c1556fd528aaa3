#include "TessagramPro/Text/LentTextState.h"

#include "TessagramPro/Text/TextLooks.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

LentTextState::LentTextState(Lend lend, Keep keep)
    : mLend(std::move(lend)), mKeep(std::move(keep)),
      mObserver(Platform::NotificationCenter::Default().Observe(
          u"TGDBActiveDrawingWindowDidChangeNotification"_qs, [this](const Platform::Notification& heard) {
              TakeBack();
              LendTo(heard.info["TGDB"].value<TGPtr<TGDB>>());
          }))
{
    LendTo(ActiveDrawingWindow());
}

void LentTextState::LendTo(TGPtr<TGDB> db)
{
    mDB = db;
    SetToOurTextState(mDB, mLend(mDB));
}

void LentTextState::TakeBack()
{
    TGTextStyleRecord style;
    RestoreOurTextState(mDB, style);
    if (mDB)
        mKeep(mDB, style);
}
