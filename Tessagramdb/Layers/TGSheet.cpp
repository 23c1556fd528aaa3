/*
 * Stores the layer configurations of a drawing, applies them to its layers, and finds the one that
 * fits the present state. A sheet lists layers from the top down but the drawing holds them from
 * the bottom up, so code that goes from one to the other reverses the order. Choosing a sheet and
 * showing one for a while share the same arranging step: the first changes the drawing's own
 * layers, the second works on copies and puts the originals back at the end. Layers are matched by
 * identifier, since their indexes change with each new order.
 */
#include "Tessagramdb/Layers/TGSheet.h"

#include "BMUtilities/Alerts.h"
#include "BMUtilities/SystemExtensions.h"
#include "BMUtilities/TGStreamBase.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Files/SectionStreams.h"
#include "Tessagramdb/LocalizedText.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <ranges>

using Layer = std::shared_ptr<TGLayer>;

namespace {

// One less than the version from which an alias stores a UUID: at version 70 the sheet writes its
// current layer as a UUID, but its aliases still write 64-bit numbers.
constexpr qint64 kFirstVersionWithLayerUUID = 70;
constexpr qint64 kFirstVersionWithColors = 36;
constexpr qint64 kSmallestSheet = 9;
constexpr qint64 kSmallestAlias = 15;
constexpr quint32 kSheetsMarker = FourCharCode("DSht");

void Apply(const TGLayerAlias& alias, TGLayer& layer)
{
    layer.SetVisible(alias.Visible());
    layer.SetGray(alias.Gray());
    layer.SetTransparent(alias.Trans());
    const bool hasColor = alias.HasColor() && !alias.Color().IsNull();
    layer.SetLayerColor(hasColor, hasColor ? TGSharedResource<TGColor>(TGColor(alias.Color())) : nullptr);
    layer.SetAlpha(alias.Alpha());
    layer.SetPrintable(alias.Printable());
    layer.SetSnapable(alias.Snappable());
    layer.SetLocked(alias.Locked());
}

/// Applies the looks of the sheet to the layers, and returns them in the order of the sheet.
std::vector<Layer> Arranged(std::vector<Layer> others, const TGSheet& sheet)
{
    // Goes through the aliases from the bottom up. With aliases A, B, C from the top and layers A,
    // B, C, D, the result is C, B, A, D, where D is hidden and on top.
    std::vector<Layer> layers;
    for (const TGLayerAlias& alias : sheet.AliasList() | std::views::reverse) {
        const auto layer = std::ranges::find(others, alias.LayerID(), &TGLayer::LayerID);
        if (layer == others.end())
            continue;
        Apply(alias, **layer);
        layers.push_back(*layer);
        // Taking the layer out keeps a second alias of it from adding it twice, and leaves in
        // `others` just the layers that the sheet does not contain.
        others.erase(layer);
    }
    for (const Layer& layer : others) {
        layer->SetVisible(false);
        layer->SetGray(false);
        layer->SetTransparent(false);
        layers.push_back(layer);
    }
    return layers;
}

} // namespace

long long gSelectedItem = -1;

void TGSheet::Put(TGStreamBase& stream) const
{
    if (stream.streamVersion >= kFirstVersionWithLayerUUID) {
        stream.PutQString(mName);
        mCurrentLayer.Put(stream);
    } else {
        stream.PutPStr(mName);
        stream.PutSInt32(qint32(mCurrentLayer.LegacyID()));
    }
    // The number is stored less one: -1 for no aliases, 2 for three.
    stream.PutSInt32(qint32(mAliases.size()) - 1);
    for (const TGLayerAlias& alias : mAliases)
        alias.Put(stream);
}

void TGSheet::Get(TGStreamBase& stream, const QVariantMap& layerIDMap)
{
    if (stream.streamVersion >= kFirstVersionWithLayerUUID) {
        mName = stream.GetQString();
        mCurrentLayer.Get(stream);
    } else {
        mName = stream.GetPStr();
        mCurrentLayer = LayerWithLegacyID(stream.GetSInt32(), layerIDMap);
    }
    mAliases.clear();
    // Widened before one is added, so that the largest 32-bit number in a file cannot overflow.
    const qint64 count = qint64(stream.GetSInt32()) + 1;
    if (!stream.CheckCount(count, kSmallestAlias))
        return;
    for (qint64 i = 0; i < count; ++i)
        mAliases.emplace_back().Get(stream, layerIDMap);
}

TGSheet::operator QVariantMap() const
{
    QVariantList aliases;
    for (const TGLayerAlias& alias : mAliases)
        aliases.append(QVariantMap(alias));
    return {{"sheetName", mName}, {"currentLayerID", mCurrentLayer.UUIDString()}, {"layerAliases", aliases}};
}

void PutSheets(TGPtr<TGDB> db, TGStreamBase& stream)
{
    PutSection(stream, kSheetsMarker, [&] {
        stream.PutSInt32(qint32(db->Sheets().size()) - 1);
        for (const TGSheet& sheet : db->Sheets())
            sheet.Put(stream);
    });
}

