/*
 * Passes requests for the library's bundle, paths and texts on to the framework's functions, and
 * loads pictures and cursors on top of them. Pictures are found through the resource path, cursors
 * through the bundle. A failed load is logged by the last two functions and still reaches the
 * caller, as a null image or an empty optional.
 */
#include "TessagramPro/Runtime/LibraryResources.h"

#include "BMUtilities/Cursors.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGProcedural.h"

const Platform::Bundle& TessagramProBundle()
{
    return TXProFrameworkBundle();
}

QString TessagramProPath()
{
    return TessagramProResourcePath();
}

QString TessagramProResourcePath()
{
    return TXProframeworkResourcePath();
}

QString GetTessagramProResourceString(const QString& name)
{
    return GetTGProFrameworkResourceString(name);
}

QString GetTessagramProLocalizedNSString(const QString& key)
{
    return GetTXProFrameworkLocalizedNSString(key);
}

QString GetTessagramProLocalizedCStr255(const QString& key)
{
    return GetTXProFrameworkLocalizedCStr255(key);
}

QImage AllocImageFW(const QString& name)
{
    // QImage reports a missing or unreadable file by being null.
    return QImage(GetTessagramProResourceString(name));
}

QImage CreateImageRefFW(const QString& name)
{
    const QImage image = AllocImageFW(name);
    if (image.isNull())
        TGLog("CreateImageRefFW did not load image: %s", qUtf8Printable(GetTessagramProResourceString(name)));
    return image;
}

std::optional<QCursor> NewFWCursor(const QString& name, short x, short y)
{
    // The extension is added here, so the name must come without it, unlike the names of pictures.
    const std::optional<QCursor> cursor =
        CursorFromPicture(TessagramProBundle().File(name + u".svg"_qs), x, y);
    if (!cursor)
        TGLog("NewFWCursor did not load image: %s", qUtf8Printable(name));
    return cursor;
}
