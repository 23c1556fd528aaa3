/*
 * Turns attribute tables into property-list dictionaries and back. For records such as colors,
 * dashes and hatches a pair of overloads does the work: one writes the values under fixed keys,
 * the other reads them into a record that already holds its defaults. The table templates further
 * down call these overloads for one entry after another and know nothing of the keys inside an
 * entry. DefaultAttributeTables reads the tables for new drawings once and keeps them;
 * CreateDefaultTable converts them once per type and hands out copies of the list.
 */
#include "Tessagramdb/Attributes/Tables/AttributeTablesFile.h"

#include "BMUtilities/PropertyListValues.h"
#include "Platform/Bundle.h"
#include "Platform/PropertyList.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/PixPat.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/Tables/PlainEntries.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <exception>
#include <typeinfo>

namespace {

constexpr const char* kTableEntriesKey = "TableEntries";
constexpr const char* kShowsInMenuKey = "ShowsInMenu";

/// Returns the value for the key, or `otherwise` if there is none of this type.
template <typename T>
T Value(const QVariantMap& entry, const char* key, T otherwise)
{
    // The parameter is a local copy that also serves as the output, so the default survives unless
    // the entry has a usable value.
    CFDictionaryElementToValue(entry, key, otherwise);
    return otherwise;
}

QVariantMap CreateDictionaryFromElement(const TGColor& color)
{
    return {{"ColorDescription", CreateCFType(color.Color())}};
}

void CreateElementFromDictionary(const QVariantMap& entry, TGColor& color)
{
    color.SetColor(Value(entry, "ColorDescription", color.Color()));
}

// The type decides which data key is written, and the reader makes the same choice. A change to
// one has to be made in the other.
QVariantMap CreateDictionaryFromElement(const TGPattern& pattern)
{
    QVariantMap entry{{"PatternType", CreateCFType(int(pattern.PatternType()))}};
    if (pattern.PatternType() == TGPattern::kImage) {
        entry.insert("NSImageData", pattern.ImageData("png"));
    } else {
        const Pattern& rows = pattern.GetPattern();
        entry.insert("QDPatternData", QByteArray(reinterpret_cast<const char*>(rows.data()), rows.size()));
    }
    return entry;
}

void CreateElementFromDictionary(const QVariantMap& entry, TGPattern& pattern)
{
    enum { kPixelPattern = 1 }; // in old tables
    // T is named here because the default is an enumerator; deduction would ask for a value of the
    // enum type instead of a number.
    const short type = Value<short>(entry, "PatternType", TGPattern::kOneBit);
    if (type == TGPattern::kImage) {
        pattern.SetImageData(entry.value("NSImageData").toByteArray());
        pattern.SetPatternType(TGPattern::kImage);
    } else if (type == kPixelPattern && entry.contains("QDPixPatData")) {
        // Only the pattern part of the old pixel pattern is taken over.
        pattern.SetPattern(UnflattenPixPat(entry.value("QDPixPatData").toByteArray()).pattern);
    } else {
        Pattern rows = pattern.GetPattern();
        const QByteArray data = entry.value("QDPatternData").toByteArray();
        // Copies no more bytes than there are in the data and no more than the pattern holds. With
        // 3 bytes of data the first 3 rows change and the others keep their defaults; without data
        // nothing changes.
        std::copy_n(data.begin(), std::min<size_t>(data.size(), rows.size()), rows.begin());
        pattern.SetPattern(rows);
    }
}

QVariantMap CreateDictionaryFromElement(const TGPenRecord& pen)
{
    return {{"PenSize", pen.PenSize()}, {"PenUnit", CreateCFType(int(pen.PenUnit()))}};
}

void CreateElementFromDictionary(const QVariantMap& entry, TGPenRecord& pen)
{
    pen.SetLineWidth(Value(entry, "PenSize", pen.PenSize()));
    pen.SetPenUnit(EPenUnit(Value(entry, "PenUnit", short(pen.PenUnit()))));
}

QVariantMap CreateDictionaryFromElement(const TGLineEndType& lineEnd)
{
    return {
        {"EndType", CreateCFType(int(lineEnd.EndType()))},
        {"Miscellaneous", CreateCFType(lineEnd.Traits())},
        {"Location", lineEnd.Location().Dictionary()},
    };
}

void CreateElementFromDictionary(const QVariantMap& entry, TGLineEndType& lineEnd)
{
    lineEnd.SetEndType(TGArrowType(Value(entry, "EndType", short(lineEnd.EndType()))));
    lineEnd.SetTraits(Value(entry, "Miscellaneous", lineEnd.Traits()));
    lineEnd.SetLocation(TGPoint(entry.value("Location").toMap()));
}

// "Centered" is stored as a number, 1.0 or 0.0, although the reader asks for a bool. Writing a
// bool here would change the file format.
QVariantMap CreateDictionaryFromElement(const TGDashedLine& dash)
{
    const std::vector<double>& lengths = dash.Dashes();
    return {
        {"Segments", QVariantList(lengths.begin(), lengths.end())},
        {"Offset", dash.Offset()},
        {"Centered", dash.Centered() != 0 ? 1.0 : 0.0},
    };
}

void CreateElementFromDictionary(const QVariantMap& entry, TGDashedLine& dash)
{
    // Without the key the record keeps its dashes, whereas an empty list replaces them by none.
    if (entry.contains("Segments"))
        dash.SetDashes(DashSegments(entry));
    dash.SetOffset(Value(entry, "Offset", dash.Offset()));
    dash.SetCentered(Value(entry, "Centered", dash.Centered() != 0));
}

QVariantMap CreateDictionaryFromElement(const TGHatchRecord& hatch)
{
    return {
        {"AbsoluteScale", hatch.AbsoluteScale()},
        {"HatchScale", hatch.HatchScale()},
        {"HatchRoataion", hatch.HatchAngle()}, // the misspelled key is part of the file format
        {"ScaleHatch", hatch.ScaleHatch()},
        {"UseHatchScale", hatch.UseHatchScale()},
        {"HasHatchColor", hatch.HatchHasColor()},
        {"HatchColorVal", CreateCFType(hatch.HatchColor()->Color())},
        {"HasHatchLineWt", hatch.HatchHasLineWeight()},
        {"HatchLineWt", hatch.HatchLineWeight()},
        {"HatchData", hatch.FlattenHatchObject()},
    };
}

void CreateElementFromDictionary(const QVariantMap& entry, TGHatchRecord& hatch)
{
    hatch.SetAbsoluteScale(Value(entry, "AbsoluteScale", hatch.AbsoluteScale()));
    hatch.SetHatchScale(Value(entry, "HatchScale", hatch.HatchScale()));
    hatch.SetHatchAngle(Value(entry, "HatchRoataion", hatch.HatchAngle()));
    hatch.SetScaleHatch(Value(entry, "ScaleHatch", hatch.ScaleHatch()));
    hatch.SetUseHatchScale(Value(entry, "UseHatchScale", hatch.UseHatchScale()));
    hatch.SetHatchHasColor(Value(entry, "HasHatchColor", hatch.HatchHasColor()));
    // There is no plain default to pass to Value, so the color is replaced only if the entry
    // yields one. The record gets a new shared object; the one it held is not modified.
    if (Platform::Color color; CFDictionaryElementToValue(entry, "HatchColorVal", color))
        hatch.SetHatchColor(TGSharedResource<TGColor>(TGColor(color)));
    hatch.SetHatchHasLineWeight(Value(entry, "HasHatchLineWt", hatch.HatchHasLineWeight()));
    hatch.SetHatchLineWeight(Value(entry, "HatchLineWt", hatch.HatchLineWeight()));
    const QVariant data = entry.value("HatchData");
    // Entries written by hand have no binary data. SetHatchLines sets both the drawing and the
    // type, so the test of the extent below is skipped for them.
    if (!data.isValid())
        return SetHatchLines(hatch, entry);
    hatch.UnflattenHatchObject(data.toByteArray());

    // A pattern without an area can't be repeated, so it must be a family of parallel lines.
    constexpr double kLeastExtent = 0.1;
    // Must follow UnflattenHatchObject, because the bounds are those of the object it has read. A
    // horizontal line of length 12 has bounds of 12 by 0 and becomes a hatch. A drawing of 12 by
    // 12 becomes a vector pattern, unless the record's type is already hatch, as it can be for a
    // slanted line, which has both extents.
    const TGRect bounds = hatch.HatchObject().Bounds();
    const bool flat = bounds.Width() < kLeastExtent || bounds.Height() < kLeastExtent;
    const bool wereLines = hatch.HatchType() == TGHatchType::hatch;
    hatch.SetHatchType(flat || wereLines ? TGHatchType::hatch : TGHatchType::vector);
}

} // namespace

