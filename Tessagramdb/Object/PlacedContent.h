#pragma once

class QByteArray;
class TGObject;

/// Makes the object a placed PDF of the bytes, at the origin and in the size of its first page. PostScript is
/// converted. False when the bytes are neither, and the object is as it was.
bool CreatePDF(const QByteArray& bytes, TGObject& object);
