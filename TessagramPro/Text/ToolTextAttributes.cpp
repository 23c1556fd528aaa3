#include "TessagramPro/Text/ToolTextAttributes.h"

TGTextAttributes GetNSTextAttr(const QString& fontName, double size)
{
    return GetNSTextColorAttr(fontName, KFernBlack(), size);
}

TGTextAttributes GetNSTextColorAttr(const QString& fontName, FernColor color, double size)
{
    const Platform::Font font(fontName, size);
    const bool hasFace = !font.FaceName().isEmpty(); // that of the font itself or of a substitute
    return {hasFace ? font : Platform::Font::Message(size), color.GetNSColor()};
}
