#pragma once

class TGObject;
class TGPath;

/// What runs at the distance from an oval or arc, outside its ellipse or, below 0, inside. Empty where no
/// room is left. An arc counts as part of its whole ellipse: what lies nearer to another part of that is left
/// out.
TGPath ParallelOfEllipse(const TGObject& round, double outward);
