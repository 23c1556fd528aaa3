/*
 * Converts a drawing to nested dictionaries and back. Writing goes from the drawing's lists and
 * layers down to objects and records: their conversions get the adapter, so that they can put what
 * they refer to into its tables and keep just the keys. Reading starts at the keys in the root and
 * looks up the entries in the tables. Both directions share the tables of the base class and the
 * current drawing, which the two functions for whole drawings set before anything else needs it.
 */
#include "Tessagramdb/Files/DictionaryAdapter.h"

#include "BMUtilities/Alerts.h"
#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/FontAttributes.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"

// The root and its tables

QVariantMap DictionaryAdapterBase::DocumentDictionary() const
{
    // Requested tables were moved out of the root, so they are added to a copy of it here. A table
    // that was requested but never filled appears as an empty dictionary.
    QVariantMap root = mRoot;
    for (const auto& [key, table] : mTables)
        root.insert(key, table);
    return root;
}

// References that GetOuterLevelDictionary has returned are invalid after this.
void DictionaryAdapterBase::NullifyDictionaryFields()
{
    mRoot.clear();
    mTables.clear();
}

// Moves a table out of the root at the first request, so that changes are made in one place only.
// The tables are in a std::map because its elements stay where they are: Put holds a reference to
// one table while the conversion of a record may create others.
QVariantMap& DictionaryAdapterBase::GetOuterLevelDictionary(const QString& key)
{
    const auto [table, isNew] = mTables.try_emplace(key);
    // If the root has no such entry, or one that is not a dictionary, the table starts empty.
    if (isNew)
        table->second = mRoot.take(key).toMap();
    return table->second;
}

// Records

namespace {

template <typename Record>
QString Put(DictionaryAdapter* adapter, QVariantMap& table, const TGSharedResource<Record>& record)
{
    if (!record)
        return {};
    const QString key = record->HashKey();
    // Checked before the conversion, so a record that is used a hundred times is converted once.
    if (table.contains(key))
        return key;
    // Records that refer to other values need the adapter to store those in their own tables.
    // Simple records convert themselves without it. The choice is made at compile time, by whether
    // the record has the function.
    if constexpr (requires { record->NSDictionaryAddingLeavesToContainer(adapter); })
        table.insert(key, record->NSDictionaryAddingLeavesToContainer(adapter));
    else
        table.insert(key, QVariantMap(*record));
    return key;
}

template <typename Record>
TGSharedResource<Record> Get(DictionaryAdapter* adapter, const QVariantMap& table, const QString& key)
{
    const QVariant dictionary = table.value(key);
    // An unknown key gives an empty resource and not a record with default values, so callers can
    // tell the two apart.
    if (!dictionary.isValid())
        return nullptr;
    // The counterpart of the choice in Put: a record that can be constructed with the adapter gets
    // it, to look up the keys that it contains.
    if constexpr (std::is_constructible_v<Record, DictionaryAdapter*, const QVariant&>)
        return TGSharedResource<Record>(Record(adapter, dictionary));
    else
        return TGSharedResource<Record>(Record(dictionary));
}

/// Reads each record only once.
template <typename Record>
TGSharedResource<Record> GetOnce(DictionaryAdapter* adapter, const QVariantMap& table, const QString& key,
                                 std::unordered_map<QString, TGSharedResource<Record>>& known)
{
    if (const auto found = known.find(key); found != known.end())
        return found->second;
    const TGSharedResource<Record> record = Get<Record>(adapter, table, key);
    // A failed lookup is not remembered, so a record that is added to the table later can still be
    // found under this key.
    if (record)
        known.emplace(key, record);
    return record;
}

} // namespace

QString DictionaryAdapter::PutAttributes(const TGSharedResource<TGAttributeRec>& attributes)
{
    return Put(this, Attributes(), attributes);
}

QString DictionaryAdapter::PutColor(const TGSharedResource<TGColor>& color)
{
    return Put(this, Colors(), color);
}

QString DictionaryAdapter::PutPattern(const TGSharedResource<TGPattern>& pattern)
{
    return Put(this, Patterns(), pattern);
}

QString DictionaryAdapter::PutDash(const TGSharedResource<TGDashedLine>& dash)
{
    return Put(this, Dashes(), dash);
}

QString DictionaryAdapter::PutPen(const TGSharedResource<TGPenRecord>& pen)
{
    return Put(this, Pens(), pen);
}

QString DictionaryAdapter::PutLineEnd(const TGSharedResource<TGLineEndType>& end)
{
    return Put(this, Ends(), end);
}

QString DictionaryAdapter::PutHatch(const TGSharedResource<TGHatchRecord>& hatch)
{
    return Put(this, Hatches(), hatch);
}

