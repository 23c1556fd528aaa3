// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGRect.h"

class TGStrokeworks;

/// Draws a picture of the application's resources upright over what is there, filling the rectangle.
void DrawResourceImage(const QString& name, TGStrokeworks* env, const TGRect& rect);
