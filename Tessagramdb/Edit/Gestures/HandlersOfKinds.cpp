/*
 * Assigns to each kind of object the functions that supply its drag, stretch and reshape handlers.
 * The table holds functions rather than handlers, so a handler is created when its function is
 * first called. After that, the same instance is returned for all kinds that name the function. A
 * gesture can be absent in two ways: the table entry is null, or the function in it returns null,
 * so a caller has to test both.
 */
#include "Tessagramdb/Edit/Gestures/HandlersOfKinds.h"

#include "Tessagramdb/Edit/Gestures/DragHandlers.h"
#include "Tessagramdb/Edit/Gestures/ReshapeHandlers.h"
#include "Tessagramdb/Edit/Gestures/StretchCropHandlers.h"
#include "Tessagramdb/Edit/Gestures/TGStretchGroupHandler.h"

using T = TGObjectType;

namespace {

// The static belongs to the template instance, so there is one object per handler type. It is
// never deleted, and its members keep their values from one gesture to the next.
template <typename Handler>
TGStretchHandlerBase* Shared()
{
    static Handler* const handler = new Handler;
    return handler;
}

using Factory = TGMethodTable::HandlerFactory;

// Writes all three entries, so an omitted argument clears the entry instead of leaving an earlier
// value. Guide lines, for example, get a drag function and two null pointers.
template <Factory drag, Factory stretch = nullptr, Factory reshape = nullptr>
void Handled(TGMethodTable& table)
{
    table.DragHandler = drag;
    table.StretchHandler = stretch;
    table.ReshapeHandler = reshape;
}

// The order in a row is drag, stretch, reshape. All three have the same function type, so the
// compiler does not notice if two are exchanged. Types listed together in a row share their
// handlers.
const TGMethods kKinds[] = {
    {{T::line}, Handled<GenericDragHandler, StretchLineHandler, ReshapeLineHandler>},
    {{T::dimLine}, Handled<DragDimLineHandler, StretchLineHandler>},
    {{T::rect, T::user, T::point, T::vector, T::publisher},
     Handled<GenericDragHandler, GenericStretchHandler>},
    {{T::rtRect, T::rOval}, Handled<GenericDragHandler, StretchRtObjHandler>},
    {{T::rrect}, Handled<GenericDragHandler, StretchRRectHandler>},
    {{T::rtArc}, Handled<GenericDragHandler, StretchRtObjHandler, ReshapeArcHandler>},
    {{T::arc}, Handled<GenericDragHandler, GenericStretchHandler, ReshapeArcHandler>},
    {{T::dimArc}, Handled<DragDimArcHandler, GenericStretchHandler, ReshapeArcHandler>},
    {{T::oval}, Handled<GenericDragHandler, GenericStretchHandler, ReshapeOvalHandler>},
    {{T::poly}, Handled<GenericDragHandler, GenericStretchHandler, ReshapePolyHandler>},
    {{T::smooth}, Handled<GenericDragHandler, GenericStretchHandler, ReshapeSmoothHandler>},
    {{T::bez}, Handled<GenericDragHandler, GenericStretchHandler, ReshapeBezierHandler>},
    {{T::kPath}, Handled<GenericDragHandler, GenericStretchHandler, ReshapePathHandler>},
    {{T::bits, T::pict, T::subscriber, T::pdf}, Handled<GenericDragHandler, StretchCropObjectHandler>},
    {{T::kAdvText}, Handled<GenericDragHandler, StretchAdvancedTextHandler>},
    {{T::grp}, Handled<DragGroupHandler, StretchGroupHandler>},
    {{T::xtnlGrp}, Handled<DragXTNLGroupHandler, StretchXTNLGroupHandler, ReshapeXTNLHandler>},
    {{T::kRef}, Handled<GenericDragHandler>},
    {{T::guideLine}, Handled<DragGuidelineHandler>},
};

} // namespace

// clang-format off
TGStretchHandlerBase* GenericDragHandler()         { return Shared<TGDragHandler>(); }
TGStretchHandlerBase* DragDimLineHandler()         { return Shared<TGDragDimLineHandler>(); }
// This class adds nothing to the one for lines, but as a separate type it has its own instance and
// its own state.
TGStretchHandlerBase* DragDimArcHandler()          { return Shared<TGDragDimArcHandler>(); }
// Serves all groups of type grp; the handler itself finds out at the start of a drag whether it is
// on the text of a leader.
TGStretchHandlerBase* DragGroupHandler()           { return Shared<TGDragGroupHandler>(); }
TGStretchHandlerBase* DragXTNLGroupHandler()       { return Shared<TGDragXTNLGroupHandler>(); }
TGStretchHandlerBase* DragGuidelineHandler()       { return Shared<TGDragGuidelineHandler>(); }

TGStretchHandlerBase* GenericStretchHandler()      { return Shared<TGStretchHandler>(); }
TGStretchHandlerBase* StretchLineHandler()         { return Shared<TGStretchLineHandler>(); }
// One instance serves rotated rectangles, ovals and arcs.
TGStretchHandlerBase* StretchRtObjHandler()        { return Shared<TGStretchRotatedObjectHandler>(); }
TGStretchHandlerBase* StretchRRectHandler()        { return Shared<TGStretchRoundRectHandler>(); }
TGStretchHandlerBase* StretchCropObjectHandler()   { return Shared<TGStretchCroppedObjectHandler>(); }
TGStretchHandlerBase* StretchGroupHandler()        { return Shared<TGStretchGroupHandler>(); }
TGStretchHandlerBase* StretchAdvancedTextHandler() { return Shared<TGStretchTextHandler>(); }
// Named in the table nevertheless, so the entry for xtnlGrp is not null but its result is. As its
// reshape function returns null too, such a group can only be dragged here.
TGStretchHandlerBase* StretchXTNLGroupHandler()    { return nullptr; }

// Shared by plain arcs, rotated arcs and dimension arcs, although their stretch handlers differ.
TGStretchHandlerBase* ReshapeArcHandler()          { return Shared<TGReshapeArcHandler>(); }
TGStretchHandlerBase* ReshapeOvalHandler()         { return Shared<TGReshapeCircleHandler>(); }
// From here on, the functions fill their table entries but supply no handler.
TGStretchHandlerBase* ReshapeLineHandler()         { return nullptr; }
TGStretchHandlerBase* ReshapePolyHandler()         { return nullptr; }
TGStretchHandlerBase* ReshapeSmoothHandler()       { return nullptr; }
TGStretchHandlerBase* ReshapeBezierHandler()       { return nullptr; }
TGStretchHandlerBase* ReshapeXTNLHandler()         { return nullptr; }
TGStretchHandlerBase* ReshapePathHandler()         { return nullptr; }
// clang-format on
