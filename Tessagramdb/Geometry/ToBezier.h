#pragma once

class TGObject;

// These functions convert an object to a Bezier that looks the same. The object gets its own points: other
// objects that shared its points do not change.

/// Uses ObjToPath. Returns false, and leaves the object unchanged, if it has no outline.
bool ObjToBezier(TGObject& object);

// Create exact curves. The object may be rotated.
void ArcToBezier(TGObject& arc);
void OvalToBezier(TGObject& oval);
void RRectToBezier(TGObject& roundRect);

/// The segments are straight: the handles lie on their nodes.
bool PolygonToBezier(TGObject* polygon);

/// Creates a curve through the polygon's points. It has no corners, except at the ends of an open polygon.
void Poly2Bez(TGObject& polygon);
