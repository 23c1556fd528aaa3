/*
 * Creates the main palette, and keeps palettes and drawing windows side by side when a palette
 * changes. OpenPickboard sets gTGPickboardWindow, the main palette; TGPickboardWindow::All() gives
 * the windows of the others too. ChangePalettes notes where the free room begins, makes the
 * change, lets ResizeSideBySide shift neighboring palettes, and then moves the left edges of
 * adjacent drawing windows by the difference. The free room comes from RoomBesidePalette, which
 * takes the area found by PaletteStrip away from the screen.
 */
#include "Tessagram/Pickboard/OpenPickboard.h"

#include "Platform/Defaults.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Select/PlaceTools.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"

#include <QApplication>
#include <QScreen>

#include <functional>
#include <map>

namespace {

constexpr int kGapBesidePalette = 4;
const QString kToolsInRows = QStringLiteral("TX10.ToolsInRows");

TGPickboardController* gTGPickboardWindow = nullptr; // never deleted

/// This tool is in no palette, but can be the current tool like the others.
void ListPasteSpecialTool()
{
    const TGPickboardItemRef item = TGPasteSpecialToolRef();
    item->SetToolType(TGToolType::drawing);
    item->SetToolTip(LocalizedText(u"Click to paste what you copied; Ctrl ignores snaps."_qs));
    item->SetDrawingTool(TGPasteSpecialTool::tool());
    // Read before the tool is appended, so the index is its position in the list: after 40 tools,
    // it is 40.
    item->SetToolIndex(TGPickboard::GlobalToolList().size());
    TGPickboard::GlobalToolList().push_back(item);
}

QPoint gPlaceBeforeTurning;

/// Places the palette next to the other palettes.
void LayAlongLowerEdge(QWidget& palette)
{
    const QRect room = palette.screen()->availableGeometry();
    int left = room.left() + kGapBesidePalette;
    // Only palettes centered in the left half of the screen push this one to the right. One that
    // spans 4 to 63 makes it start at 63 + 1 + 4 = 68, as right() is the last pixel inside.
    for (const TGPickboardWindow* const other : TGPickboardWindow::All())
        if (other != &palette && other->isVisible() && other->geometry().center().x() < room.center().x())
            left = std::max(left, other->geometry().right() + 1 + kGapBesidePalette);
    palette.move(left, room.bottom() + 1 - kGapBesidePalette - palette.height());
    KeepOnScreen(palette);
    palette.raise();
}

/// A palette to the right of another one stays there when that becomes wider.
void ResizeSideBySide()
{
    std::vector<TGPickboardWindow*> palettes = TGPickboardWindow::All();
    std::ranges::sort(palettes, {}, &QWidget::x);
    std::map<const TGPickboardWindow*, QRect> before;
    for (TGPickboardWindow* const palette : palettes) {
        before[palette] = palette->geometry();
        palette->contentView()->resize();
    }
    std::erase_if(palettes, std::mem_fn(&QWidget::isHidden));
    for (size_t index = 1; index < palettes.size(); ++index) {
        const TGPickboardWindow& left = *palettes[index - 1];
        // Measured on the old geometry: a palette at 68 after one that ended at 63 has a gap of 5.
        // If the left one now ends at 93, this one moves to 98. Going from left to right hands the
        // shift on to the next palette.
        const int gap = before[palettes[index]].left() - before[&left].right();
        if (gap > 0 && gap <= 2 * kGapBesidePalette && left.geometry() != before[&left]) {
            palettes[index]->move(left.geometry().right() + gap, palettes[index]->y());
            KeepOnScreen(*palettes[index]);
        }
    }
}

} // namespace

void OpenPickboard()
{
    if (gTGPickboardWindow)
        return;
    const auto palette = std::make_shared<TGPickboard>(TGPickboard::BuiltInDescription());
    GetTGPickboard() = palette;
    ListPasteSpecialTool();
    BindBuiltInTools();

    gTGPickboardWindow = new TGPickboardController(palette->UUID());
    gTGPickboardWindow->setToolSize(kPaletteToolSize);
    gTGPickboardWindow->setPalette(palette);
}

TGPickboardController* TGToolWindow()
{
    return gTGPickboardWindow;
}

TGPickboardController* GetPaletteControllerFromToolID(const TGToolID& tool)
{
    // Hidden palettes are searched too. A tool that is in no palette, such as the one for Paste
    // Special, gives null.
    for (const TGPickboardWindow* window : TGPickboardWindow::All()) {
        const auto palette = window->windowController().palette();
        if (palette && std::ranges::count(palette->Tools(), tool, &TGPickboardItem::ToolID) > 0)
            return &window->windowController();
    }
    return nullptr;
}

void OpenToolOptions(const TGToolID& tool)
{
    if (TGPickboardController* const palette = GetPaletteControllerFromToolID(tool))
        palette->toolView()->openPopoverForItem(TGPickboard::GetToolByToolID(tool));
}

void ResizePalettes()
{
    // Even an empty change resizes the palettes and moves the drawing windows beside them.
    ChangePalettes([] {});
}

