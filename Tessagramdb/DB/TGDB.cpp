/*
 * Creates, identifies and destroys drawings, and connects each one with its document. The contents
 * live in the private impl, whose constructor fills in the defaults before the drawing gets its
 * first layer and is announced as new. Members check ValidScribble() before they touch the impl,
 * directly or through Document(), so that a call on None() returns a default. Destruction runs in
 * a fixed order: observers are told while the drawing is intact, then the global references are
 * released, and the contents go last. The static functions search the open documents for a drawing
 * or its identifier.
 */
#include "Tessagramdb/DB/TGDB.h"

#include "Platform/Clock.h"
#include "Platform/PrintInfo.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/Tables/AttributeTablesFile.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QLocale>

#include <numbers>
#include <utility>

namespace {

// Marks a usable drawing. None() has 0 instead, and the destructor sets 0 as well.
constexpr std::uint64_t kScribble = 0x5447444241A11CE5;

TGPtr<TGDB> gBeingInitialized;

// Returns the first open document that the predicate accepts, in the order of OpenDocuments(), or
// null.
template <typename Matches>
TGPtr<TGDBDocument> FirstDocument(Matches matches)
{
    for (TGDBDocument* document : TGDBDocument::OpenDocuments())
        if (matches(*document))
            return document;
    return nullptr;
}

} // namespace

// Making and destroying

TGDB::TGDB(TGDBDocument* document) : mScribble(kScribble)
{
    // During this call mScribble is already valid but mImpl is still null. The constructor of impl
    // must therefore not call members of the drawing that read mImpl.
    mImpl = std::make_unique<impl>(this, document);
    PostStateChangeNotification__(QStringLiteral("TGDBWillNewNotification"));
    // Observers of the first notification run before this layer is added. Those of the second find
    // the layer and a saved view.
    NewLayer();
    SavePreviousView();
    PostStateChangeNotification__(QStringLiteral("TGDBDidNewNotification"));
}

// With neither mark nor impl, this object fails ValidScribble(), and its destructor returns at
// once.
TGDB::TGDB(NoDrawing) : mScribble(0), mID(TGUUID::Zero()) {}

TGDB::~TGDB()
{
    if (!mImpl)
        return;
    // Observers can still read the whole drawing here.
    PostStateChangeNotification__(QStringLiteral("TGDBWillDeleteNotification"));
    // The three comparisons need pointers that still refer to this drawing, so they come before
    // TurnPtrsNull().
    if (CurrentSymbolDB() == this)
        SetCurrentSymbol(nullptr, TGObject());
    if (gBeingInitialized == this)
        gBeingInitialized = nullptr;
    if (ActiveDrawingWindow() == this)
        SetActiveDrawingWindow(nullptr);
    // Comes before the impl is destroyed, so that code running during its destruction does not
    // reach a half-destroyed drawing through a TGPtr.
    TurnPtrsNull();
    mImpl.reset();
    mScribble = 0;
}

TGDB& TGDB::None()
{
    static TGDB none{NoDrawing()};
    return none;
}

bool TGDB::ValidScribble() const
{
    if (mScribble == kScribble)
        return true;
    // None() is the normal target of a null TGPtr, so it fails without a log entry.
    if (this != &None())
        TGLogError("TGDB is invalid - scribble mismatch");
    return false;
}

TGPtr<TGDB> TGDB::DBBeingInitialized()
{
    return gBeingInitialized;
}

void TGDB::SetDBBeingInitialized(TGPtr<TGDB> db)
{
    gBeingInitialized = db;
}

TGUUID TGDB::ID() const
{
    return ValidScribble() ? mID : TGUUID();
}

const void* TGDB::DBValue() const
{
    return ValidScribble() ? this : nullptr;
}

// Private data

