/*
 * Writes and reads the settings of a drawing as groups of plain values without names. Nothing in
 * the stream tells the fields apart, so a reader must take the same types in the same order as the
 * writer; places without a current value are filled with constants and skipped on reading. A group
 * is typically read into local variables, checked with CheckReading, which throws, and then copied
 * to the drawing. Later groups rely on earlier ones: old versions take several settings from the
 * collection that GetDocument reads, and the units are settled after the other fields.
 */
#include "Tessagramdb/Files/DrawingSettings.h"

#include "BMUtilities/NumberStrings.h"
#include "Kitextras/Colors.h"
#include "Platform/PrintInfo.h"
#include "Shimlayer/PrintManager.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/PaperSizes.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/DB/WindowPositionData_.h"
#include "Tessagramdb/Dimensions/TypedValues.h"
#include "Tessagramdb/Files/LegacySettings.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Files/SectionStreams.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Files/TablesBlock.h"

#include <QScopeGuard>

#include <optional>

// The writer and the reader of each group of fields are side by side. A reader applies a group only if all of
// it was read. Fields that are missing in old versions keep the values of a new drawing.

namespace {

using Drawing = TGDB::impl;

/// The stream versions in which these fields were added or got their present form.
enum Since : qint64 {
    // Each number is the first version that has the field, so a file of version 25 already has its
    // rectangle. The writers put the fields up to kDimTextOffset without testing the version, so
    // 63 is the oldest version that they can write for these readers.
    kMarginsRect = 25,
    kPages = 31,
    kAngleSwitches = 32,
    kAttributeStyles = 34,
    kNudges = 43,
    kPageSetup = 44,
    kSnapSettings = 45,
    kDimensionFlags = 46,
    kWindowsAndHatches = 47,
    kNudgeStrings = 48,
    kStripLeadingZeros = 62,
    kDimTextOffset = 63,
    kPrintInfo = 70,
    kExactSizes = 81,
    kSidebar = 83,
    kDrawingSizeName = 85,
    kDocumentDictionary = 87,
    kCurrentLayerID = 91,
    kUnitRecords = 93,
};

constexpr quint32 kSettingsMarker = FourCharCode("TGDB");
// Replaces the line width of files whose flag says that they have none.
constexpr double kThinnestLine = 0.1;
// Stored in the print information. Print jobs contain the first one, too.
const QString kUsePrinterMargins = QStringLiteral("TGPrintUsePrinterMargins");
const QString kUsePrinterPages = QStringLiteral("TGPrintUsePrinterPages");

// Sizes and the time log

void PutSizes(const Drawing& drawing, TGStreamBase& stream)
{
    // The older layout has more fields, and its sizes and times have other types. GetSizes must
    // skip exactly the constants written here.
    if (stream.streamVersion < kExactSizes) {
        stream.PutSRect(drawing.viewRect);
        stream.PutSPoint({72, 72});
        stream.PutSPoint({});
        stream.PutTGPoint(drawing.lastClick);
        stream.PutBool(drawing.logOn);
        // The conversion drops fractions: 12.9 is stored as 12.
        stream.PutSInt32(qint32(drawing.logStartTime));
        stream.PutSInt32(qint32(drawing.logTotalTime));
        stream.PutBool(false);
        stream.PutSInt32(drawing.legacyItemValue);
        stream.PutSPoint(drawing.drawingSize);
        stream.PutSPoint(drawing.canvasSize);
        return;
    }
    // The last click is missing here, but not lost, since PutDisplay writes it for all versions.
    stream.PutTGRect(drawing.viewRect);
    stream.PutBool(drawing.logOn);
    stream.PutDouble(drawing.logStartTime);
    stream.PutDouble(drawing.logTotalTime);
    stream.PutSInt32(drawing.legacyItemValue);
    stream.PutTGPoint(drawing.drawingSize);
    stream.PutTGPoint(drawing.canvasSize);
}

void GetSizes(TGDB& db, Drawing& drawing, TGStreamBase& stream)
{
    const bool exact = stream.streamVersion >= kExactSizes;
    // These start with the present values because each layout lacks one of them: the exact one has
    // no last click, and the view rectangle of the older one is skipped.
    TGRect viewRect = drawing.viewRect;
    TGPoint lastClick = drawing.lastClick;
    if (exact) {
        viewRect = stream.GetTGRect();
    } else {
        stream.GetSRect();
        stream.GetSPoint();
        stream.GetSPoint();
        lastClick = stream.GetTGPoint();
    }
    const bool logOn = stream.GetBool();
    const double logStartTime = exact ? stream.GetDouble_() : stream.GetSInt32();
    const double logTotalTime = exact ? stream.GetDouble_() : stream.GetSInt32();
    if (!exact)
        stream.GetBool();
    const int legacyItemValue = stream.GetSInt32();
    // Sizes of old files go through ExactPaperSize, later ones are taken as they are. The two
    // calls must stay separate statements: as arguments of one function, the canvas could be read
    // before the drawing.
    const auto size = [&] { return exact ? stream.GetTGPoint() : ExactPaperSize(stream.GetSPoint()); };
    const TGPoint drawingSize = size();
    const TGPoint canvasSize = size();
    CheckReading(stream);

    drawing.viewRect = viewRect;
    drawing.lastClick = lastClick;
    drawing.logOn = logOn;
    drawing.logStartTime = logStartTime;
    drawing.logTotalTime = logTotalTime;
    drawing.legacyItemValue = legacyItemValue;
    db.SetDrawingSize(drawingSize);
    db.SetCanvasSize(canvasSize);
}

// Units

void PutUnits(TGDB& db, TGStreamBase& stream)
{
    // GetUnits makes the same test, so older streams have no section at all. Versions 83 to 92
    // have a section with just the sidebar switch.
    if (stream.streamVersion < kSidebar)
        return;
    PutSection(stream, kSettingsMarker, [&] {
        stream.PutBool(db.SidebarVisible());
        if (stream.streamVersion >= kUnitRecords) {
            db.DefaultUnits().Put(stream);
            // The user can save during an entry that uses the scale of another layer.
            db.EffectiveUnits__(db.CurrentLayerIndex()).Put(stream);
        }
    });
}

struct Units
{
    TGUnitRecord standard;
    TGUnitRecord effective;
};

// Returns the unit records without applying them, because fields that are read later would
// overwrite parts of them. The result is empty for versions before 93, even if there is a section;
// SettleUnits then uses the ruler's units.
std::optional<Units> GetUnits(TGDB& db, TGStreamBase& stream)
{
    std::optional<Units> units;
    if (stream.streamVersion < kSidebar)
        return units;
    GetSection(stream, [&](quint32 marker) {
        if (marker != kSettingsMarker)
            throw std::runtime_error("corrupt settings");
        const bool sidebar = stream.GetBool();
        Units read;
        if (stream.streamVersion >= kUnitRecords) {
            read.standard.Get(stream);
            read.effective.Get(stream);
        }
        // This check must come before the assignments below, so that half-read records are not
        // returned and the sidebar keeps its state.
        CheckReading(stream);
        db.SetSidebarVisible(sidebar);
        if (stream.streamVersion >= kUnitRecords)
            units = read;
    });
    // The check inside the function covers its own fields, this one also what GetSection does
    // after it.
    CheckReading(stream);
    return units;
}

/// For files without unit records, the units of the ruler are also the default units.
void TakeRulersUnits(Drawing& drawing, double scale)
{
    // The copy brings the scale of the effective units along, so the scale that the caller wants
    // must be set afterwards.
    drawing.defaultUnits = drawing.effectiveUnits;
    drawing.defaultUnits.SetScale(scale);
}

/// Call this last, since later fields repeat parts of the unit records, and those of old files change the
/// units of the ruler.
void SettleUnits(Drawing& drawing, const std::optional<Units>& units, TGStreamBase& stream)
{
    // The records replace the scale and the grid snap that GetSnapSettings has put into both
    // units.
    if (units) {
        drawing.defaultUnits = units->standard;
        drawing.effectiveUnits = units->effective;
    } else {
        // The scale is evaluated before the default units are overwritten, so the one from the
        // file survives the copy.
        TakeRulersUnits(drawing, drawing.defaultUnits.Scale());
    }
    // Written as a negation so that NaN is caught as well as zero and negative numbers. The
    // drawing stays usable with scale 1, and the stream remembers that something was lost.
    if (!(drawing.defaultUnits.Scale() > 0)) { // such a scale would make all lengths meaningless
        drawing.defaultUnits.SetScale(1);
        stream.NoteLoss();
    }
    // The text is derived again from the final scale, so the two agree. A scale of 2.5 gives "1 =
    // 2.5", while 0.25 and also exactly 1 are left to ScaleAsRatio. Ten significant digits hide
    // small rounding errors.
    const double scale = drawing.defaultUnits.Scale();
    drawing.scaleString =
        scale <= 1 ? ScaleAsRatio(scale) : QStringLiteral("1 = ") + QString::number(scale, 'g', 10);
}

// What the window shows

void PutDisplay(TGDB& db, const Drawing& drawing, TGStreamBase& stream)
{
    stream.PutDouble(drawing.zoom);
    // GetDisplay skips this number, and likewise the other constants below.
    stream.PutDouble(1);
    stream.PutBool(drawing.streamFlag1);
    stream.PutBool(drawing.showPosition);
    stream.PutSInt32(drawing.positionMode);
    stream.PutBool(drawing.streamFlag2);
    // An index is only right as long as the layers keep their order, an ID is independent of it.
    // Without a current layer, the zero ID is written.
    if (stream.streamVersion >= kCurrentLayerID) {
        const std::shared_ptr<TGLayer> layer = db.CurrentLayer();
        (layer ? layer->LayerID() : TGUUID::Zero()).Put(stream);
    } else {
        // The index is the fourth of five numbers. GetCurrentLayer skips three, reads it, and
        // skips one more.
        for (const unsigned long value : {0ul, 0ul, 0ul, drawing.currentLayer, 0ul})
            stream.PutSInt32(qint32(value));
    }
    stream.PutBool(drawing.objectSnap);
    drawing.toolSettings.Put(stream);
    stream.PutBool(drawing.guidelinesVisible);
    stream.PutDouble(0);
    stream.PutBool(drawing.cropMarks);
    stream.PutBool(false);
    stream.PutBool(true);
    stream.PutBool(true);
    stream.PutBool(drawing.dateStamp);
    stream.PutPStr(QString());
    stream.PutTGPoint(drawing.globalCoordinatePt);
    stream.PutTGPoint(drawing.lastClick);
    stream.PutTGPoint(drawing.windowPosition);
}

// The result can lie outside the list of layers, so the caller must compare it with their number.
unsigned long GetCurrentLayer(const TGDB& db, TGStreamBase& stream)
{
    if (stream.streamVersion >= kCurrentLayerID) {
        TGUUID layer;
        layer.Get(stream);
        return db.FindLayerIndex(layer);
    }
    for (int i = 0; i < 3; ++i)
        stream.GetSInt32();
    const quint32 index = stream.GetUInt32();
    stream.GetSInt32();
    return index;
}

// Reads in three steps, each checked and applied before the next. If the tool settings are
// damaged, the zoom and the current layer from the file stay in effect.
void GetDisplay(TGDB& db, Drawing& drawing, TGStreamBase& stream)
{
    const double zoom = stream.GetDouble();
    stream.GetDouble();
    const bool flag1 = stream.GetBool();
    const bool showPosition = stream.GetBool();
    const int positionMode = stream.GetSInt32();
    const bool flag2 = stream.GetBool();
    const unsigned long currentLayer = GetCurrentLayer(db, stream);
    const bool objectSnap = stream.GetBool();
    // The negation also rejects NaN. Nothing of the drawing has been changed by this function at
    // this point.
    if (!(zoom > 0))
        throw std::runtime_error("corrupt zoom");
    CheckReading(stream);
    drawing.zoom = zoom;
    drawing.streamFlag1 = flag1;
    drawing.showPosition = showPosition;
    drawing.positionMode = positionMode;
    drawing.streamFlag2 = flag2;
    // With three layers, indices 0 to 2 are accepted; any other keeps the current layer. The
    // layers must therefore be in the drawing before its settings are read.
    if (currentLayer < drawing.layers->size())
        drawing.currentLayer = currentLayer;
    drawing.objectSnap = objectSnap;

    // Read into a separate object, since a failure halfway would otherwise leave a mixture of old
    // and new tool settings.
    MiscPalSettings toolSettings;
    toolSettings.Get(stream);
    CheckReading(stream);
    drawing.toolSettings = toolSettings;

    const bool guidelinesVisible = stream.GetBool();
    stream.GetDouble();
    const bool cropMarks = stream.GetBool();
    for (int i = 0; i < 3; ++i)
        stream.GetBool();
    const bool dateStamp = stream.GetBool();
    stream.GetPStr();
    const TGPoint globalCoordinatePt = stream.GetTGPoint();
    const TGPoint lastClick = stream.GetTGPoint();
    const TGPoint windowPosition = stream.GetTGPoint();
    CheckReading(stream);
    drawing.guidelinesVisible = guidelinesVisible;
    drawing.cropMarks = cropMarks;
    drawing.dateStamp = dateStamp;
    drawing.globalCoordinatePt = globalCoordinatePt;
    drawing.lastClick = lastClick;
    drawing.windowPosition = windowPosition;
}

// The document: data that tools store with it, and print settings

void PutDocument(TGDB& db, Drawing& drawing, TGStreamBase& stream)
{
    // This changes the collection of the open drawing, not a copy for the file.
    RemoveObsoleteCollections(drawing.collection);
    PutCollection(&drawing.collection, stream);
    if (stream.streamVersion >= kDocumentDictionary)
        stream.PutDictionary(drawing.documentDictionary);
    stream.PutBool(false);
    stream.PutUInt32(quint32(drawing.nudgeAccuracy));
    stream.PutPStr(drawing.nudgeString);
    if (stream.streamVersion >= kPrintInfo) {
        // The two switches are added to a copy, so saving does not change the print information in
        // use.
        Platform::PrintInfo info = db.PrintInfo();
        info.dictionary.insert(kUsePrinterMargins, drawing.usePrinterMargins);
        info.dictionary.insert(kUsePrinterPages, drawing.usePrinterPages);
        stream.PutPrintInfo(info);
    } else {
        // GetOldPrintInfo reads two blocks here, so both calls are needed to keep the background
        // switch after them in its place.
        stream.PutData("");
        stream.PutData("");
    }
    stream.PutBool(drawing.useCustomBackgroundColor);
}

/// Reads the page format and the print settings of old versions. Most files have neither, and keep `info`.
Platform::PrintInfo GetOldPrintInfo(TGStreamBase& stream, Platform::PrintInfo info)
{
    // Both blocks are read in any case, which keeps the stream in step. They are decoded
    // independently: if one fails, its part of `info` stays and the other is still used.
    PM::PMPageFormat format;
    if (PM::PMPageFormatCreateWithDataRepresentation(stream.GetData(), format) == PM::kNoError && format)
        info.format = *format;
    PM::PMPrintSettings settings;
    if (PM::PMPrintSettingsCreateWithDataRepresentation(stream.GetData(), settings) == PM::kNoError &&
        settings)
        info.settings = *settings;
    return info;
}

/// Null for a temporary drawing. It prints with the program's settings, and must not change them.
Platform::PrintInfo* OwnPrintInfo(const Drawing& drawing)
{
    return drawing.document ? drawing.document->PrintInfo() : nullptr;
}

// Old versions end early: before 43 the nudge accuracy comes from the collection, and before 44
// there are no print settings and no background switch.
void GetDocument(TGDB& db, Drawing& drawing, TGStreamBase& stream)
{
    Platform::PrintInfo* const printInfo = OwnPrintInfo(drawing);
    // This must come before the print information is read, which would otherwise be overwritten.
    if (printInfo)
        PrintOnOwnPaper(db); // unless the file specifies a different paper
    const long version = long(stream.streamVersion);
    const std::shared_ptr<TGCollection> collection = GetCollection(stream);
    CheckReading(stream);
    // A file without a collection empties that of the drawing. The calls for old versions below
    // need the new collection, so they must follow.
    drawing.collection = collection ? *collection : TGCollection();
    if (version < kNudges)
        GetDeeperZoomInfo(&db, drawing.collection);

    if (version >= kDocumentDictionary) {
        const QVariant dictionary = stream.GetDictionary();
        CheckReading(stream);
        if (dictionary.isValid())
            drawing.documentDictionary = dictionary.toMap();
    }

    if (version < kNudges) {
        GetNudgeAccuracy(&db, drawing.collection, version);
        return;
    }
    stream.GetBool();
    const auto nudgeAccuracy = EAccuracy(stream.GetUInt32());
    const QString nudgeString = LengthInOwnNotation(stream.GetPStr());
    CheckReading(stream);
    drawing.nudgeAccuracy = nudgeAccuracy;
    drawing.nudgeString = nudgeString;

    if (version < kPageSetup)
        return;
    // Read even for a temporary drawing, which then ignores it, because the background switch
    // comes after it.
    const Platform::PrintInfo info =
        version >= kPrintInfo ? stream.GetPrintInfo() : GetOldPrintInfo(stream, db.PrintInfo());
    const bool useCustomBackgroundColor = stream.GetBool();
    CheckReading(stream);
    if (printInfo) {
        *printInfo = info;
        // Entries that are missing count as true for the margins and false for the pages. A
        // temporary drawing keeps its own switches.
        drawing.usePrinterMargins = info.dictionary.value(kUsePrinterMargins, true).toBool();
        drawing.usePrinterPages = info.dictionary.value(kUsePrinterPages, false).toBool();
    }
    drawing.useCustomBackgroundColor = useCustomBackgroundColor;
}

/// Times by key, which are not used.
void PutPairMap(const Drawing& drawing, TGStreamBase& stream)
{
    stream.PutUInt32(quint32(drawing.pairMap.size()));
    for (const auto& [key, time] : drawing.pairMap) {
        stream.PutUInt32(key);
        stream.PutUInt32(time);
    }
}

void GetPairMap(Drawing& drawing, TGStreamBase& stream)
{
    // A key and a time of four bytes each. CheckCount gets this size to judge the count before the
    // loop trusts it.
    constexpr qint64 kPairSize = 8;
    const quint32 count = stream.GetUInt32();
    if (!stream.CheckCount(count, kPairSize))
        throw std::runtime_error("corrupt table of times");
    drawing.pairMap.clear();
    for (quint32 i = 0; i < count; ++i) {
        // The key needs its own statement. In a single assignment, the right side would be
        // evaluated first, and the time would be read as the key. If a key occurs twice, the last
        // time counts.
        const quint32 key = stream.GetUInt32();
        drawing.pairMap[key] = stream.GetUInt32();
    }
}

// Snapping, numbers, colors

void PutSnapSettings(const Drawing& drawing, TGStreamBase& stream)
{
    // PutDisplay has already written this switch. Since version 45 it is read twice, and this
    // second value wins.
    stream.PutBool(drawing.objectSnap);
    stream.PutBool(drawing.gridSnap);
    stream.PutBool(drawing.snapAllVisibleLayers);
    stream.PutUInt32(quint32(drawing.constrainAngles.size()));
    for (const double angle : drawing.constrainAngles)
        stream.PutDouble(angle);
    stream.PutDouble(drawing.nudgeAmount);
    stream.PutBool(drawing.stripTrailingZeros);
    stream.PutBool(drawing.verticalAxisFlipped);
    stream.PutBool(drawing.showGlobalCoordinates);
    // Files with unit records repeat the scale here; for others, it is the one that SettleUnits
    // keeps.
    stream.PutDouble(drawing.defaultUnits.Scale());
    const TGSharedResource<TGColor>& background = drawing.customBackgroundColor;
    stream.PutRGBColor(ToRGBColor((background ? background : kWhiteColor())->Color()));
    // Says that the line width after it is valid.
    stream.PutBool(true);
    stream.PutDouble(drawing.minimumThinLine);
    stream.PutSInt16(drawing.printColorHandling);
    stream.PutBool(drawing.showDrawingPreview);
    // GetTools reads these last two fields, not GetSnapSettings, as they are newer than the rest
    // and have versions of their own.
    stream.PutBool(drawing.stripLeadingZeros);
    stream.PutDouble(drawing.dimTextVertOffset);
}

void GetSnapSettings(Drawing& drawing, TGStreamBase& stream)
{
    const bool objectSnap = stream.GetBool();
    const bool gridSnap = stream.GetBool();
    const bool snapAllVisibleLayers = stream.GetBool();
    const quint32 angles = stream.GetUInt32();
    // The count must be checked before the vector is created, since a damaged one could ask for
    // gigabytes.
    if (!stream.CheckCount(angles, sizeof(double)))
        throw std::runtime_error("corrupt constrain angles");
    std::vector<double> constrainAngles(angles);
    for (double& angle : constrainAngles)
        angle = stream.GetDouble();
    const double nudgeAmount = stream.GetDouble();
    const bool stripTrailingZeros = stream.GetBool();
    const bool verticalAxisFlipped = stream.GetBool();
    const bool showGlobalCoordinates = stream.GetBool();
    const double scale = stream.GetDouble();
    const RGBColor background = stream.GetRGBColor();
    const bool hasThinLine = stream.GetBool();
    const double thinLine = stream.GetDouble();
    const qint16 printColorHandling = stream.GetSInt16();
    const bool showDrawingPreview = stream.GetBool();
    CheckReading(stream);

    drawing.objectSnap = objectSnap;
    drawing.gridSnap = gridSnap;
    // The grid snap is kept in three places, the drawing and both units, which must agree.
    drawing.defaultUnits.SetGridSnap(gridSnap);
    drawing.effectiveUnits.SetGridSnap(gridSnap);
    drawing.snapAllVisibleLayers = snapAllVisibleLayers;
    drawing.constrainAngles = constrainAngles;
    drawing.nudgeAmount = nudgeAmount;
    drawing.stripTrailingZeros = stripTrailingZeros;
    drawing.verticalAxisFlipped = verticalAxisFlipped;
    drawing.showGlobalCoordinates = showGlobalCoordinates;
    drawing.defaultUnits.SetScale(scale);
    drawing.customBackgroundColor = TGSharedResource<TGColor>(TGColor(ColorWithRGBColor(background)));
    // The width is read from the stream even if the flag is false, but then 0.1 is used.
    drawing.minimumThinLine = hasThinLine ? thinLine : kThinnestLine;
    drawing.printColorHandling = printColorHandling;
    drawing.showDrawingPreview = showDrawingPreview;
}

// Dimensions, windows, hatches, nudges

void PutTools(TGDB& db, Drawing& drawing, TGStreamBase& stream)
{
    // No count is written, so the number of dimension defaults is part of the format. Another
    // number would shift all fields after them.
    for (const DimDefaults& defaults : drawing.toolSettings.dimDefaults)
        stream.PutUInt16(defaults.Flags());
    // The format has no mark for missing window positions, so the drawing gets a new object for
    // them here.
    if (!drawing.windowPositionData)
        drawing.windowPositionData = std::make_shared<WindowPositionData_>();
    drawing.windowPositionData->Put(stream, &db);
    PutHatchTable(drawing.hatchTable, stream);
    stream.PutUInt32(quint32(drawing.nudgeStrings.size()));
    for (const QString& text : drawing.nudgeStrings)
        stream.PutPStr(text);
}

void GetNudgeStrings(Drawing& drawing, TGStreamBase& stream)
{
    const quint32 count = stream.GetUInt32();
    // Checked before the loop, which would otherwise run as often as a damaged count says.
    if (!stream.CheckCount(count))
        throw std::runtime_error("corrupt nudge texts");
    QStringList texts;
    for (quint32 i = 0; i < count; ++i)
        texts.append(LengthInOwnNotation(stream.GetPStr()));
    CheckReading(stream);
    drawing.nudgeStrings = texts;
}

void GetTools(TGDB& db, Drawing& drawing, TGStreamBase& stream)
{
    const qint64 version = stream.streamVersion;
    // These two fields are at the end of what PutSnapSettings writes.
    if (version >= kStripLeadingZeros)
        drawing.stripLeadingZeros = stream.GetBool();
    if (version >= kDimTextOffset)
        drawing.dimTextVertOffset = stream.GetDouble();
    auto& dimDefaults = drawing.toolSettings.dimDefaults;
    for (std::size_t i = 0; i < dimDefaults.size(); ++i) {
        // Before version 46 the flags are in the collection, so GetDocument must have run.
        if (version >= kDimensionFlags)
            dimDefaults[i].SetFlags(stream.GetUInt16());
        else
            dimDefaults[i].GetFlagsPatch(&drawing.collection, int(i));
    }
    if (version >= kWindowsAndHatches) {
        // A new object, so that the present window positions survive if reading fails.
        const auto windows = std::make_shared<WindowPositionData_>();
        windows->Get(stream);
        CheckReading(stream);
        drawing.windowPositionData = windows;
        db.SetHatchTable(GetHatchTable(stream));
    }
    if (version < kDimensionFlags)
        drawing.ruler->GetPatch(&drawing.collection);
    if (version >= kNudgeStrings)
        GetNudgeStrings(drawing, stream);
}

// The end of the body

void PutPage(TGDB& db, const Drawing& drawing, TGStreamBase& stream)
{
    stream.PutTGRect(db.DrawingRect());
    stream.PutBool(drawing.marginsOn);
    stream.PutBool(drawing.wholePrintPages);
    if (stream.streamVersion >= kDrawingSizeName)
        stream.PutQString(drawing.drawingSizeName.isNull() ? QStringLiteral("") : drawing.drawingSizeName);
    PutAttributeStyles(&db, stream);
    stream.PutBool(drawing.addAndSubtractConstrainAngles);
    stream.PutBool(drawing.useDefaultConstrainAngles);
    stream.PutBool(drawing.useCustomConstrainAngles);
}

void GetPage(TGDB& db, Drawing& drawing, TGStreamBase& stream)
{
    const qint64 version = stream.streamVersion;
    // Skipped, although PutPage writes the drawing's rectangle here.
    if (version >= kMarginsRect)
        stream.GetTGRect();
    if (version >= kPages) {
        const bool marginsOn = stream.GetBool();
        const bool wholePrintPages = stream.GetBool();
        CheckReading(stream);
        drawing.marginsOn = marginsOn;
        drawing.wholePrintPages = wholePrintPages;
    }
    if (version >= kDrawingSizeName) {
        const QString name = stream.GetQString();
        CheckReading(stream);
        drawing.drawingSizeName = name;
    }
    if (version >= kAttributeStyles)
        GetAttributeStyles(&db, stream);
    // The operators decide whether a byte is read at all. Before version 32 nothing is read, and
    // the switches become false, true and false. Since then, all three are read, in this order.
    const bool hasSwitches = version >= kAngleSwitches;
    const bool addAndSubtract = hasSwitches && stream.GetBool();
    const bool useDefault = !hasSwitches || stream.GetBool();
    const bool useCustom = hasSwitches && stream.GetBool();
    CheckReading(stream);
    drawing.addAndSubtractConstrainAngles = addAndSubtract;
    drawing.useDefaultConstrainAngles = useDefault;
    drawing.useCustomConstrainAngles = useCustom;
}

} // namespace

