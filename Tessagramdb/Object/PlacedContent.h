#pragma once

#include "Tessagramdb/Lists/TGObjectList.h"

class QByteArray;
class QImage;
class TGImageDataRef;
class TGObject;

namespace Platform {
class PdfPage;
}

/// Returns the first page of a PDF, the only one that is shown; null if the bytes have none. A cache owns the
/// page and its rendered images, so don't store the pointer.
const Platform::PdfPage* FirstPage(const QByteArray& pdf);

/// Makes the object a placed PDF, at the origin and in the size of its first page. Also accepts PostScript,
/// and converts it. Otherwise returns false and leaves the object unchanged.
bool CreatePDF(const QByteArray& bytes, TGObject& object);

/// Replaces the pixels of a bitmap. Unlike SetImage(), stores a photo as JPEG again, since other formats
/// would be many times as large.
void ChangePixels(TGImageDataRef bitmap, const QImage& pixels);

/// Converts a placed PDF to polygons, curves, texts and pictures, and appends them to the list as selected
/// objects. Clips and patterns are lost.
void FlattenPDF(const TGObject* page, TGObjectList list);
