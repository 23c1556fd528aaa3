#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Layers/TGLayerAlias.h"

#include <QString>

#include <utility>
#include <vector>

class TGDB;
class TGLayer;

/// A named configuration of a drawing's layers: which are shown, how, and in what order.
class TGSheet
{
public:
    /// Not saved: a sheet gets a new identifier each time it is read.
    const TGUUID& SheetID() const { return mID; }
    const QString& SheetName() const { return mName; }
    void SetSheetName(const QString& name) { mName = name; }
    /// The layer that becomes current when the sheet is chosen.
    const TGUUID& CurrentLayer() const { return mCurrentLayer; }
    void SetCurrentLayer(const TGUUID& layer) { mCurrentLayer = layer; }
    /// From the top layer down: the reverse of the drawing's order.
    std::vector<TGLayerAlias>& AliasList() { return mAliases; }
    const std::vector<TGLayerAlias>& AliasList() const { return mAliases; }
    void SetAliasList(std::vector<TGLayerAlias> aliases) { mAliases = std::move(aliases); }

    void Put(TGStreamBase& stream) const;
    /// Old drawings identify layers by number. `layerIDMap` translates these; it is filled when the layers
    /// are read.
    void Get(TGStreamBase& stream, const QVariantMap& layerIDMap);
    operator QVariantMap() const;

private:
    TGUUID mID;
    QString mName;
    TGUUID mCurrentLayer = TGUUID::Zero();
    std::vector<TGLayerAlias> mAliases;
};

/// Write and read the sheets section of a drawing file.
void PutSheets(TGPtr<TGDB> db, TGStreamBase& stream);
void GetSheets(TGPtr<TGDB> db, TGStreamBase& stream);

/// Creates a sheet from the current state of the layers.
TGSheet CreateSheet(TGPtr<TGDB> db, const QString& name);
/// Applies the looks and the order of the sheet to the layers. Layers that the sheet does not contain are
/// hidden and moved to the top.
void ChooseSheet(TGPtr<TGDB> db, TGSheet sheet);

/// While this object exists, the drawing has other layers with the same objects, in the looks and the order
/// of the sheet. Only for drawing them: posts no notifications, and does not change the drawing.
class StSheetLook
{
public:
    StSheetLook(TGPtr<TGDB> db, const TGSheet& sheet);
    ~StSheetLook();
    StSheetLook(const StSheetLook&) = delete;

private:
    TGPtr<TGDB> mDB;
    std::vector<std::shared_ptr<TGLayer>> mLayers;
};

/// Returns the end of the drawing's sheets if there is none.
std::vector<TGSheet>::iterator FindSheet(TGPtr<TGDB> db, const QString& name);
/// Returns -1 if there is none.
long FindSheetNameIndex(const QString& name, TGPtr<TGDB> db);
/// Whether a new sheet can have this name. If another sheet has it, asks for confirmation and removes that
/// sheet.
bool UniqueSheetName(const QString& name, TGPtr<TGDB> db);
/// Returns the names of the layers that were created after the sheet was saved, so that it hides them, and
/// that no other sheet shows.
QStringList LayersForgottenBy(const TGSheet& sheet, TGPtr<TGDB> db);
/// Inserts the sheet in the order of names.
void AddSortSheet(TGPtr<TGDB> db, const TGSheet& sheet);
void TransferAttributes(const TGSheet& source, TGSheet& target);
void LayersOffToBottom(TGSheet& sheet);
void LayersOffToBottom(TGPtr<TGDB> db);
unsigned long VisLayersInSheet(const std::vector<TGLayerAlias>& aliases);
/// Whether a sheet shows the visible layers exactly as they are. Returns its identifier in `sheet`.
bool SheetExistsForLayerConfig(TGPtr<TGDB> db, TGUUID& sheet);
/// Old files store colors and output settings only in the layers.
void SyncSheetLayerColorsForOldFiles(TGPtr<TGDB> db);

/// The index of the last chosen sheet.
extern long long gSelectedItem;
