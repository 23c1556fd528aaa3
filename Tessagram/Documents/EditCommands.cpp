#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>

#include <algorithm>

namespace {

using Document = TGDrawingDocument;

bool CanPaste()
{
    const QMimeData* const offered = QGuiApplication::clipboard()->mimeData();
    return offered && std::ranges::any_of(
                          tgPBReadTypes, [offered](const QString& type) { return offered->hasFormat(type); });
}

void pasteAtMouse()
{
    ResetPalette(false); // so that the tool reads the clipboard anew, should it be current already
    SetCurrentTool(TGPasteSpecialToolRef());
}

bool HasEnds(const TGObject* object)
{
    return object->HasEndPointsTest();
}

template <auto select>
void Select(Document& document)
{
    ResetOffsets();
    OnDrawing<select>(document);
}

const Commands kCommands{
    {cmdUndo, [](TGDocument& d) { d.UndoManager()->Undo(); },
     [](TGDocument& d) { return d.UndoManager()->CanUndo(); }},
    {cmdRedo, [](TGDocument& d) { d.UndoManager()->Redo(); }, [](TGDocument& d) { return d.canRedo(); }},
    {cmdCut, [](TGDocument& d) { d.cut(); }, HasSelection},
    {cmdCopy, [](TGDocument& d) { d.copy(); }, HasSelection},
    {cmdPaste, [](TGDocument& d) { d.paste(); }, CanPaste},
    {cmdPasteAtMouse, [](Document&) { pasteAtMouse(); }, CanPaste},
    {cmdClear, [](TGDocument& d) { d.clear(); }, HasSelection},
    {cmdDuplicate, [](Document& d) { d.DB()->DuplicateSelection(); }, HasSelection},
    {cmdSelectAll, Select<&TGDB::SelectAll>},
    {cmdDeselectAll,
     [](Document& d) {
         ResetOffsets();
         d.DB()->UnselectAll();
     },
     HasSelection},
    {cmdSelectInverse, Select<&TGDB::SelectInverse>},
    {cmdSelectAdjoining, Select<&TGDB::SelectAdjoining>, OneSelected<HasEnds>},
    {cmdStepUpList, Send<&Document::stepUpDownCommand, TGCommandType::stepUp>},
    {cmdStepDownList, Send<&Document::stepUpDownCommand, TGCommandType::stepDn>},
};

} // namespace
