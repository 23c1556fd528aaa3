#pragma once

class TGAttributeRec;

/// False also for a hatch of lines, which has neither an origin nor an angle but those of its lines.
bool HasPatternHatch(const TGAttributeRec& attributes);