QString DictionaryAdapter::PutGradient(const TGSharedResource<TGGradient>& gradient)
{
    return Put(this, Gradients(), gradient);
}

QString DictionaryAdapter::PutShadow(const TGSharedResource<TGShadow>& shadow)
{
    return Put(this, Shadows(), shadow);
}

QString DictionaryAdapter::PutLiveArea(const TGSharedResource<TGLiveArea>& liveArea)
{
    return Put(this, LiveAreas(), liveArea);
}

QString DictionaryAdapter::PutTextOnPath(const TGSharedResource<TGTextOnPath>& text)
{
    return Put(this, TextOnPaths(), text);
}

TGSharedResource<TGAttributeRec> DictionaryAdapter::GetAttributes(const QString& key)
{
    return GetOnce(this, Attributes(), key, mAttributes);
}

TGSharedResource<TGColor> DictionaryAdapter::GetColor(const QString& key)
{
    return Get<TGColor>(this, Colors(), key);
}

TGSharedResource<TGPattern> DictionaryAdapter::GetPattern(const QString& key)
{
    return Get<TGPattern>(this, Patterns(), key);
}

TGSharedResource<TGDashedLine> DictionaryAdapter::GetDash(const QString& key)
{
    return Get<TGDashedLine>(this, Dashes(), key);
}

TGSharedResource<TGPenRecord> DictionaryAdapter::GetPen(const QString& key)
{
    return Get<TGPenRecord>(this, Pens(), key);
}

TGSharedResource<TGLineEndType> DictionaryAdapter::GetLineEnd(const QString& key)
{
    return Get<TGLineEndType>(this, Ends(), key);
}

TGSharedResource<TGHatchRecord> DictionaryAdapter::GetHatch(const QString& key)
{
    return GetOnce(this, Hatches(), key, mHatches);
}

TGSharedResource<TGGradient> DictionaryAdapter::GetGradient(const QString& key)
{
    return Get<TGGradient>(this, Gradients(), key);
}

TGSharedResource<TGShadow> DictionaryAdapter::GetShadow(const QString& key)
{
    return Get<TGShadow>(this, Shadows(), key);
}

TGSharedResource<TGLiveArea> DictionaryAdapter::GetLiveArea(const QString& key)
{
    return Get<TGLiveArea>(this, LiveAreas(), key);
}

TGSharedResource<TGTextOnPath> DictionaryAdapter::GetTextOnPath(const QString& key)
{
    return Get<TGTextOnPath>(this, TextOnPaths(), key);
}

QString DictionaryAdapter::PutFont(const Platform::Font& font)
{
    if (font.IsNull())
        return {};
    const double size = font.Size();
    const quint32 traits = font.Traits();
    // The three parts are chained: each call continues with the previous checksum. The length is
    // in bytes, so a name of 9 characters adds 18 bytes. Size and traits are copied to variables
    // first because their addresses are needed. A new property of fonts must be added here too, or
    // fonts that differ only in it would share one entry.
    quint64 hash = crc64(0, font.Name().constData(), std::size_t(font.Name().size()) * sizeof(QChar));
    hash = crc64(crc64(hash, &size, sizeof size), &traits, sizeof traits);
    const QString key = QString::number(hash);
    if (!Fonts().contains(key))
        Fonts().insert(key, FontAttributes(font));
    return key;
}

Platform::Font DictionaryAdapter::GetFont(const QString& key)
{
    const QVariant attributes = Fonts().value(key);
    return attributes.isValid() ? FontWithAttributes(attributes.toMap()) : Platform::Font();
}

// Objects

QString DictionaryAdapter::PutObject(const TGObject* object)
{
    // The object must not be null. Its UUID is the key, so two objects with equal content still
    // get separate entries, unlike records.
    const QString key = object->UUID().StringValue();
    if (Objects().contains(key)) {
        TGLog("Object exists - this is likely an error.  %s", qUtf8Printable(key));
        return key;
    }
    const StObjectNesting level;
    // The dictionary is complete before it is inserted. If the conversion throws, no partial entry
    // remains for this object, but entries that it has already added to other tables do.
    const QVariantMap dictionary = object->NSDictionaryAddingLeavesToContainer(this);
    Objects().insert(key, dictionary);
    return key;
}

TGObject DictionaryAdapter::GetObject(const QString& key)
{
    const StObjectNesting level;
    // Nothing is cached here: two calls with the same key build two separate objects.
    return TGObject(this, Objects().value(key).toMap());
}