void GetSheets(TGPtr<TGDB> db, TGStreamBase& stream)
{
    std::vector<TGSheet>& sheets = db->Sheets();
    sheets.clear();
    GetSection(stream, [&](quint32) {
        const qint64 count = qint64(stream.GetSInt32()) + 1;
        if (!stream.CheckCount(count, kSmallestSheet))
            return;
        for (qint64 i = 0; i < count; ++i) {
            TGSheet sheet;
            sheet.Get(stream, db->LayerIDMap());
            CheckReading(stream);
            sheets.push_back(sheet);
        }
    });
    // Has to come before the search below, which compares color, alpha and output settings, too,
    // and would otherwise compare values that these files do not store in the sheets.
    if (stream.streamVersion < kFirstVersionWithColors)
        SyncSheetLayerColorsForOldFiles(db);
    // The file does not say which sheet is shown.
    if (TGUUID shown; SheetExistsForLayerConfig(db, shown))
        db->SetCurrentSheet(shown);
}

TGSheet CreateSheet(TGPtr<TGDB> db, const QString& name)
{
    TGSheet sheet;
    sheet.SetSheetName(name);
    if (const Layer current = db->CurrentLayer())
        sheet.SetCurrentLayer(current->LayerID());
    // Reversed to get the top layer first. The sheet is only returned here; `AddSortSheet` puts it
    // into the drawing.
    for (const Layer& layer : *db->Layers() | std::views::reverse)
        sheet.AliasList().emplace_back(*layer);
    return sheet;
}

StSheetLook::StSheetLook(TGPtr<TGDB> db, const TGSheet& sheet) : mDB(db), mLayers(*db->Layers())
{
    const QScopedValueRollback unchanged(db->Impl()->changedSinceSave);
    std::vector<Layer> twins;
    // The looks are set on copies, so the original layers, which `mLayers` keeps alive, need no
    // restoring except for their place in the drawing.
    for (const Layer& layer : mLayers)
        twins.push_back(std::make_shared<TGLayer>(*layer));
    *db->Layers() = Arranged(std::move(twins), sheet);
}

StSheetLook::~StSheetLook()
{
    if (mDB)
        *mDB->Layers() = std::move(mLayers);
}

void ChooseSheet(TGPtr<TGDB> db, TGSheet sheet)
{
    const QScopedValueRollback unchanged(db->Impl()->changedSinceSave); // showing a sheet is not a change
    // The search is by name, so this becomes -1 for a sheet that was not added to the drawing.
    gSelectedItem = FindSheetNameIndex(sheet.SheetName(), db);

    // Kept as a layer and not as an index, since the new order makes the old index point to
    // another layer.
    const Layer before = db->CurrentLayer();
    std::vector<Layer>& layers = *db->Layers();
    layers = Arranged(layers, sheet);
    for (const Layer& layer : layers) {
        if (layer->Locked())
            SetLayerLocked(db, layer, true);
    }

    // A locked layer can become current, too, if the sheet says so.
    const unsigned long current = db->FindLayerIndex(sheet.CurrentLayer());
    // The sheet's current layer comes first, then the first requested layer, then the first
    // visible one. An index that is not below the number of layers means that the layer was not
    // found.
    TGLayerIterator requested(db, false, RequestedLayers), visible(db, false, VisibleLayers);
    if (current < layers.size())
        db->SetCurrentLayerIndex__(current);
    else if (requested.Next())
        db->SetCurrentLayerIndex__(db->FindLayerIndex(requested.Layer()->LayerID()));
    else if (visible.Next())
        db->SetCurrentLayerIndex__(db->FindLayerIndex(visible.Layer()->LayerID()));
    if (const Layer drawnOn = db->CurrentLayer())
        drawnOn->SetVisible(true); // even if everything that the sheet shows was deleted
    // The index can be the same although the layer is a different one.
    db->SynchronizeUnitsToLayer(db->FindLayerIndex(before ? before->LayerID() : TGUUID::Zero()),
                                db->CurrentLayerIndex());
    db->InvalWindow();
    db->InvalSelectionInfo();
    db->UpdateSelectionPresentation();
}

std::vector<TGSheet>::iterator FindSheet(TGPtr<TGDB> db, const QString& name)
{
    // Case matters here, unlike in `UniqueSheetName`, where “Plan” also finds “PLAN”.
    return std::ranges::find(db->Sheets(), name, &TGSheet::SheetName);
}

long FindSheetNameIndex(const QString& name, TGPtr<TGDB> db)
{
    const auto sheet = FindSheet(db, name);
    return sheet == db->Sheets().end() ? -1 : sheet - db->Sheets().begin();
}

