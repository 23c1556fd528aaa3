#pragma once

#include "Platform/Values.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/Object/TGKindRecords.h"

#include <QVariantMap>

#include <map>
#include <memory>
#include <type_traits>
#include <unordered_map>

class TGAttributeRec;
class TGColor;
class TGDB;
class TGDBDocument;
class TGDashedLine;
class TGGradient;
class TGHatchRecord;
class TGLineEndType;
class TGLiveArea;
class TGObject;
class TGPattern;
class TGPenRecord;
class TGShadow;
class TGTextOnPath;

// Nothing in the program calls these classes, which are an interface for plug-ins: drawings are not saved in
// this form. For a new field in the file, see TGDB::DocumentDictionary().

/// The root of a drawing in dictionary form, and its tables. Everything that is used in several places is
/// stored once in a table, under a key; the places contain only the key.
class DictionaryAdapterBase
{
public:
    // The tables
    static constexpr const char* listsKey = "lists";
    static constexpr const char* objectsKey = "objects";
    static constexpr const char* layersKey = "layers";
    static constexpr const char* symbolDatasKey = "symbolDatas";
    static constexpr const char* attributesKey = "attributes";
    static constexpr const char* colorsKey = "colors";
    static constexpr const char* dashesKey = "dashes";
    static constexpr const char* endsKey = "ends";
    static constexpr const char* fontsKey = "fonts";
    static constexpr const char* gradientsKey = "gradients";
    static constexpr const char* hatchesKey = "hatches";
    static constexpr const char* liveAreasKey = "liveAreas";
    static constexpr const char* patternsKey = "patterns";
    static constexpr const char* pensKey = "pens";
    static constexpr const char* shadowsKey = "shadows";
    static constexpr const char* textOnPathsKey = "textOnPaths";
    static constexpr const char* stylesKey = "styles";
    static constexpr const char* layerAliasesKey = "layerAliases";
    static constexpr const char* sheetsKey = "sheets";
    static constexpr const char* documentSettingsKey = "documentSettings";

    // Other entries of the root
    static constexpr const char* documentLayersKey = "documentLayers";
    static constexpr const char* symbolsKey = "symbols";
    static constexpr const char* guidelinesKey = "guidelines";

    // Entries of the document settings
    static constexpr const char* arrowMenuKey = "arrowMenu";
    static constexpr const char* colorMenuKey = "colorMenu";
    static constexpr const char* dashMenuKey = "dashMenu";
    static constexpr const char* hatchMenuKey = "hatchMenu";
    static constexpr const char* patternMenuKey = "patternMenu";
    static constexpr const char* penMenuKey = "penMenu";

    explicit DictionaryAdapterBase(const QVariantMap& root = {}) : mRoot(root) {}

    /// Returns the root with the current content of all tables.
    QVariantMap DocumentDictionary() const;
    void NullifyDictionaryFields();

    /// Returns a table to read and change. A missing table is created. The reference is valid until the root
    /// is replaced.
    QVariantMap& GetOuterLevelDictionary(const QString& key);
    QVariantMap& Lists() { return GetOuterLevelDictionary(listsKey); }
    QVariantMap& Objects() { return GetOuterLevelDictionary(objectsKey); }
    QVariantMap& Layers() { return GetOuterLevelDictionary(layersKey); }
    QVariantMap& SymbolDatas() { return GetOuterLevelDictionary(symbolDatasKey); }
    QVariantMap& Attributes() { return GetOuterLevelDictionary(attributesKey); }
    QVariantMap& Colors() { return GetOuterLevelDictionary(colorsKey); }
    QVariantMap& Dashes() { return GetOuterLevelDictionary(dashesKey); }
    QVariantMap& Ends() { return GetOuterLevelDictionary(endsKey); }
    QVariantMap& Fonts() { return GetOuterLevelDictionary(fontsKey); }
    QVariantMap& Gradients() { return GetOuterLevelDictionary(gradientsKey); }
    QVariantMap& Hatches() { return GetOuterLevelDictionary(hatchesKey); }
    QVariantMap& LiveAreas() { return GetOuterLevelDictionary(liveAreasKey); }
    QVariantMap& Patterns() { return GetOuterLevelDictionary(patternsKey); }
    QVariantMap& Pens() { return GetOuterLevelDictionary(pensKey); }
    QVariantMap& Shadows() { return GetOuterLevelDictionary(shadowsKey); }
    QVariantMap& TextOnPaths() { return GetOuterLevelDictionary(textOnPathsKey); }
    QVariantMap& Styles() { return GetOuterLevelDictionary(stylesKey); }
    QVariantMap& LayerAliases() { return GetOuterLevelDictionary(layerAliasesKey); }
    QVariantMap& Sheets() { return GetOuterLevelDictionary(sheetsKey); }
    QVariantMap& DocumentSettings() { return GetOuterLevelDictionary(documentSettingsKey); }

protected:
    bool HasTable(const QString& key) const { return mTables.contains(key) || mRoot.contains(key); }

