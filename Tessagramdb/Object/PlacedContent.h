#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

class QByteArray;
class TGObject;

namespace Platform {
class PdfPage;
}

/// The page of a PDF that is shown; null when the bytes hold none. It is kept for a while, with what has been
/// rendered of it.
const Platform::PdfPage* FirstPage(const QByteArray& pdf);

/// Makes the object a placed PDF of the bytes, at the origin and in the size of its first page. PostScript is
/// converted. False when the bytes are neither, and the object is as it was.
bool CreatePDF(const QByteArray& bytes, TGObject& object);

/// Adds what a placed PDF shows to the list, as selected objects: polygons and curves, texts, pictures. Clips
/// and patterns are lost.
void FlattenPDF(const TGObject* page, TGObjectList list);
