#pragma once

#include "Tessagramdb/DB/TGObjectList.h"

class TGStrokeworks;

/// What a canvas shows over everything else while the user chooses a place: the lines that are being dragged
/// out of a ruler.
class TGSnapLayer
{
public:
    /// Scratch objects; whoever changes them asks the canvas to redraw.
    TGObjectList& objects() { return mObjects; }
    void reset() { mObjects.clear(); }
    bool isEmpty() const { return mObjects.empty(); }

    void draw(TGStrokeworks* env) const;

private:
    TGObjectList mObjects;
};
