#pragma once

class TGObject;
class TGStreamBase;

/// Reads a bitmap from a stream version below 54: rows of pixels instead of a picture file.
void GetOldBitmap(TGObject* object, TGStreamBase& stream);
