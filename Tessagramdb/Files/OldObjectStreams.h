#pragma once

class TGObject;
class TGStreamBase;

/// Reads a bitmap as drawings held it below stream version 54: rows of pixels in place of a picture file.
void GetOldBitmap(TGObject* object, TGStreamBase& stream);
