#pragma once

#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <atomic>
#include <cstdint>
#include <memory>

class TGDB;
class TGLayer;
class TGObject;
class TGStrokeworks;

// Draws layers, lists and single objects. Each object is drawn by the procedure of its kind, with its shadow,
// gradient and opacity applied. Objects that are hidden, deleted or too small to be visible are skipped. Only
// objects that intersect the dirty rectangle are drawn; null means everything.

/// Whether the object is neither deleted nor hidden, either itself or because dimensions are hidden.
bool IsShown(const TGObject& object);

void DrawItem(TGStrokeworks* env, const TGObject* object, const TGRect* dirty = nullptr);
/// Only draws the outline.
void FrameItem(TGStrokeworks* env, const TGObject* object, const TGRect* dirty = nullptr);

void DrawList(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty);
void DrawList(TGStrokeworks* env, const TGObjectList& list, TGObjectTest filter, const TGRect* dirty);
/// Draws the objects with the settings of the layer: in its color, and with its opacity applied to all of
/// them together.
void DrawListWithLayerSettings(TGStrokeworks* env, const TGObjectList& list,
                               const std::shared_ptr<TGLayer>& layer, TGObjectTest filter,
                               const TGRect* dirty);
/// Draws the layer's own objects, and then the contents of references to other drawings that it shows.
void DrawLayer(TGPtr<TGDB> db, TGStrokeworks* env, const std::shared_ptr<TGLayer>& layer, TGObjectTest filter,
               const TGRect* dirty);

/// Sets whether pens draw in gray. `transparent` is ignored.
void SetLayerDrawingAttr(bool gray, bool transparent);
void GetLayerDrawingAttr(bool& gray, bool& transparent);
/// Reads the preference for printing translucent layers in gray.
void SyncEnableLayerGrayPatForTrans();
/// Sets the size of the smallest object that is drawn, in pixels on screen. Returns the previous size.
double SetMinDrawSize(double size);

/// Statistics of DrawItem() since the program was started.
extern std::atomic<std::uint64_t> gLastPreviewDrawItemIterations;
extern std::atomic<std::uint64_t> gLastPreviewOutsideDirtyRect;
extern std::atomic<std::uint64_t> gLastPreviewTooSmallUpdateCount;
extern std::atomic<std::uint64_t> gLastPreviewUpdateCount;
