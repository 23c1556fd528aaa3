/*
 * Gives further palettes their windows, and menu commands that show or hide them.
 * OpenFurtherPalettes makes the windows, open or not according to the saved list; after that,
 * Toggle changes them and saves the list again. No pointer to a window is kept here: it is looked
 * up by the palette's UUID each time, so a command finds none until the window is made.
 */
#include "Tessagram/Pickboard/FurtherPalettes.h"

#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "TessagramPro/Runtime/ToolRows.h"
#include "Tessagramdb/External/TGExternal.h"

namespace {

const QString kOpenPalettes = QStringLiteral("TX10.OpenPalettes");

TGPickboardWindow* WindowOf(const ToolPalette& palette)
{
    const auto windows = TGPickboardWindow::All();
    const auto found = std::ranges::find(windows, palette.uuid.UUIDString(), &TGPickboardWindow::uuid);
    return found == windows.end() ? nullptr : *found;
}

void MakeWindow(const ToolPalette& palette, bool isOpen)
{
    auto* const controller = new TGPickboardController(palette.uuid, isOpen); // never deleted
    controller->window()->setWindowTitle(
        TGExternal::applicationBundle().Text(QString::fromUtf8(palette.title)));
    controller->setToolSize(kPaletteToolSize);
    controller->setPalette(palette.slot);
}

bool IsOpen(const ToolPalette& palette)
{
    const TGPickboardWindow* const window = WindowOf(palette);
    return window && window->isVisible();
}

bool LiesOnAnother(const TGPickboardWindow& window)
{
    return std::ranges::any_of(TGPickboardWindow::All(), [&](const TGPickboardWindow* other) {
        return other != &window && other->isVisible() &&
               other->contentView()->unpoppedRect().intersects(window.geometry());
    });
}

/// Saves this at once, since all windows are closed before the program ends.
void SaveOpenPalettes()
{
    QVariantList open;
    for (const ToolPalette& palette : ToolPalettes())
        if (IsOpen(palette))
            open.append(palette.uuid.UUIDString());
    Platform::Defaults::Standard().Set(kOpenPalettes, open);
}

void Toggle(const ToolPalette& palette)
{
    TGPickboardWindow* const window = WindowOf(palette);
    // There must be a window here; the command reports through `exists` whether there is one.
    if (window->isVisible()) {
        ChangePalettes([&] { window->hide(); });
    } else {
        // PaletteStrip() counts only visible palettes, so this one must be shown before its place
        // is judged.
        ChangePalettes([&] { window->orderFront(); });
        // Another palette may have been opened there since, or palettes that this one was next to have been
        // closed.
        const QRect place = window->geometry();
        // Overlapping the bars of the drawing window is accepted if the palette lies wholly within
        // the strip of palettes.
        const bool coversBars = BarsInFront().intersects(place) && !PaletteStrip().contains(place);
        if (coversBars || LiesOnAnother(*window))
            ChangePalettes([&] { window->takeFreePlace(); });
    }
    SaveOpenPalettes();
}

template <size_t number>
Command CommandOfPalette()
{
    // The number is a template argument, so the lambdas need no capture. Palette 2 gets the
    // command kTogglePalette + 2.
    return {.number = kTogglePalette + number,
            .run = [] { Toggle(ToolPalettes()[number]); },
            .isOn = [] { return IsOpen(ToolPalettes()[number]); },
            .exists = [] { return WindowOf(ToolPalettes()[number]) != nullptr; }};
}

// A fifth palette would need its own entry here.
const Commands kCommands(Commands::KeepingTheEntry, {CommandOfPalette<0>(), CommandOfPalette<1>(),
                                                     CommandOfPalette<2>(), CommandOfPalette<3>()});

} // namespace

void OpenFurtherPalettes()
{
    const QStringList open = Platform::Defaults::Standard().Value(kOpenPalettes).toStringList();
    // A palette that already has a window is passed over, so a second call makes no duplicates.
    for (const ToolPalette& palette : ToolPalettes())
        if (palette.slot && !WindowOf(palette))
            MakeWindow(palette, open.contains(palette.uuid.UUIDString()));
}
