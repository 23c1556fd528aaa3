#pragma once

/// From now on plug-ins can make tools (Tessagramdb/External/PlainTools.h).
void OfferToolsToPlugIns();
