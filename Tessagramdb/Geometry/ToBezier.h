#pragma once

class TGObject;

// An object becomes a Bezier that looks the same. It gets points of its own: those that it shared with other
// objects stay as they are.

/// Through ObjToPath. False, and the object as it was, when it has no outline.
bool ObjToBezier(TGObject& object);

// In true curves, turned or not.
void ArcToBezier(TGObject& arc);
void OvalToBezier(TGObject& oval);
void RRectToBezier(TGObject& roundRect);

/// With straight segments: the handles lie on their nodes.
bool PolygonToBezier(TGObject* polygon);

/// A curve through the polygon's points that has no corner but at the ends of an open one.
void Poly2Bez(TGObject& polygon);
