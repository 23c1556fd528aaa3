#pragma once

class TGObject;

/// Whether objects of this kind support an attribute. Plug-ins refer to attributes by four-letter codes:
///
///     ALGN text alignment   AREA area and perimeter   ARRW arrows         CAPS end caps
///     DASH dash             FLCL fill color          FLPT fill pattern   FONT font
///     HATC hatch            JOIN line join            LNWT line weight    PNCL pen color
///     PNPT pen pattern      SIZE text size            SPAC text spacing   STYL text style
bool ObjectSupportsAttribute(const TGObject* object, long code);
