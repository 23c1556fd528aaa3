#pragma once

class TGStrokeworks;

/// Returns a drawing surface for measuring text when nothing is being drawn. It is shared, so callers that
/// change its state must restore it.
TGStrokeworks* GetMeasureEnv();
