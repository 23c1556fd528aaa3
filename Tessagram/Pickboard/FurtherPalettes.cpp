#include "Tessagram/Pickboard/FurtherPalettes.h"

#include "Platform/Defaults.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "TessagramPro/Runtime/ToolRows.h"
#include "Tessagramdb/External/TGExternal.h"

#include <QApplication>

#include <functional>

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
    auto* const controller = new TGPickboardController(palette.uuid, isOpen); // lives as long as the process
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

void ForEachDrawing(const std::function<void(QWidget&)>& action)
{
    for (QWidget* const window : QApplication::topLevelWidgets())
        if (dynamic_cast<DocumentWindow*>(window) && window->isVisible())
            action(*window);
}

// What stood beside the palettes goes on standing beside them.

void MakeRoomBesidePalettes()
{
    ForEachDrawing(MakeRoomBesidePalette);
}

void Close(TGPickboardWindow& palette)
{
    const int before = RoomBesidePalette(*palette.screen()).left();
    palette.hide();
    ForEachDrawing([before](QWidget& window) {
        constexpr int kWidestFrame = 8; // not known yet when a window is placed before it shows
        if (!window.isMaximized() && std::abs(window.frameGeometry().left() - before) <= kWidestFrame)
            window.setGeometry(
                window.geometry().adjusted(RoomBesidePalette(*window.screen()).left() - before, 0, 0, 0));
    });
}

/// At once, since all windows are closed before the program ends.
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
    if (window->isVisible()) {
        Close(*window);
    } else {
        window->orderFront();
        if (LiesOnAnother(*window)) // which has been opened there since
            window->takeFreePlace();
        MakeRoomBesidePalettes();
        if (BarsInFront().intersects(window->geometry())) { // it stood behind palettes that are closed now
            window->takeFreePlace();
            MakeRoomBesidePalettes();
        }
    }
    SaveOpenPalettes();
}

template <size_t number>
Command CommandOfPalette()
{
    return {.number = kTogglePalette + number,
            .run = [] { Toggle(ToolPalettes()[number]); },
            .isOn = [] { return IsOpen(ToolPalettes()[number]); },
            .exists = [] { return WindowOf(ToolPalettes()[number]) != nullptr; }};
}

const Commands kCommands(Commands::KeepingTheEntry, {CommandOfPalette<0>(), CommandOfPalette<1>(),
                                                     CommandOfPalette<2>(), CommandOfPalette<3>()});

} // namespace

void OpenFurtherPalettes()
{
    const QStringList open = Platform::Defaults::Standard().Value(kOpenPalettes).toStringList();
    for (const ToolPalette& palette : ToolPalettes())
        if (palette.slot && !WindowOf(palette))
            MakeWindow(palette, open.contains(palette.uuid.UUIDString()));
}
