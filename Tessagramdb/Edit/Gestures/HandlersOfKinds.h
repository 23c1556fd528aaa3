#pragma once

class TGStretchHandlerBase;

// The single instance of each handler, for the method tables. Null if the kind has no such gesture.

TGStretchHandlerBase* GenericDragHandler();
TGStretchHandlerBase* DragDimLineHandler();
TGStretchHandlerBase* DragDimArcHandler();
TGStretchHandlerBase* DragGroupHandler();
TGStretchHandlerBase* DragXTNLGroupHandler();
TGStretchHandlerBase* DragGuidelineHandler();

TGStretchHandlerBase* GenericStretchHandler();
TGStretchHandlerBase* StretchLineHandler();
TGStretchHandlerBase* StretchRtObjHandler();
TGStretchHandlerBase* StretchRRectHandler();
TGStretchHandlerBase* StretchCropObjectHandler();
TGStretchHandlerBase* StretchGroupHandler();
TGStretchHandlerBase* StretchAdvancedTextHandler();
TGStretchHandlerBase* StretchXTNLGroupHandler();

TGStretchHandlerBase* ReshapeArcHandler();
TGStretchHandlerBase* ReshapeOvalHandler();
// Lines are reshaped by their stretch handler; polygons and curves by the tools that draw them.
TGStretchHandlerBase* ReshapeLineHandler();
TGStretchHandlerBase* ReshapePolyHandler();
TGStretchHandlerBase* ReshapeSmoothHandler();
TGStretchHandlerBase* ReshapeBezierHandler();
TGStretchHandlerBase* ReshapeXTNLHandler();
TGStretchHandlerBase* ReshapePathHandler();