TGDB::impl::impl(TGPtr<TGDB> db, TGPtr<TGDBDocument> document)
    : db(db), document(document), lastSnap(db, TGPoint())
{
    if (document)
        documentType = int(document->DocumentKind());
    else
        TGLogInfo("TGDB instantiated with no document");

    // These lists belong to no layer, so they get their owner here.
    for (TGObjectList* list : {&symbols, &guideLines})
        list->SetOwner(db);
    selectionInfo = std::make_unique<TGSelectionInfo>(nullptr);

    const bool metric = QLocale().measurementSystem() != QLocale::ImperialUSSystem; // Britain draws in meters
    defaultUnits = metric ? TGUnitRecord(kCentimetres, 4) : TGUnitRecord(kFeetAndInches, 5);
    // Must be set before the ruler is made, which receives its address, and before the nudge text
    // is formatted with it.
    effectiveUnits = defaultUnits;
    ruler = std::make_unique<RulerRec>(&effectiveUnits);
    ruler->SetDB(db);

    using std::numbers::pi;
    // In radians: 30, 45, 60 and 90 degrees. The other five entries start as 0.
    constrainAngles = {pi / 6, pi / 4, pi / 3, pi / 2, 0, 0, 0, 0, 0};

    // A new drawing is as large as the printable area of a page, and the view rectangle covers all
    // of it.
    drawingSize = canvasSize = PrintableSize();
    viewRect = TGRect(0, 0, drawingSize.h, drawingSize.v);
    drawingSizeName = LocalizedText(QStringLiteral("Custom"));
    customBackgroundColor = kWhiteColor();
    // A new drawing counts its age since the last save from its creation.
    lastSaveTime = Platform::Time();
    IPCDB();

    nudgeString = UnitsToString(effectiveUnits, nudgeAmount);
    // Adds the zero before a leading decimal point, so ".25" becomes "0.25". The list of nudge
    // texts then starts with this one entry.
    if (nudgeString.startsWith(QLatin1Char('.')))
        nudgeString.prepend(QLatin1Char('0'));
    nudgeStrings = {nudgeString};

    // Both pointers share one handler at first. Only `editHandler` is meant to be replaced while
    // something else is edited.
    defaultEditHandler = editHandler = MakeDefaultEditHandler(db);

    undoSteps = TGUserDefaults::MaxUndos();
    undoStepsObserver = Platform::NotificationCenter::Default().Observe(
        TGUserDefaults::_MaxUndos_ChangeNotification, [this](const Platform::Notification&) {
            // std::exchange() stores the new maximum and passes on the old one. If the preference
            // goes from 20 to 50, AdjustUndoNums() receives 20 while undoSteps is already 50.
            AdjustUndoNums(this->db, std::exchange(undoSteps, TGUserDefaults::MaxUndos()));
        });

    // Each timer fires once per start and posts the rectangle gathered until then. The timers are
    // members of impl, so their connections end with it and the captured `this` stays valid.
    drawingTimer.setSingleShot(true);
    selectionTimer.setSingleShot(true);
    QObject::connect(&drawingTimer, &QTimer::timeout, [this] {
        PostGathered(pendingDrawingRect, drawingTimer, kInvalDrawingRectNotification);
    });
    QObject::connect(&selectionTimer, &QTimer::timeout, [this] {
        PostGathered(pendingSelectionRect, selectionTimer, kInvalSelectionRectNotification);
    });
}

TGDB::impl::~impl() = default;

void TGDB::impl::IPCDB()
{
    // The negative origin starts the view one ruler width and height before the drawing's zero
    // point. With rulers of 20 and 15, it is (-20, -15).
    previousView.SetOrigin(TGPoint(-RulerWidth(), -RulerHeight()));
    previousView.SetZoom(1);
    previousView.SetName(LocalizedText(QStringLiteral("Previous View")));

    arrowTable = CreateDefaultTable<TGLineEndType>(kArrowTableKey);
    colorTable = CreateDefaultTable<TGColor>(kColorTableKey);
    dashTable = CreateDefaultTable<TGDashedLine>(kDashTableKey);
    patternTable = CreateDefaultTable<TGPattern>(kPatternTableKey);
    penTable = CreateDefaultTable<TGPenRecord>(kPenTableKey);
    hatchTable = CreateDefaultTable<TGHatchRecord>(kHatchTableKey);
    attributeStylesTable = CreateDefaultTable<TGAttributeStyle>(kAttrStylesTableKey);
    // The two styles differ only in their font family.
    for (const char* family : {"Arial", "Helvetica"})
        textStyles.push_back(TGTextStyleRecord(QString::fromLatin1(family), 12, 0, kBlackColor(), {}, 1));
}