void PutSettings(TGDB& db, TGSimpleStream& stream)
{
    Drawing& drawing = *db.Impl();
    PutSizes(drawing, stream);
    PutUnits(db, stream);
    PutDisplay(db, drawing, stream);
    PutDocument(db, drawing, stream);
    PutPairMap(drawing, stream);
    PutSnapSettings(drawing, stream);
    PutTools(db, drawing, stream);
    // The font table must end between the tools and the page, where GetSettings expects it.
    stream.EndFontMapPut();
    PutPage(db, drawing, stream);
}

void GetSizes(TGDB& db, TGSimpleStream& stream)
{
    Drawing& drawing = *db.Impl();
    // Gives the default units a usable start before anything is read that could throw. The ruler
    // must already be loaded.
    TakeRulersUnits(drawing, drawing.ruler->StoredScale());
    GetSizes(db, drawing, stream);
}

void GetSettings(TGDB& db, TGSimpleStream& stream)
{
    Drawing& drawing = *db.Impl();
    const std::optional<Units> units = GetUnits(db, stream);
    // The guard settles the units even if a later group throws. It is created after GetUnits
    // because it needs the result.
    const auto finish = qScopeGuard([&] { SettleUnits(drawing, units, stream); });
    GetDisplay(db, drawing, stream);
    GetDocument(db, drawing, stream);
    if (stream.streamVersion >= kSnapSettings) {
        GetPairMap(drawing, stream);
        GetSnapSettings(drawing, stream);
    } else {
        // Older files have no such fields; their snap settings come from the collection that
        // GetDocument has just read.
        GetSnapInformation(&db, drawing.collection, long(stream.streamVersion));
    }
    GetTools(db, drawing, stream);
    if (stream.FontMap())
        stream.EndFontMapGet();
    GetPage(db, drawing, stream);
}