    QVariantMap mRoot; ///< without the tables below

private:
    std::map<QString, QVariantMap> mTables; ///< the tables that were requested
};

/// Converts drawings, and the records of the palette description, to dictionaries and back.
///
/// Put functions add a value to its table, unless it is already there, and return its key; for an empty value
/// the key is null. Get functions return the value for a key, or an empty value if there is none. Equal
/// records share one entry, and are also shared after reading.
class DictionaryAdapter : public DictionaryAdapterBase
{
public:
    using DictionaryAdapterBase::DictionaryAdapterBase;

    // Whole drawings. After an error, which is shown to the user, both functions return what they have
    // converted so far.

    QVariantMap TGDBToDictionary(TGPtr<TGDB> db);
    std::unique_ptr<TGDB> DictionaryToTGDB(const QVariantMap& root, TGDBDocument* document = nullptr);
    /// The drawing that is being written or read.
    TGPtr<TGDB> Drawing() const { return mDB; }

    /// Write and read the drawing's attribute tables, as lists of keys in the document settings. Without
    /// document settings, nothing is written.
    void PutTables();
    void GetTables();

    // Records

    QString PutAttributes(const TGSharedResource<TGAttributeRec>& attributes);
    QString PutColor(const TGSharedResource<TGColor>& color);
    QString PutPattern(const TGSharedResource<TGPattern>& pattern);
    QString PutDash(const TGSharedResource<TGDashedLine>& dash);
    QString PutPen(const TGSharedResource<TGPenRecord>& pen);
    QString PutLineEnd(const TGSharedResource<TGLineEndType>& end);
    QString PutHatch(const TGSharedResource<TGHatchRecord>& hatch);
    QString PutGradient(const TGSharedResource<TGGradient>& gradient);
    QString PutShadow(const TGSharedResource<TGShadow>& shadow);
    QString PutLiveArea(const TGSharedResource<TGLiveArea>& liveArea);
    QString PutTextOnPath(const TGSharedResource<TGTextOnPath>& text);
    QString PutFont(const Platform::Font& font);

    TGSharedResource<TGAttributeRec> GetAttributes(const QString& key);
    TGSharedResource<TGColor> GetColor(const QString& key);
    TGSharedResource<TGPattern> GetPattern(const QString& key);
    TGSharedResource<TGDashedLine> GetDash(const QString& key);
    TGSharedResource<TGPenRecord> GetPen(const QString& key);
    TGSharedResource<TGLineEndType> GetLineEnd(const QString& key);
    TGSharedResource<TGLineEndType> GetArrow(const QString& key) { return GetLineEnd(key); }
    TGSharedResource<TGHatchRecord> GetHatch(const QString& key);
    TGSharedResource<TGGradient> GetGradient(const QString& key);
    TGSharedResource<TGShadow> GetShadow(const QString& key);
    TGSharedResource<TGLiveArea> GetLiveArea(const QString& key);
    TGSharedResource<TGTextOnPath> GetTextOnPath(const QString& key);
    Platform::Font GetFont(const QString& key);

    // Objects

    QString PutObject(const TGObject* object);
    /// Returns an empty object if there is none. Throws std::runtime_error if it is damaged.
    TGObject GetObject(const QString& key);
    /// Does not include deleted objects.
    QString PutList(const TGObjectList& list);
    /// Returns a new list for each call.
    TGObjectList GetList(const QString& key);
    QString PutSymbolData(const TGSymbolDataRef& symbol);
    /// Returns the same definition for each call.
    TGSymbolDataRef GetSymbolData(const QString& key);

private:
    void PutSheets();
    void PutLayers();
    void GetLayers();

    TGPtr<TGDB> mDB;
    std::unordered_map<QString, TGSymbolDataRef> mSymbolDatas;
    // Records that refer to others are read only once: hatches that are read separately would never be equal.
    std::unordered_map<QString, TGSharedResource<TGAttributeRec>> mAttributes;
    std::unordered_map<QString, TGSharedResource<TGHatchRecord>> mHatches;
};

// Optional values of a dictionary. `target` changes only if there is a value of its type.

template <typename Number>
requires std::is_arithmetic_v<Number>
bool GetDictionaryValueIf(const QVariant& value, Number& target)
{
    if (!Platform::IsNumber(value))
        return false;
    if constexpr (std::is_floating_point_v<Number>)
        target = Number(Platform::ToReal(value));
    else
        target = Number(Platform::ToInteger(value));
    return true;
}

template <typename Object>
requires(!std::is_arithmetic_v<Object>) bool GetDictionaryValueIf(const QVariant& value, Object& target)
{
    if (value.metaType() != QMetaType::fromType<Object>())
        return false;
    target = value.value<Object>();
    return true;
}

/// For a nested record, such as a TGToolAttr or a TGTextStyleRecord. It replaces the whole target.
template <typename Record>
bool GetDictionaryValueIf(DictionaryAdapter* adapter, const QVariant& value, Record& target)
{
    if (!value.isValid())
        return false;
    target = Record(adapter, value);
    return true;
}