// Documents

TGPtr<TGDBDocument> TGDB::Document() const
{
    if (!ValidScribble())
        return nullptr;
    // A document that was set explicitly takes precedence. Otherwise the open documents are
    // searched, which finds only one with a canvas.
    return mImpl->document ? mImpl->document : FindDrawingDocument(const_cast<TGDB*>(this));
}

void TGDB::SetDocument(TGPtr<TGDBDocument> document)
{
    if (ValidScribble())
        mImpl->document = document;
}

TGPtr<TGDBCanvas> TGDB::Canvas() const
{
    if (!ValidScribble())
        return nullptr;
    // Searches the open documents and ignores the one from SetDocument(), so the canvas comes from
    // a document that is open and shows this drawing.
    const TGPtr<TGDBDocument> document = FindDrawingDocument(const_cast<TGDB*>(this));
    return document ? document->DrawingCanvas() : nullptr;
}

Platform::UndoManager* TGDB::UndoManager() const
{
    const TGPtr<TGDBDocument> document = Document();
    return document ? document->UndoManager() : nullptr;
}

int TGDB::DocumentType() const
{
    // Determined once, when the drawing is made. SetDocument() does not update it.
    return ValidScribble() ? mImpl->documentType : 0;
}

QVariantMap& TGDB::DocumentDictionary()
{
    static QVariantMap none;
    // The fallback map is emptied on each such call, so entries written for an invalid drawing
    // don't turn up in the next one.
    return ValidScribble() ? mImpl->documentDictionary : none = {};
}

QString TGDB::GetFileName() const
{
    const TGPtr<TGDBDocument> document = Document();
    const QString name = document ? document->DisplayName() : QString();
    return name.isNull() ? QStringLiteral("") : name;
}

QWidget* TGDB::Window() const
{
    const TGPtr<TGDBDocument> document = Document();
    return document ? document->Window() : nullptr;
}

TGPtr<TGDBDocument> TGDB::FindDocument(TGPtr<TGDB> db)
{
    // A document without a drawing would match a null argument, because its DB() is null too.
    if (!db)
        return nullptr;
    return FirstDocument([&](TGDBDocument& document) { return document.DB() == db; });
}

TGPtr<TGDBDocument> TGDB::FindDocument(const TGUUID& id)
{
    // DB() is tested first, since the ID() of an absent drawing is a default TGUUID, which could
    // equal the one sought.
    return FirstDocument([&](TGDBDocument& document) { return document.DB() && document.DB()->ID() == id; });
}

TGPtr<TGDBDocument> TGDB::FindDrawingDocument(TGPtr<TGDB> db)
{
    if (!db)
        return nullptr;
    return FirstDocument(
        [&](TGDBDocument& document) { return document.DrawingCanvas() && document.DB() == db; });
}

TGPtr<TGDBDocument> TGDB::FindDrawingDocument(const TGUUID& id)
{
    return FirstDocument([&](TGDBDocument& document) {
        return document.DrawingCanvas() && document.DB() && document.DB()->ID() == id;
    });
}

TGPtr<TGDB> TGDB::DBFromDocument(TGPtr<TGDBDocument> document)
{
    return document ? document->DB() : nullptr;
}

// Unsaved changes

void TGDB::NoteChange()
{
    if (ValidScribble())
        mImpl->changedSinceSave = true;
}

bool TGDB::ChangedSinceSave() const
{
    // An invalid drawing reports no changes, so it gives no reason to save.
    return ValidScribble() && mImpl->changedSinceSave;
}
