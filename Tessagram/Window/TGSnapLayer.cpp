#include "Tessagram/Window/TGSnapLayer.h"

#include "Tessagramdb/Drawing/DrawItem.h"

void TGSnapLayer::draw(TGStrokeworks* env) const
{
    DrawList(env, mObjects, nullptr);
}