const QVariantMap& DefaultAttributeTables()
{
    // The lambda runs at the first call only. Later calls return the same map, even if loading
    // failed and it is empty.
    static const QVariantMap tables = [] {
        const QByteArray file = Platform::Bundle(u":/Tessagramdb"_qs).Data(u"Default Tables.plist"_qs);
        Platform::Error error;
        const QVariant dictionary = Platform::PropertyList::Read(file, &error);
        if (error)
            TGLogFault("Couldn't load dictionary: %s", qUtf8Printable(error.text));
        return dictionary.toMap();
    }();
    return tables;
}

// A missing dictionary runs through the same loop with an empty list, so the result is never null.
// An entry that is left out closes the gap: if the second of three fails, the third gets index 1.
template <typename T>
std::shared_ptr<SharedResourceTable<T>> CreateTableFromDictionary(const QVariant& dictionary)
{
    auto table = std::make_shared<SharedResourceTable<T>>();
    if (!dictionary.isValid())
        TGLogDebug("No table of %s", typeid(T).name());
    for (const QVariant& entry : dictionary.toMap().value(kTableEntriesKey).toList()) {
        if (!entry.isValid())
            continue;
        // The try block is inside the loop so that a bad entry costs only itself. The element is
        // new for each entry, so nothing carries over from the one before, and it is appended only
        // once it has been read completely.
        try {
            T element;
            CreateElementFromDictionary(entry.toMap(), element);
            table->emplace_back(element);
        } catch (const std::exception& exception) {
            TGLogError("An entry of a table of %s is left out: %s", typeid(T).name(), exception.what());
        }
    }
    return table;
}

