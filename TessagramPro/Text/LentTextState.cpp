#include "TessagramPro/Text/LentTextState.h"

#include "TessagramPro/Settings/SettingsRecord.h"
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
    mAsLent = Setting::To(TextToolStyle(mDB));
}

void LentTextState::TakeBack()
{
    TGTextStyleRecord style;
    RestoreOurTextState(mDB, style);
    if (mDB && Setting::To(style) != mAsLent)
        mKeep(mDB, style);
}

void LendTextState(bool active, TGTextStyleRecord& style)
{
    // One tool is active at a time. Never destroyed: the program may end while it is.
    static auto& lent = *new std::optional<LentTextState>;
    lent.reset();
    if (active)
        lent.emplace([&style](auto) { return style; }, [&style](auto, const auto& kept) { style = kept; });
}