QString DictionaryAdapter::PutList(const TGObjectList& list)
{
    const QString key = list.UUID().StringValue();
    if (Lists().contains(key)) {
        TGLog("List exists - this is likely an error.  %s", qUtf8Printable(key));
        return key;
    }
    QVariantList objects;
    for (const TGObject& object : list) {
        // Of three objects with one deleted, two keys are stored. Skipped objects do not get an
        // entry in the object table either.
        if (!object.Deleted() && !object.Placeholder())
            objects.append(PutObject(&object));
    }
    // An empty list is stored as well, so its key can be found when reading.
    Lists().insert(key, objects);
    return key;
}

TGObjectList DictionaryAdapter::GetList(const QString& key)
{
    TGObjectList list;
    // The keys are in the order of the objects, which the new list keeps. An unknown key of a list
    // gives an empty list.
    for (const QVariant& objectKey : Lists().value(key).toList()) {
        const TGObject object = GetObject(objectKey.toString());
        // The locked state is set again on the appended object, so that it matches the object that
        // was read.
        list.Append(mDB, object)->SetLocked(object.Locked());
    }
    return list;
}

QString DictionaryAdapter::PutSymbolData(const TGSymbolDataRef& symbol)
{
    const QString key = symbol.ID().StringValue();
    // Placed symbols can share a definition, so finding it here is normal and is not logged, in
    // contrast to objects and lists.
    if (SymbolDatas().contains(key))
        return key;
    const QVariantMap dictionary = symbol.NSDictionaryAddingLeavesToContainer(this);
    SymbolDatas().insert(key, dictionary);
    return key;
}

TGSymbolDataRef DictionaryAdapter::GetSymbolData(const QString& key)
{
    if (const auto known = mSymbolDatas.find(key); known != mSymbolDatas.end())
        return known->second;
    const QVariant dictionary = SymbolDatas().value(key);
    if (!dictionary.isValid())
        return {};
    mSymbolDatas.emplace(key, TGSymbolDataRef()); // in case a damaged definition contains itself
    // The entry is looked up again after the construction, because definitions nested in this one
    // may have been added meanwhile, which can invalidate iterators of the map.
    return mSymbolDatas[key] = TGSymbolDataRef(this, dictionary.toMap());
}

// Whole drawings

namespace {

// The log also gets the text of the exception. The user sees only the localized message.
void Report(const QString& message, const std::exception& problem)
{
    TGLogError("%s  %s", qUtf8Printable(message), problem.what());
    Error(LocalizedText(message, QStringLiteral("TGDocumentSavePanelDelegate")));
}

} // namespace

QVariantMap DictionaryAdapter::TGDBToDictionary(TGPtr<TGDB> db)
{
    mDB = db;
    // Without a drawing, the result is whatever the adapter already contains.
    if (!db)
        return DocumentDictionary();
    // The adapter is not emptied first, so entries such as the document settings survive. If a
    // symbol cannot be converted, the result has the guidelines and sheets but neither the symbols
    // key nor the layers. The menus are not included: PutTables can add them afterwards, and
    // DocumentDictionary then returns the extended result.
    try {
        mRoot.insert(guidelinesKey, PutList(db->GuideLineList()));
        PutSheets();
        mRoot.insert(symbolsKey, PutList(db->SymbolList()));
        PutLayers();
    } catch (const std::exception& problem) {
        Report(QStringLiteral("An error occurred TGDBToDictionary."), problem);
    }
    return DocumentDictionary();
}

std::unique_ptr<TGDB> DictionaryAdapter::DictionaryToTGDB(const QVariantMap& root, TGDBDocument* document)
{
    auto db = std::make_unique<TGDB>(document);
    *this = DictionaryAdapter(root);
    // Must follow the assignment above, which replaces the whole adapter including this pointer
    // and the caches of an earlier drawing. GetList and GetLayers need the new value.
    mDB = db.get();
    try {
        db->SetGuideLineList(GetList(mRoot.value(guidelinesKey).toString()));
        db->SetSymbolList(GetList(mRoot.value(symbolsKey).toString()));
        GetLayers();
    } catch (const std::exception& problem) {
        Report(QStringLiteral("An error occurred DictionaryToTGDB."), problem);
    }
    // GetLayers removes the first layer before it reads others. If the first of those fails, none
    // would be left, so an empty one is added.
    if (db->LayerCount() == 0)
        db->AddLayer();
    return db;
}

void DictionaryAdapter::PutSheets()
{
    int position = 0;
    // The keys are the positions "0", "1" and so on. The dictionary sorts them as text, with "10"
    // before "2", so a reader has to convert them to numbers to get the order back.
    for (const TGSheet& sheet : mDB->Sheets())
        Sheets().insert(QString::number(position++), QVariantMap(sheet));
}

