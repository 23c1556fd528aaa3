/*
 * Offers favorite offsets as buttons in a tool dock and as rows in a dialog. Choosing one copies
 * it to the current offset, which mCurrent reads and writes, and plays a sound. Two comparisons
 * are used: an exact one to find the matching entry of the list, and one that ignores units to
 * decide what to show and which button is lit.
 */
#include "TessagramProTools/Favorites/FavoriteOffsets.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Dialogs/FavoriteRows.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/FormWidgets.h"

namespace {

constexpr double kButtonWidth = 40;
constexpr double kTextMargin = 2;
constexpr double kTextSize = 10;

/// Returns the color of its units, adjusted to be readable on the button.
Platform::Color TextColorOf(const BaseOffset& favorite, bool lit)
{
    // Comes first, since the highlighted background needs white text whatever the units are.
    if (lit)
        return Platform::Colors::White;
    if (favorite.ToScale)
        return Platform::Color(ReadableColor(CurrentUnitColor(favorite.TheUnits).GetNSColor()));
    const Platform::Color color = ColorOf(favorite.SizeUnit);
    return color.IsNull() ? Platform::Colors::Black : color;
}

/// A distance on paper is shown in italics on yellow.
void DrawButtonAt(TGPtr<TGDB> db, FernQuartzEnv env, const QRectF& body, const BaseOffset& favorite, bool lit)
{
    if (lit || favorite.ToScale)
        env.DrawButtonBackground(lit, body, nullptr);
    else
        env.DrawYellowButtonBackground(body, nullptr);

    const QString text = BaseOffsetText(db, favorite);
    Platform::Font font = Platform::Font::Message(kTextSize);
    if (!favorite.ToScale)
        font = font.WithTraits(Platform::Font::Italic);
    // Measured after the change to italics, which can alter the width. A text 45 wide on a button
    // of 40 has room for 36, so its size becomes 10 * 36 / 45 = 8.
    if (const double room = body.width() - 2 * kTextMargin; font.Width(text) > room)
        font = font.WithSize(kTextSize * room / font.Width(text));
    DrawCentredText(env, text, {font, TextColorOf(favorite, lit)}, body.center());
}

} // namespace

long FavoriteOffsets::MatchingOffset(TGPtr<TGDB> db) const
{
    // Compares exactly, unlike ShownOffset, so an equal distance in other units may not count as a
    // match here.
    return Find([current = mCurrent.get(db)](const BaseOffset& each) { return each.SameOffset(current); });
}

BaseOffset FavoriteOffsets::ShownOffset(TGPtr<TGDB> db) const
{
    const BaseOffset current = mCurrent.get(db);
    const long favorite = Find([&](const BaseOffset& each) { return each.OffsetsMatchIgnoreUnits(current); });
    // Prefers the favorite's own version of the distance, so that it appears in the units in which
    // it was saved.
    return favorite == kNone ? current : GetSetup(favorite);
}

void FavoriteOffsets::Choose(const BaseOffset& favorite) const
{
    // Sets the current offset and leaves the list alone, which is why the method can be const.
    mCurrent.set(favorite);
    PlayClosePolySnd();
}

std::vector<ToolDock::Row> FavoriteOffsets::Buttons(TGPtr<TGDB> db) const
{
    std::vector<ToolDock::Row> rows;
    for (long index = 0; index < Count(); ++index) {
        const BaseOffset favorite = GetSetup(index);
        // Copies the favorite, but reads the current offset at each painting, so the lit button
        // follows later changes without new rows.
        const auto paint = [=, current = mCurrent](FernQuartzEnv env, const QRectF& rect,
                                                   const QTransform* transform, bool hot) {
            const bool isCurrent = favorite.OffsetsMatchIgnoreUnits(current.get(db));
            DrawButtonAt(db, env, TransformOrIdentity(transform).mapRect(rect), favorite, hot || isCurrent);
        };
        // Holds a copy of this object, so the button doesn't depend on the lifetime of the
        // original.
        rows.push_back(ToolDock::Painted(
            kButtonWidth, paint, [favorites = *this, favorite](TGPtr<TGDB>) { favorites.Choose(favorite); }));
    }
    return rows;
}

void FavoriteOffsets::AddRows(FWDialog& dialog)
{
    const TGPtr<TGDB> db = dialog.db();
    // These callbacks hold `this`, unlike those of the buttons, so the object has to outlive the
    // dialog's use of them.
    AddFavoriteRows(dialog, {.buttons = [this, db] { return Buttons(db); },
                             .choose = [this](long index) { Choose(GetSetup(index)); },
                             .matching = [this, db] { return MatchingOffset(db); },
                             .add = [this, db] { AddSetup(mCurrent.get(db)); },
                             .remove = [this](long index) { DeleteSetup(index); }});
}
