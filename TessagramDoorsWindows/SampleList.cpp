/*
 * Sets the pen on a loop copy of each object and draws that copy at once, in list order.
 */
#include "TessagramDoorsWindows/SampleList.h"

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/TGObject.h"

void DrawSampleList(TGStrokeworks* env, const TGObjectList& list)
{
    for (TGObject copy : list) {
        copy.SetPenColor(kBlackColor());
        DrawItem(env, &copy);
    }
}
