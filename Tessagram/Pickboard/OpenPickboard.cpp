#include "Tessagram/Pickboard/OpenPickboard.h"

#include "Tessagram/Pickboard/TGPickboardController.h"
#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/Select/PlaceTools.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/CurrentTool.h"

#include <QScreen>

namespace {

constexpr QPointF kToolSize(44, 32);
constexpr int kGapBesidePalette = 4;

TGPickboardController* gTGPickboardWindow = nullptr; // lives as long as the process

/// It is in no palette, but it becomes current like the others.
void ListPasteSpecialTool()
{
    const TGPickboardItemRef item = TGPasteSpecialToolRef();
    item->SetToolType(TGToolType::drawing);
    item->SetDrawingTool(TGPasteSpecialTool::tool());
    item->SetToolIndex(TGPickboard::GlobalToolList().size());
    TGPickboard::GlobalToolList().push_back(item);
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
    gTGPickboardWindow->setToolSize(kToolSize);
    gTGPickboardWindow->setPalette(palette);
}

TGPickboardController* TGToolWindow()
{
    return gTGPickboardWindow;
}

TGPickboardController* GetPaletteControllerFromToolID(const TGToolID& tool)
{
    for (const TGPickboardWindow* window : TGPickboardWindow::All()) {
        const auto palette = window->windowController().palette();
        if (palette && std::ranges::count(palette->Tools(), tool, &TGPickboardItem::ToolID) > 0)
            return &window->windowController();
    }
    return nullptr;
}

void ResizePalettes()
{
    for (const TGPickboardWindow* window : TGPickboardWindow::All())
        window->contentView()->resize();
}

void SavePaletteFrames()
{
    for (const TGPickboardWindow* window : TGPickboardWindow::All())
        window->saveFrame();
}

QRect RoomBesidePalette(const QScreen& screen)
{
    const QRect room = screen.availableGeometry();
    const QRect palette = gTGPickboardWindow ? gTGPickboardWindow->toolView()->unpoppedRect() : QRect();
    if (!palette.intersects(room))
        return room;
    QRect left = room;
    left.setRight(palette.left() - 1 - kGapBesidePalette);
    QRect right = room;
    right.setLeft(palette.right() + 1 + kGapBesidePalette);
    return right.width() >= left.width() ? right : left;
}
