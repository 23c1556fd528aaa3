#pragma once

class TGObject;

/// Each pass drops every other point of a polygon's gentle stretches, and keeps its corners and its ends.
/// What has been thinned is open, whatever it was before.
void SimplifySquigglePoly(short passes, TGObject& polygon);
