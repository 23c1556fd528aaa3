/*
 * Keeps one unowned pointer to the active text editor; an editor clears it when destroyed, so
 * TextEditor() doesn't return a deleted object.
 */
#include "Tessagramdb/Commands/TGCommandTarget.h"

namespace {

TGCommandTarget* gTextEditor = nullptr;

} // namespace

TGCommandTarget::~TGCommandTarget()
{
    if (gTextEditor == this)
        gTextEditor = nullptr;
}

TGCommandTarget* TGCommandTarget::TextEditor()
{
    return gTextEditor;
}

void TGCommandTarget::SetTextEditor(TGCommandTarget* editor)
{
    gTextEditor = editor;
}
