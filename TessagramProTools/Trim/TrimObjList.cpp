/*
 * Shows collected changes while the user points, and places them with the fitting sound. Showing
 * leaves the drawing unchanged.
 */
#include "TessagramProTools/Trim/TrimObjList.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Tools/Strokes/TrimInfoRec.h"

void TrimObjList::DrawNewObjects(TGPtr<TGDB> db, TGStrokeworks* env) const
{
    // Of very many objects, only as many are drawn as possible before the pointer moves again.
    constexpr size_t kMostShown = 1000;
    const aDrawFlavor flavor = trims.size() <= kMostMarked ? kWeakFillFrameDraw : kFrameDraw;
    // Up to 1000 entries, the step is 1 and all are drawn. With 2500 it is 1 + 2500 / 1001 = 3, so
    // 834 are drawn.
    for (size_t index = 0; index < trims.size(); index += 1 + trims.size() / (kMostShown + 1))
        for (const TGObject& piece : trims[index].pieces)
            DrawObj(db, env, piece, flavor);
    if (!trims.empty() && inxPoly.size() <= kMostMarked)
        ExplodePts(env, inxPoly);
}

void TrimObjList::HandleSounds() const
{
    // If as many ends were extended as trimmed, the sound for extending is played.
    if (nbrSnips > nbrExtends)
        PlaySnipSnd();
    else if (nbrExtends > 0)
        PlayExtendSnd();
}

bool TrimObjList::Place(TGPtr<TGDB> db) const
{
    if (!ReplaceObjects(db, trims))
        return false;
    HandleSounds();
    return true;
}