bool UniqueSheetName(const QString& name, TGPtr<TGDB> db)
{
    // Holding the Command key replaces the old sheet without a question.
    const bool asks = !BMU::KeyIsDown(BMU::kCommandKey);
    std::vector<TGSheet>& sheets = db->Sheets();
    const auto taken = std::ranges::find(sheets, name.toUpper(),
                                         [](const TGSheet& sheet) { return sheet.SheetName().toUpper(); });
    if (taken == sheets.end())
        return true;
    if (asks && !Confirm(LocalizedText(u"Create a new sheet."_qs)))
        return false;
    // The old sheet is gone once this returns true, so a caller that then gives up has already
    // lost it. Iterators into the list from before are no longer valid.
    sheets.erase(taken);
    db->NoteChange();
    return true;
}

QStringList LayersForgottenBy(const TGSheet& sheet, TGPtr<TGDB> db)
{
    QStringList names;
    for (const Layer& layer : *db->Layers()) {
        const auto isLayer = [&](const TGLayerAlias& alias) { return alias.LayerID() == layer->LayerID(); };
        const auto shows = [&](const TGSheet& other) {
            return std::ranges::any_of(other.AliasList(), [&](const TGLayerAlias& alias) {
                return isLayer(alias) && alias.Visible();
            });
        };
        // An alias that hides the layer is enough for `sheet` to know it, but for the other sheets
        // only a visible one counts. A layer that is missing here and hidden in all others is
        // therefore listed.
        if (std::ranges::none_of(sheet.AliasList(), isLayer) && std::ranges::none_of(db->Sheets(), shows))
            names += layer->Name();
    }
    return names;
}

void AddSortSheet(TGPtr<TGDB> db, const TGSheet& sheet)
{
    std::vector<TGSheet>& sheets = db->Sheets();
    // A binary search, so the list must already be sorted by name. A sheet with an equal name goes
    // after the existing one.
    sheets.insert(std::ranges::upper_bound(sheets, sheet.SheetName(), {}, &TGSheet::SheetName), sheet);
    db->NoteChange();
}

void TransferAttributes(const TGSheet& source, TGSheet& target)
{
    for (TGLayerAlias& alias : target.AliasList()) {
        // Only the looks move: the target keeps its order and its aliases' identifiers, and an
        // alias whose layer the source lacks stays as it is.
        const auto same = std::ranges::find(source.AliasList(), alias.LayerID(), &TGLayerAlias::LayerID);
        if (same != source.AliasList().end())
            alias = *same;
    }
}

void LayersOffToBottom(TGSheet& sheet)
{
    std::vector<TGLayerAlias> ordered; // a new list, since assigning an alias does not copy its identifier
    // Two passes keep the order within both groups: A on, B off, C on, D off becomes A, C, B, D.
    std::ranges::copy_if(sheet.AliasList(), std::back_inserter(ordered), &TGLayerAlias::Visible);
    std::ranges::remove_copy_if(sheet.AliasList(), std::back_inserter(ordered), &TGLayerAlias::Visible);
    sheet.SetAliasList(std::move(ordered));
}

void LayersOffToBottom(TGPtr<TGDB> db)
{
    const Layer current = db->CurrentLayer();
    // Hidden layers go to the front here, not to the end as in a sheet, because the drawing's list
    // starts at the bottom.
    std::ranges::stable_partition(*db->Layers(), [](const Layer& layer) { return !layer->Visible(); });
    if (current)
        db->SetCurrentLayerIndex(db->FindLayerIndex(current->LayerID()));
    db->NoteChange();
}

unsigned long VisLayersInSheet(const std::vector<TGLayerAlias>& aliases)
{
    return std::ranges::count_if(aliases, &TGLayerAlias::Visible);
}

bool SheetExistsForLayerConfig(TGPtr<TGDB> db, TGUUID& sheet)
{
    std::vector<TGLayerAlias> shown;
    for (const Layer& layer : *db->Layers() | std::views::reverse) {
        if (layer->Visible())
            shown.emplace_back(*layer);
    }
    for (const TGSheet& candidate : db->Sheets()) {
        // Hidden aliases are left out, so only the visible layers and their order decide. The view
        // cannot be const, since a filter view remembers its first element while it is iterated.
        auto visible = candidate.AliasList() | std::views::filter(&TGLayerAlias::Visible);
        // The candidate's alias has to be the one on which `Matches` is called: its own leftover
        // color is then ignored if it has none in use.
        if (std::ranges::equal(visible, shown, &TGLayerAlias::Matches)) {
            sheet = candidate.SheetID();
            return true;
        }
    }
    return false;
}

void SyncSheetLayerColorsForOldFiles(TGPtr<TGDB> db)
{
    for (TGSheet& sheet : db->Sheets()) {
        for (TGLayerAlias& alias : sheet.AliasList()) {
            const Layer layer = db->GetLayer(db->FindLayerIndex(alias.LayerID()));
            if (!layer)
                continue;
            // Visibility, gray, transparency and locking stay as the sheet stored them; only what
            // is set here comes from the layer.
            alias.SetHasColor(layer->LayerHasCustomColor());
            if (layer->LayerHasCustomColor())
                alias.SetColor(layer->Color()->Color());
            alias.SetAlpha(layer->Alpha());
            alias.SetPrintable(layer->Printable());
            alias.SetSnappable(layer->Snapable());
        }
    }
}
