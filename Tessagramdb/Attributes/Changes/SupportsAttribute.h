#pragma once

class TGObject;

/// Whether objects of that kind take an attribute. Plug-ins know the attributes by four letters:
///
///     ALGN text alignment   AREA area and perimeter   ARRW arrows         CAPS end caps
///     DASH dash             FLCL fill colour          FLPT fill pattern   FONT font
///     HATC hatch            JOIN line join            LNWT line weight    PNCL pen colour
///     PNPT pen pattern      SIZE text size            SPAC text spacing   STYL text style
bool ObjectSupportsAttribute(const TGObject* object, long code);
