#pragma once

class TGStrokeworks;

/// The drawing surface on which text is measured where nothing is drawn. Everybody shares it: whoever changes
/// its state puts it back.
TGStrokeworks* GetMeasureEnv();
