/*
 * Lends a style to the text tool, and returns the tool's own when another drawing is activated,
 * another object takes over or this one is destroyed. Each return compares the tool's present
 * style with the one read after lending, and passes a changed one to the keeper. The own style is
 * saved in a single place, so one loan must end before the next begins.
 */
#include "TessagramPro/Text/LentTextState.h"

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Text/TextLooks.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

/// The object in effect. There is only one text tool.
LentTextState* gLent = nullptr;

} // namespace

LentTextState::LentTextState(Lend lend, Keep keep)
    : mLend(std::move(lend)), mKeep(std::move(keep)),
      mObserver(Platform::NotificationCenter::Default().Observe(
          u"TGDBActiveDrawingWindowDidChangeNotification"_qs, [this](const Platform::Notification& heard) {
              TakeBack();
              LendTo(heard.info["TGDB"].value<TGPtr<TGDB>>());
          }))
{
    if (gLent)
        gLent->End();
    gLent = this;
    LendTo(ActiveDrawingWindow());
}

void LentTextState::End()
{
    // An object that has been replaced has already returned its loan.
    if (gLent != this)
        return;
    gLent = nullptr;
    mObserver.Stop();
    TakeBack();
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
    // Without a drawing, `style` is still a default record that must not be kept.
    if (mDB && Setting::To(style) != mAsLent)
        mKeep(mDB, style);
}

void LendTextState(bool active, TGTextStyleRecord& style)
{
    // Never destroyed, since the program may end while the tool is active.
    static auto& lent = *new std::optional<LentTextState>;
    static const TGTextStyleRecord* lentStyle = nullptr;
    if (!active && lentStyle != &style)
        return; // the next tool has already been activated
    lent.reset();
    lentStyle = active ? &style : nullptr;
    if (active)
        lent.emplace([&style](auto) { return style; }, [&style](auto, const auto& kept) { style = kept; });
}
