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

// From layers down to single objects. Each object is drawn by its kind's procedure, with its shadow, its
// gradient and its translucency put around that; what is hidden, deleted or too small to be seen is left out.
// Only what touches the dirty rectangle is drawn; null stands for everything.

/// Neither deleted nor hidden, by itself or with all dimensions.
bool IsShown(const TGObject& object);

void DrawItem(TGStrokeworks* env, const TGObject* object, const TGRect* dirty = nullptr);
/// The outline alone.
void FrameItem(TGStrokeworks* env, const TGObject* object, const TGRect* dirty = nullptr);

void DrawList(TGStrokeworks* env, const TGObjectList& list, const TGRect* dirty);
void DrawList(TGStrokeworks* env, const TGObjectList& list, TGObjectTest filter, const TGRect* dirty);
/// As the layer shows its objects: in its color, and all of them together with its opacity.
void DrawListWithLayerSettings(TGStrokeworks* env, const TGObjectList& list,
                               const std::shared_ptr<TGLayer>& layer, TGObjectTest filter,
                               const TGRect* dirty);
/// The layer's own objects, and over them what references to other drawings show with it.
void DrawLayer(TGPtr<TGDB> db, TGStrokeworks* env, const std::shared_ptr<TGLayer>& layer, TGObjectTest filter,
               const TGRect* dirty);

/// Whether pens draw gray. Transparency is accepted and forgotten.
void SetLayerDrawingAttr(bool gray, bool transparent);
void GetLayerDrawingAttr(bool& gray, bool& transparent);
/// Reads the preference that prints translucent layers in gray.
void SyncEnableLayerGrayPatForTrans();
/// The smallest object that is drawn, in units of the screen. Gives the previous size.
double SetMinDrawSize(double size);

/// What DrawItem has done since the program began.
extern std::atomic<std::uint64_t> gLastPreviewDrawItemIterations;
extern std::atomic<std::uint64_t> gLastPreviewOutsideDirtyRect;
extern std::atomic<std::uint64_t> gLastPreviewTooSmallUpdateCount;
extern std::atomic<std::uint64_t> gLastPreviewUpdateCount;
