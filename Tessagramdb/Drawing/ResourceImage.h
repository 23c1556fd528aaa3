// Nothing in the program calls this.

#pragma once

#include "QuorCommon/TGRect.h"

class TGStrokeworks;

/// Draws a picture from the application's resources, the right way up and scaled to the rectangle.
void DrawResourceImage(const QString& name, TGStrokeworks* env, const TGRect& rect);
