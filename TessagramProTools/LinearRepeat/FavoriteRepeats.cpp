/*
 * Turns the list of favorite spacings into a column of small dock buttons and applies the one that
 * is clicked. Buttons makes a painter and a click handler for each favorite; the painter compares
 * its favorite with gRepeat, and the handler writes to gRepeat, so the highlight follows a click
 * without any state of its own.
 */
#include "TessagramProTools/LinearRepeat/FavoriteRepeats.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramProTools/LinearRepeat/RepeatSettings.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/FormWidgets.h"

namespace {

constexpr double kButtonWidth = 40;
constexpr double kTextMargin = 2;
constexpr double kTextSize = 10;

/// That of its units, as far as the button's ground allows.
Platform::Color TextColorOf(const BaseOffset& favorite, bool lit)
{
    // A lit button has a dark ground of its own, so the unit colors are used for unlit ones.
    if (lit)
        return Platform::Colors::White;
    // A spacing to scale takes its color from the drawing's units, one on paper from its size
    // unit. The latter may have no color, which gives black.
    if (favorite.ToScale)
        return Platform::Color(ReadableColor(CurrentUnitColor(favorite.TheUnits).GetNSColor()));
    const Platform::Color color = ColorOf(favorite.SizeUnit);
    return color.IsNull() ? Platform::Colors::Black : color;
}

/// One on paper is in italics on yellow.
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
    // Long text is shrunk in proportion to fit between the margins. On a body 40 wide there is
    // room for 36, so text that measures 48 at size 10 is drawn at 7.5.
    if (const double room = body.width() - 2 * kTextMargin; font.Width(text) > room)
        font = font.WithSize(kTextSize * room / font.Width(text));
    DrawCentredText(env, text, {font, TextColorOf(favorite, lit)}, body.center());
}

} // namespace

FavoriteRepeats::FavoriteRepeats()
    : FavoriteList(QLatin1StringView("org.tessagram.FernworksFavoriteRepeats.plist"),
                   QLatin1StringView("FavoriteRepeats"))
{
}

long FavoriteRepeats::MatchingOffset(const BaseOffset& offset) const
{
    return Find([&](const BaseOffset& each) { return each.SameOffset(offset); });
}

long FavoriteRepeats::OurSetup(const BaseOffset& offset) const
{
    return Find([&](const BaseOffset& each) { return each.OffsetsMatchIgnoreUnits(offset); });
}

std::vector<ToolDock::Row> FavoriteRepeats::Buttons(TGPtr<TGDB> db) const
{
    std::vector<ToolDock::Row> rows;
    for (long index = 0; index < Count(); ++index) {
        const BaseOffset favorite = GetSetup(index);
        // The favorite is captured by value because painter and click handler are used after this
        // loop has ended. gRepeat is read at painting time, so rows needn't be rebuilt when the
        // spacing changes.
        const auto paint = [=](FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot) {
            const bool isCurrent = favorite.OffsetsMatchIgnoreUnits(gRepeat.GetBaseOffset(db));
            DrawButtonAt(db, env, TransformOrIdentity(transform).mapRect(rect), favorite, hot || isCurrent);
        };
        rows.push_back(
            ToolDock::Painted(kButtonWidth, paint, [=](TGPtr<TGDB>) { ChooseFavoriteRepeat(favorite); }));
    }
    return rows;
}

void ChooseFavoriteRepeat(const BaseOffset& favorite)
{
    gRepeat.SetRepeat(favorite);
    PlayClosePolySnd();
}
