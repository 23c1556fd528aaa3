/*
 * Paints a filled polygon with the bounds and angle of the text, then the text itself.
 */
#include "Tessagramdb/Object/CStickyNote.h"

#include "QuorCommon/TGPolygonRef.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"

#include <typeinfo>

std::unique_ptr<TGText> CStickyNote::Clone() const
{
    return std::make_unique<CStickyNote>(*this);
}

void CStickyNote::Draw(TGStrokeworks* env) const
{
    {
        // Restores the state at the end of the block, before the text is drawn.
        const StGraphicsState state(env);
        env->SetFillColor(kPaper);
        env->FillPoly(TGPolygonRef(Bounds(), Angle()));
    }
    TGText::Draw(env);
}

bool IsStickyNote(const TGText* text)
{
    // Compares the exact type; a derived class would not match.
    return text && typeid(*text) == typeid(CStickyNote);
}