/// Drawing windows next to the palettes stay next to them.
void ChangePalettes(const std::function<void()>& change)
{
    std::vector<std::pair<QWidget*, int>> drawings;
    for (QWidget* const window : QApplication::topLevelWidgets())
        if (dynamic_cast<DocumentWindow*>(window) && window->isVisible() && !window->isMaximized())
            drawings.emplace_back(window, RoomBesidePalette(window->screen()->availableGeometry()).left());
    change();
    // Must precede the second look at the free room, because it can change the size and place of
    // the palettes.
    ResizeSideBySide();
    for (const auto& [window, before] : drawings) {
        constexpr int kWidestFrame = 8; // unknown until the window is shown
        const int now = RoomBesidePalette(window->screen()->availableGeometry()).left();
        // Only windows that began near the old boundary follow. If it goes from 68 to 98, their
        // left edge moves by 30 and the right edge stays, so they get narrower.
        if (std::abs(window->frameGeometry().left() - before) <= kWidestFrame)
            window->setGeometry(window->geometry().adjusted(now - before, 0, 0, 0));
    }
}

void SavePaletteFrames()
{
    for (const TGPickboardWindow* window : TGPickboardWindow::All())
        window->saveFrame();
}

void SaveToolsInRows()
{
    QStringList tools;
    for (const TGPickboardWindow* window : TGPickboardWindow::All())
        for (const TGPickboardItemRef& tool : window->contentView()->toolsInRows())
            tools += tool->ToolID().UUIDString();
    Platform::Defaults::Standard().Set(kToolsInRows, tools);
}

void RestoreToolsInRows()
{
    // The saved list does not say which palette a tool was in, so each tool is offered to all of
    // them. An ID without a tool is passed over.
    for (const QString& id : Platform::Defaults::Standard().Value(kToolsInRows).toStringList())
        if (const TGPickboardItemRef tool = TGPickboard::GetToolByToolID(TGToolID(id)))
            for (const TGPickboardWindow* window : TGPickboardWindow::All())
                window->contentView()->showInItsRow(tool);
}

void TurnPalette()
{
    using enum PaletteOrientation;
    TGPickboardController& palette = *gTGPickboardWindow;
    QWidget& window = *palette.window();
    // Read before the palette turns, since that may move its window.
    const QPoint before = window.pos();
    const bool becomesLevel = palette.orientation() == groupsAreRows;
    palette.setOrientation(becomesLevel ? groupsAreColumns : groupsAreRows);
    if (becomesLevel) {
        gPlaceBeforeTurning = before;
        LayAlongLowerEdge(window);
    } else {
        window.move(gPlaceBeforeTurning);
        KeepOnScreen(window);
    }
}

QRect BarsInFront()
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    const auto* const canvas = db ? dynamic_cast<TGDrawingCanvas*>(db->Canvas().Get()) : nullptr;
    if (!canvas)
        return {};
    QRect bars = canvas->window()->geometry();
    // The bottom of a QRect is the last row inside it, so a canvas that starts at 120 gives 119.
    bars.setBottom(canvas->mapToGlobal(QPoint()).y() - 1);
    return bars;
}

QRect PaletteStrip()
{
    if (!gTGPickboardWindow || !gTGPickboardWindow->window()->isVisible())
        return {};
    QRect strip = gTGPickboardWindow->toolView()->unpoppedRect();
    if (gTGPickboardWindow->orientation() == PaletteOrientation::groupsAreColumns)
        return strip; // the others are vertical, and not in line with it
    std::vector<QRect> others;
    for (const TGPickboardWindow* window : TGPickboardWindow::All())
        if (window->isVisible() && window != gTGPickboardWindow->window())
            others.push_back(window->contentView()->unpoppedRect());
    // The nearest come first, so that the strip grows outward and each palette can connect the
    // next.
    std::ranges::sort(others, {}, [&](const QRect& other) { return std::abs(other.x() - strip.x()); });
    for (const QRect& other : others) {
        // A palette between them may be closed.
        const int gap = std::min(other.width(), other.height()) + 4 * kGapBesidePalette;
        // A palette 60 wide is reached across 60 + 16 = 76 pixels, enough for a closed one of its
        // size between them.
        if (strip.marginsAdded(QMargins(gap, gap, gap, gap)).intersects(other))
            strip |= other;
    }
    return strip;
}

QRect RoomBesidePalette(const QRect& room)
{
    const QRect palette = PaletteStrip();
    // An empty strip intersects nothing, so without a visible main palette the whole room is free.
    // The same holds for palettes on another screen.
    if (!palette.intersects(room))
        return room;
    QRect right = room, left = room, below = room, above = room;
    right.setLeft(palette.right() + 1 + kGapBesidePalette);
    left.setRight(palette.left() - 1 - kGapBesidePalette);
    below.setTop(palette.bottom() + 1 + kGapBesidePalette);
    above.setBottom(palette.top() - 1 - kGapBesidePalette);
    // An upright palette leaves the wider side. In a room from 0 to 1919, a strip from 4 to 63
    // leaves 68 to 1919 on the right and nothing on the left. If both are equal, the right side is
    // taken.
    if (gTGPickboardWindow->orientation() == PaletteOrientation::groupsAreRows)
        return right.width() >= left.width() ? right : left;
    return below.height() >= above.height() ? below : above;
}