// The static table exists once for each T, not for each key: the key of the first call decides its
// contents for the rest of the run. So a type must be used with one key only.
template <typename T>
std::shared_ptr<SharedResourceTable<T>> CreateDefaultTable(const char* key)
{
    static const auto table = CreateTableFromDictionary<T>(DefaultAttributeTables().value(key));
    return std::make_shared<SharedResourceTable<T>>(*table);
}

// The table must not be null. Null entries in it are not written, so those behind them move up
// when the dictionary is read again.
template <typename T>
QVariantMap CreateDictionaryFromTable(const std::shared_ptr<SharedResourceTable<T>>& table)
{
    QVariantList entries;
    for (const TGSharedResource<T>& element : *table) {
        if (!element)
            continue;
        QVariantMap entry = CreateDictionaryFromElement(*element);
        // Set for each entry that is written; the readers above don't look at it.
        entry.insert(kShowsInMenuKey, true);
        entries.append(entry);
    }
    return {{kTableEntriesKey, entries}};
}

// The templates are defined in this source file, so other files can link only to the types
// instantiated here. A new type needs a line below. Overloads in the unnamed namespace must stand
// above the templates that call them, or they are not found.
#define ATTRIBUTE_TABLE(T)                                                                                   \
    template std::shared_ptr<SharedResourceTable<T>> CreateDefaultTable<T>(const char*);                     \
    template std::shared_ptr<SharedResourceTable<T>> CreateTableFromDictionary<T>(const QVariant&);          \
    template QVariantMap CreateDictionaryFromTable<T>(const std::shared_ptr<SharedResourceTable<T>>&);
ATTRIBUTE_TABLE(TGAttributeStyle)
ATTRIBUTE_TABLE(TGColor)
ATTRIBUTE_TABLE(TGDashedLine)
ATTRIBUTE_TABLE(TGHatchRecord)
ATTRIBUTE_TABLE(TGLineEndType)
ATTRIBUTE_TABLE(TGPattern)
ATTRIBUTE_TABLE(TGPenRecord)
#undef ATTRIBUTE_TABLE
