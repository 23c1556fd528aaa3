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
    /// Not saved: a sheet has another one after every reading.
    const TGUUID& SheetID() const { return mID; }
    const QString& SheetName() const { return mName; }
    void SetSheetName(const QString& name) { mName = name; }
    /// The layer that becomes current with the sheet.
    const TGUUID& CurrentLayer() const { return mCurrentLayer; }
    void SetCurrentLayer(const TGUUID& layer) { mCurrentLayer = layer; }
    /// From the top layer down: the reverse of the drawing's order.
    std::vector<TGLayerAlias>& AliasList() { return mAliases; }
    const std::vector<TGLayerAlias>& AliasList() const { return mAliases; }
    void SetAliasList(std::vector<TGLayerAlias> aliases) { mAliases = std::move(aliases); }

    void Put(TGStreamBase& stream) const;
    /// Layers of old drawings are found by the map of numbers that reading them has filled.
    void Get(TGStreamBase& stream, const QVariantMap& layerIDMap);
    operator QVariantMap() const;

private:
    TGUUID mID;
    QString mName;
    TGUUID mCurrentLayer = TGUUID::Zero();
    std::vector<TGLayerAlias> mAliases;
};

/// The sheets section of a drawing file.
void PutSheets(TGPtr<TGDB> db, TGStreamBase& stream);
void GetSheets(TGPtr<TGDB> db, TGStreamBase& stream);

/// The layers as they are now.
TGSheet CreateSheet(TGPtr<TGDB> db, const QString& name);
/// Gives the layers the sheet's looks and order. Layers that it does not know are hidden, on top.
void ChooseSheet(TGPtr<TGDB> db, TGSheet sheet);

/// While it lives the drawing has other layers with the same objects, in the sheet's looks and order: only
/// for drawing them. Nobody is told, and the drawing stays unchanged.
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

/// The end of the drawing's sheets when there is none.
std::vector<TGSheet>::iterator FindSheet(TGPtr<TGDB> db, const QString& name);
/// -1 when there is none.
long FindSheetNameIndex(const QString& name, TGPtr<TGDB> db);
/// Whether a new sheet may take the name. Asks when it is taken, and then removes the sheet that has it.
bool UniqueSheetName(const QString& name, TGPtr<TGDB> db);
/// The names of those that have been made since the sheet was saved, so that it hides them, and that no other
/// sheet shows either. What another one shows is there for that one.
QStringList LayersForgottenBy(const TGSheet& sheet, TGPtr<TGDB> db);
/// In the order of names.
void AddSortSheet(TGPtr<TGDB> db, const TGSheet& sheet);
void TransferAttributes(const TGSheet& source, TGSheet& target);
void LayersOffToBottom(TGSheet& sheet);
void LayersOffToBottom(TGPtr<TGDB> db);
unsigned long VisLayersInSheet(const std::vector<TGLayerAlias>& aliases);
/// Whether some sheet shows the visible layers just as they are.
bool SheetExistsForLayerConfig(TGPtr<TGDB> db, TGUUID& sheet);
/// Old files keep colours and output settings with the layers alone.
void SyncSheetLayerColorsForOldFiles(TGPtr<TGDB> db);

/// The place of the sheet chosen last.
extern long long gSelectedItem;