void DictionaryAdapter::PutLayers()
{
    // The layer table is sorted by UUID, so the order of the layers is kept in this separate list.
    QVariantList keys;
    for (const std::shared_ptr<TGLayer>& layer : *mDB->Layers()) {
        const QString key = layer->LayerID().UUIDString();
        const QVariantMap dictionary = layer->NSDictionaryAddingLeavesToContainer(this);
        Layers().insert(key, dictionary);
        keys.append(key);
    }
    mRoot.insert(documentLayersKey, keys);
}

void DictionaryAdapter::GetLayers()
{
    const QVariantList keys = mRoot.value(documentLayersKey).toList();
    if (keys.isEmpty())
        return; // the drawing keeps the layer that it was created with
    const auto layers = mDB->Layers();
    // Removes the layer that a new drawing starts with. Otherwise it would remain in front of the
    // layers from the file.
    layers->clear();
    for (const QVariant& key : keys)
        layers->push_back(TGLayer::Create(this, Layers().value(key.toString()).toMap()));
}

// The tables that attributes are chosen from

namespace {

// Selects the Put function, and with it the table, that PutTable uses for a type of record.
template <typename Record>
using PutRecord = QString (DictionaryAdapter::*)(const TGSharedResource<Record>&);

template <typename Record>
QVariantList PutTable(DictionaryAdapter* adapter, const TGTableRef<Record>& table, PutRecord<Record> put)
{
    QVariantList keys;
    // Equal records give the same key twice, and an empty one gives a null key. The list therefore
    // has as many entries as the menu, in the same order.
    for (const TGSharedResource<Record>& record : *table)
        keys.append((adapter->*put)(record));
    return keys;
}

/// Reads the records whose keys are listed in the settings.
template <typename Record>
void GetTable(const QVariantMap& settings, const char* menuKey, const QVariantMap& records,
              const TGTableRef<Record>& table)
{
    const QVariant keys = settings.value(menuKey);
    // A missing list leaves the drawing's table unchanged, while an empty list clears it.
    if (!keys.isValid()) {
        TGLog("no DocumentDictionary()[documentSettingsKey][%sKey]", menuKey);
        return;
    }
    table->clear();
    // A key without a record still adds an entry, made from an invalid value, so the entries after
    // it keep their positions.
    for (const QVariant& key : keys.toList())
        table->push_back(TGSharedResource<Record>(Record(records.value(key.toString()))));
}

} // namespace

void DictionaryAdapter::PutTables()
{
    if (!mDB)
        return;
    using Adapter = DictionaryAdapter;
    // This stores the records themselves in their tables, even if there are no document settings
    // to take the lists of keys.
    const QVariantMap menus{
        {arrowMenuKey, PutTable(this, mDB->ArrowTable(), &Adapter::PutLineEnd)},
        {colorMenuKey, PutTable(this, mDB->ColorTable(), &Adapter::PutColor)},
        {dashMenuKey, PutTable(this, mDB->DashTable(), &Adapter::PutDash)},
        {hatchMenuKey, PutTable(this, mDB->HatchTable(), &Adapter::PutHatch)},
        {patternMenuKey, PutTable(this, mDB->PatternTable(), &Adapter::PutPattern)},
        {penMenuKey, PutTable(this, mDB->PenTable(), &Adapter::PutPen)},
    };
    // Asks first because DocumentSettings() would create the missing table. The insertion replaces
    // these six entries and leaves other settings alone.
    if (HasTable(documentSettingsKey))
        DocumentSettings().insert(menus);
}

void DictionaryAdapter::GetTables()
{
    if (!mDB)
        return;
    // Works on a copy, and on an empty one if there are no settings, so that reading does not add
    // that table to the root.
    const QVariantMap settings = HasTable(documentSettingsKey) ? DocumentSettings() : QVariantMap();
    GetTable(settings, arrowMenuKey, Ends(), mDB->ArrowTable());
    GetTable(settings, colorMenuKey, Colors(), mDB->ColorTable());
    GetTable(settings, dashMenuKey, Dashes(), mDB->DashTable());
    GetTable(settings, patternMenuKey, Patterns(), mDB->PatternTable());
    GetTable(settings, penMenuKey, Pens(), mDB->PenTable());
    // Hatches are read through GetHatch and its cache, so that the menu and the objects share the
    // same records. GetTable would create separate ones, which never compare equal.
    if (const QVariant keys = settings.value(hatchMenuKey); keys.isValid()) {
        mDB->HatchTable()->clear();
        for (const QVariant& key : keys.toList())
            mDB->HatchTable()->push_back(GetHatch(key.toString()));
    }
}
