#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/DB/SnapState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGEdgeInsets.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Files/PreviewPicture.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Layers/TGSheet.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Snap/SnapRecord.h"

#include <QPointer>
#include <QTimer>

#include <map>
#include <optional>
#include <set>

/// The private data of a drawing. Only for the files that implement TGDB.
struct TGDB::impl
{
    explicit impl(TGPtr<TGDB> db, TGPtr<TGDBDocument> document);
    ~impl();

    TGPtr<TGDB> db;
    TGPtr<TGDBDocument> document;
    TGCollection collection; ///< items of old drawings
    QVariantMap documentDictionary;
    int documentType = 0;
    bool changedSinceSave = false;

    // Notifications and redraw
    bool notificationInProgress = false;
    bool invalAtOnce = true;
    bool invalEnabled = true;
    bool alwaysInvalidateUI = false;
    TGRect pendingDrawingRect;
    TGRect pendingSelectionRect;
    QTimer drawingTimer;
    QTimer selectionTimer;
    /// Counts the requests to redraw, including those made while redrawing is disabled.
    unsigned long redrawCount = 0;

    // Objects
    TGUndoRecord undo;
    int undoSteps; ///< the number of steps that the preference allowed when `undo` was last updated
    Platform::NotificationObserver undoStepsObserver;
    std::optional<OpenGesture> gesture;
    unsigned long stepsOpened = 0;
    long keyStep = 0; ///< the step made by the key that is being held, or 0
    /// The memory that each step needs for undo, by its number, in the units of ObjectWeight().
    std::map<long, double> stepWeights;
    long lastForgotten = -1; ///< steps up to this one were discarded to save memory
    /// Set after reading a file, whose step numbers do not match this drawing's steps.
    bool resetUndosAtCommit = false;
    /// Steps that moved objects from a layer that no longer exists, so they can't be undone.
    std::set<long> stepsOffGoneLayers;
    std::shared_ptr<std::vector<std::shared_ptr<TGLayer>>> layers =
        std::make_shared<std::vector<std::shared_ptr<TGLayer>>>();
    unsigned long currentLayer = 0;
    std::weak_ptr<TGLayer> measuredLayer; ///< while a StLayerOfList exists, the layer whose scale is used
    struct LayerState
    {
        bool visible, gray, transparent, locked, printable, snapable;
    };
    unsigned long savedCurrentLayer = 0;
    std::vector<LayerState> savedLayerStates;
    QVariantMap layerIDMap;
    TGObjectList symbols;
    std::vector<TGSymbolDataRef> symbolReadList;
    long selectedSymbol = -1;
    TGObjectList guideLines;
    struct GroupEdit
    {
        TGObjectSpec closed; ///< a copy of the closed group, created in the step that opened it
        bool wasLocked;
        TGObjectList layer;
        TGUUID regrouped = TGUUID::Zero(); ///< the group that was created when editing ended
        bool isOpen = true;
    };
    /// In the order in which they were opened, including closed ones that undo or redo can reopen.
    std::vector<GroupEdit> groupEdits;
    std::vector<TGSheet> sheets;
    TGUUID currentSheet;
    bool selectionInfoValid = false;
    std::unique_ptr<TGSelectionInfo> selectionInfo;

    // Units and scale
    TGUnitRecord defaultUnits;
    TGUnitRecord effectiveUnits;
    QString scaleString = QStringLiteral("1 : 1");
    std::unique_ptr<RulerRec> ruler;
    double nudgeAmount = 1;
    EAccuracy nudgeAccuracy = 5;
    QString nudgeString;
    QStringList nudgeStrings;
    bool verticalAxisFlipped = false;
    bool stripTrailingZeros = true;
    bool stripLeadingZeros = true;
    bool showGlobalCoordinates = false;
    TGPoint globalCoordinatePt;

    // Snapping and constraining
    bool gridSnap = true;
    bool objectSnap = true;
    bool snapAllVisibleLayers = true;
    std::vector<double> constrainAngles;
    std::vector<double> temporaryConstrainAngles;
    bool addAndSubtractConstrainAngles = false;
    bool useDefaultConstrainAngles = true;
    bool useCustomConstrainAngles = false;
    unsigned long snapGeneration = 0;
    std::optional<SnapRequest> lastSnapRequest;
    SnapRecord lastSnap;
    TGPoint snappedPt;
    TGPoint unsnappedPt;
    std::vector<TGPoint> temporarySnapPoints;
    TGPoint lastClick;
    EndOfEntry endOfEntry;

    // Views, sizes, printing
    double zoom = 1;
    TGPoint drawingSize;
    TGPoint canvasSize;
    TGRect viewRect;
    TGPoint windowPosition;
    std::shared_ptr<WindowPositionData_> windowPositionData;
    QString drawingSizeName;
    std::vector<ViewRec> views;
    ViewRec previousView;
    bool usePrinterPages = false;
    bool usePrinterMargins = true;
    bool marginsOn = false;
    bool wholePrintPages = true;
    bool cropMarks = false;
    bool dateStamp = false;
    short printColorHandling = 1;

    // Display
    bool wysiwyg = true;
    bool sidebarVisible = true;
    bool guidelinesVisible = true;
    bool showPosition = true;
    int positionMode = 1;
    double minimumThinLine = 0.1;
    bool useCustomBackgroundColor = false;
    TGSharedResource<TGColor> customBackgroundColor;
    bool showDrawingPreview = true;
    PreviewPicture previewPicture;
    bool beenSaved = false;
    bool wasReadWhole = true;
    double lastSaveTime = 0;

    // Tables
    TGTableRef<TGPattern> patternTable;
    TGTableRef<TGColor> colorTable;
    TGTableRef<TGPenRecord> penTable;
    TGTableRef<TGLineEndType> arrowTable;
    TGTableRef<TGDashedLine> dashTable;
    TGTableRef<TGHatchRecord> hatchTable;
    TGTableRef<TGAttributeStyle> attributeStylesTable;
    std::vector<TGTextStyleRecord> textStyles;
    MiscPalSettings toolSettings;
    TGTextStyleRecord currentTextAttributes;
    TGDimensionSettings dimensionSetup;
    double dimTextVertOffset = 0;

    // Edit bar
    std::shared_ptr<::EditHandler> defaultEditHandler;
    std::shared_ptr<::EditHandler> editHandler;
    QPointer<QWidget> editTitleField;
    std::vector<QPointer<QWidget>> editViewLabels;
    std::vector<QPointer<QWidget>> editViewEditFields;

    // Time log
    std::string log;
    bool logOn = true;
    double logStartTime = 0;
    double logTotalTime = 0;

    // Unused, but read from files and saved again
    int legacyItemValue = 6;
    bool streamFlag1 = false;
    bool streamFlag2 = false;
    std::map<quint32, quint32> pairMap;

    /// Posts the collected rectangles as one, and clears them.
    void PostGathered(TGRect& pending, QTimer& timer, const QString& name) const;

    Platform::PrintInfo& PrintInfo() const;
    TGPoint PaperSize() const;
    TGEdgeInsets PrintMargins() const;
    void SetPrintMargins(const TGEdgeInsets& margins);
    TGRect PrintableRect() const;
    TGPoint PrintableSize() const;

private:
    /// Sets the defaults of a new drawing, including its tables.
    void IPCDB();
};
