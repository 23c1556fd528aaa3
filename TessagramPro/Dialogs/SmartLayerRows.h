#pragma once

class FWDialog;
struct aSmartLayer;

/// Which layer a tool puts its objects on.
void AddSmartLayerRows(FWDialog& dialog, aSmartLayer& layer);
