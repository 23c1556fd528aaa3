#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/DB/TGDBApplication.h"
#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Lists/TGObjectList.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QString>
#include <QStringList>
#include <QVariantMap>

#include <memory>
#include <string>
#include <vector>

class EditHandler;
class MiscPalSettings;
class QLabel;
class QWidget;
class RulerRec;
class TGAttributeStyle;
class TGDashedLine;
class TGDimensionSettings;
class TGFileTranslatorBase;
class TGHatchRecord;
class TGLineEndType;
class TGPattern;
class TGPenRecord;
class TGSelectionInfo;
class TGSheet;
class TGSimpleStream;
class TGStrokeworks;
class TGSymbolDataRef;
class TGTextStyleRecord;

class ViewRec;
class WindowPositionData_;
struct SnapRecord;
struct TGEdgeInsets;
template <typename T>
class SharedResourceTable;

template <typename T>
using TGTableRef = std::shared_ptr<SharedResourceTable<T>>;

/// The current undo step, and the last step that redo can reach.
struct TGUndoRecord
{
    long current = 0;
    long top = 0;
};

/// What is printed.
enum class TGPrintSource : int { drawing = 0, selection = 1, window = 2 };

/// The drawing of one document: its layers and objects, undo steps, tables and settings.
///
/// Objects must only be changed in undo steps. SetUndo() or a similar function opens a step. Objects are then
/// added, deleted with TGObject::VirtualDelete(), or changed in the copies that the step has made of them.
/// Changes are announced by notifications, with the drawing as their sender and under "TGDB" in the payload.
/// A TGGesture combines everything that happens during its lifetime into one step.
///
/// A member that is called on a missing drawing logs the caller and returns a default: false, 0, 1 for zooms
/// and scales, an empty handle, or the null rectangle.
class TGDB : public TGPtrTarget<TGDB>
{
public:
    explicit TGDB(TGDBDocument* document = nullptr);
    virtual ~TGDB();
    TGDB(const TGDB&) = delete;
    TGDB& operator=(const TGDB&) = delete;

    /// The drawing that a null TGPtr refers to. It has no content, and every member returns its default.
    static TGDB& None();
    /// Returns false for None() and for a deleted drawing. The latter is logged.
    bool ValidScribble() const;

    static TGPtr<TGDB> DBBeingInitialized();
    static void SetDBBeingInitialized(TGPtr<TGDB> db);

    TGUUID ID() const;
    /// The sender of this drawing's notifications.
    const void* DBValue() const;

    // Document

    TGPtr<TGDBDocument> Document() const;
    void SetDocument(TGPtr<TGDBDocument> document);
    TGPtr<TGDBCanvas> Canvas() const;
    Platform::UndoManager* UndoManager() const;
    int DocumentType() const;
    /// Saved with the drawing. New settings of a drawing go here, each under its own key: older programs open
    /// the file and keep what they don't know. They refuse a file with a new FormatVersion.
    QVariantMap& DocumentDictionary();
    QString GetFileName() const;
    std::shared_ptr<TGFileTranslatorBase> Translator() const;
    void UpdateChangeCount(TGDocumentChange change);
    QWidget* Window() const;

    static TGPtr<TGDBDocument> FindDocument(TGPtr<TGDB> db);
    static TGPtr<TGDBDocument> FindDocument(const TGUUID& id);
    /// Only find documents with a canvas.
    static TGPtr<TGDBDocument> FindDrawingDocument(TGPtr<TGDB> db);
    static TGPtr<TGDBDocument> FindDrawingDocument(const TGUUID& id);
    static TGPtr<TGDB> DBFromDocument(TGPtr<TGDBDocument> document);

    /// Marks the drawing as changed since it was saved. SetBeenSaved(true) clears the mark.
    void NoteChange();
    bool ChangedSinceSave() const;

    // Notifications and redraw

    void PostStateChangeNotification(const QString& name);
    /// Posts every state change once, so that a new window reads all settings.
    void CompleteDocumentSetup();

    /// Despite the name, true means that changed rectangles are posted at once. If false, they are collected
    /// for 0.1 s.
    bool DeferInvalNotifications() const;
    void SetDeferInvalNotifications(bool atOnce);
    /// Returns the previous value.
    bool SetInvalEnabled(bool enabled);
    bool AlwaysInvalidateUI() const;
    bool SetAlwaysInvalidateUI(bool always);

    void PostInvalDrawingRectNotification(const TGRect& rect);
    void PostInvalSelectionRectNotification(const TGRect& rect);
    void ScheduleInvalDrawingTimer();
    void ScheduleInvalSelectionTimer();
    void InvalDrawingRect(const TGRect& rect);
    /// Must be called when drawings are displayed differently, for example with other colors.
    void ForgetPreviewPicture();
    void InvalObject(const TGObjectSpec& object);
    void InvalObject(const TGObject* object);
    void InvalWindow();
    void RedrawNow() { InvalWindow(); }
    void InvalRuler();
    void InvalSelection();
    void InvalSelectionBuffer();
    void InvalSelectionBuffer(const TGRect& rect);
    void InvalSelectionBuffer(const TGObject* object);
    TGRect SelectedPixelBounds() const;
    TGRect SelectedExtents() const;

    // Layers

    /// Returns the vector that the drawing uses, not a copy.
    std::shared_ptr<std::vector<std::shared_ptr<TGLayer>>> Layers() const;
    unsigned long LayerCount() const;
    std::shared_ptr<TGLayer> GetLayer(unsigned long index) const;
    std::shared_ptr<TGLayer> CurrentLayer() const;
    unsigned long CurrentLayerIndex() const;
    /// Makes the layer current and updates the effective units.
    std::shared_ptr<TGLayer> SetCurrentLayerIndex(unsigned long index);
    /// Changes only the index. The caller must update the effective units.
    void SetCurrentLayerIndex__(unsigned long index);
    /// Makes the layer current as the user does: ends group editing, shows the layer and posts a
    /// notification. A locked layer does not become current.
    std::shared_ptr<TGLayer> ChangeCurrentLayer(unsigned long index);
    std::shared_ptr<TGLayer> ChangeCurrentLayer(const TGUUID& id);
    std::shared_ptr<TGLayer> ChangeCurrentLayer(std::shared_ptr<TGLayer> layer);
    /// Returns a value with all bits set if there is no such layer.
    unsigned long FindLayerIndex(const TGUUID& id) const;
    unsigned long FindLayerIndex(const QString& name) const;
    std::shared_ptr<TGLayer> FindLayer(const QString& name) const;
    bool FindMatchingLayer(const TGObjectList& list, unsigned long& index) const;
    /// Appends a layer. AddLayer() also makes it current.
    std::shared_ptr<TGLayer> NewLayer();
    std::shared_ptr<TGLayer> AddLayer();
    std::shared_ptr<TGLayer> AddLayer(const QString& name);
    std::shared_ptr<TGLayer> AddLayer(std::shared_ptr<TGLayer> layer);
    /// If all bits of the index are set, deletes the current layer.
    void DeleteLayer(unsigned long index, bool confirm);
    void SwapLayer(unsigned long a, unsigned long b);
    bool PurgeEmptyLayers();
    void SaveLayerState();
    void RestoreLayerState();
    void ShowHideAllLayers(bool show);
    void ToggleLayerVisibilty(unsigned long index);
    /// Maps the old layer numbers of the stream being read, as text, to the new identifiers.
    QVariantMap& LayerIDMap();
    TGObjectList CurrentList() const;
    double EffectiveScaleForList(const TGObjectList& list) const;
    /// Deletes everything except for settings and guide lines.
    void Clear();

    using LayerCallbackFilter = bool (*)(TGPtr<TGDB>, std::shared_ptr<TGLayer>, bool& stop);
    using LayerAction = void (*)(TGPtr<TGDB>, std::shared_ptr<TGLayer>, bool& stop);
    using ObjectCallbackFilter = bool (*)(TGPtr<TGDB>, TGObjectSpec&, bool& stop);
    using ObjectAction = void (*)(TGPtr<TGDB>, TGObjectSpec&, bool& stop);
    void for_each_object(LayerCallbackFilter layers, ObjectCallbackFilter objects, ObjectAction action,
                         bool pollAbort);
    void for_each_object_reverse(LayerCallbackFilter layers, ObjectCallbackFilter objects,
                                 ObjectAction action, bool pollAbort);
    void for_each_layer(LayerCallbackFilter layers, LayerAction action, bool pollAbort);
    void for_each_layer_reverse(LayerCallbackFilter layers, LayerAction action, bool pollAbort);

    // Sheets, group editing

    std::vector<TGSheet>& Sheets();
    void SelectSheet(unsigned long index);
    TGUUID CurrentSheet() const;
    void SetCurrentSheet(const TGUUID& sheet);
    bool EnterGroupEdit(TGObjectSpec group);
    void ExitGroupEdit();
    void ExitGroupEditing();
    bool GroupEditingActive() const;

    // Symbols and guide lines

    TGObjectList SymbolList() const;
    void SetSymbolList(TGObjectList list);
    void AddSymbol(TGSymbolDataRef symbol);
    void DeleteSymbol(unsigned long index);
    /// Returns -1 if none is selected.
    long SelectedSymbolIndex() const;
    void SetSelectedSymbolIndex(unsigned long index);
    void ClearReadList();
    std::vector<TGSymbolDataRef>* SymbolDataReadList();
    TGObjectList GuideLineList() const;
    void SetGuideLineList(TGObjectList list);
    bool HasGuideLines() const;
    bool HasGuideGrids() const;

    // Undo

    TGUndoRecord& UndoRec();
    /// Opens an undo step.
    void SetUndo();
    /// Closes the current undo step without opening a new one for the user.
    void ClearUndo();
    void Commit();
    void SetNextUndo();
    void ClearOldUndos();
    void ClearOldObj(TGObject* object);
    void ResetAllUndos();
    void Compact();
    long FindLastUndo() const;
    long FindFirstUndo() const;
    void Undo();
    void Redo();
    bool UndoAvailable() const;
    bool RedoAvailable() const;
    /// Opens a step and replaces the object with a copy, which the caller can change through the same spec.
    void SetObjectUndo(const TGObjectSpec& object);
    /// Open a step and replace all accepted objects, or all selected ones, with copies.
    void SetFilteredUndo(TGObjectTest objects, TGLayerFilter layers);
    void SetSelectUndo();
    void DeleteUndoSelected();
    void SetUndoActionName(const QString& name);
    void InvalSelectionInfo();
    /// Counts the objects that are not deleted, including members of groups.
    unsigned long CountWindow() const;
    unsigned long CountDeleted() const;
    void printCount(const QString& where) const;

    // Selection

    void SelectAll();
    void UnselectAll(bool updateEditBar = true);
    void SelectInverse();
    void SelectNext(bool forward);
    void SelectAdjoining();
    unsigned long CalcSelectNum() const { return CountSelected(); }
    TGRect CalcSelectBounds() const { return SelectedBounds(); }
    unsigned long CountSelected() const;
    TGRect SelectedBounds() const;
    bool FirstSelectedObj(TGObjectSpec& object) const;
    unsigned long NumberOfObjects(TGObjectTest objects, TGLayerFilter layers) const;
    unsigned long CountObjectsSatisfyingFilter(TGObjectTest objects, TGLayerFilter layers) const;
    void GetObjBounds(TGRect& bounds, unsigned long& count, TGObjectTest objects, TGLayerFilter layers) const;
    TGRect ObjectExtents() const;
    TGRect ObjectExtents(TGLayerFilter layers, TGObjectTest objects) const;
    TGRect ObjectBounds(TGLayerFilter layers, TGObjectTest objects) const;
    TGSelectionInfo* GetSelectionInfo();
    void SetSelectionInfo(TGSelectionInfo* info);
    void UpdateSelectionPresentation();
    /// Return true if nothing is locked. Otherwise they ask the user, and unlock the objects or the layer if
    /// the user agrees.
    bool UnlockedOrModifyPermissionGranted();
    bool UnlockLayerOrModifyPermissionGranted(std::shared_ptr<TGLayer> layer);

    // Commands on the selection

    void OffsetSelection(const TGPoint& offset);
    void MapSelection(const TGRect& from, const TGRect& to);
    void ScaleSelection(bool aboutCenter, double horizontal, double vertical, TGPoint center);
    void DuplicateSelection();
    void AlignObjectSidesCommand(long side);
    void AlignToGridCommand();
    void FlipHorizontalCommand();
    void FlipVerticalCommand();
    void GroupSelected();
    void UngroupSelected();
    void CreateSymbolFromSelection();
    void CreateSymbolFromClipboard(TGPtr<TGDB> clipboard);
    void CopyCommand(TGPtr<TGDB> clipboard);
    void CutCommand(TGPtr<TGDB> clipboard);
    void PasteCommand(TGPtr<TGDB> clipboard);
    void BringToFront();
    void SendToBack();
    void BringForward();
    void SendBackward();
    void MoveSelectionToLayer(unsigned long index);
    void LockSelected();
    void UnlockSelected(bool withUndo);
    void HideSelected();
    void ShowAllObjects();
    void InvertHidden();
    void RemoveGuides(bool lines, bool grids);

    // Snapping and constraining

    TGPoint SnapOrGridPt(const TGPoint& point);
    TGPoint SnapOrGridPt_(const TGPoint& point, bool& aborted);
    TGPoint SnappedPt() const;
    TGPoint UnsnappedPt() const;
    unsigned long CurrentSnapGeneration() const;
    /// Moves the point onto the nearest allowed direction from the anchor.
    void Restrict(TGPoint anchor, TGPoint& point) const;
    TGPoint RestrictedPt(TGPoint anchor, TGPoint point) const;
    /// Moves the point to the opposite corner of a square at the anchor. `side` is the direction of one side.
    void RestrictToSquare(TGPoint anchor, TGPoint& point, TGPoint side = {1, 0}) const;
    static bool ConstrainRequested();
    SnapRecord LastSnap() const;
    SnapRecord& LastSnap_();
    std::vector<TGPoint>& TemporarySnapPoints();
    bool GridSnap() const;
    bool SetGridSnap(bool on);
    bool ObjectSnap() const;
    bool SetObjectSnap(bool on);
    bool SnapAllVisibleLayers() const;
    void SetSnapAllVisibleLayers(bool on);
    std::vector<double> ConstrainAngles() const;
    void SetConstrainAngles(std::vector<double> angles);
    std::vector<double>& TemporaryConstrainAngles();
    bool AddAndSubtractConstrainAngles() const;
    void SetAddAndSubtractConstrainAngles(bool on);
    bool UseDefaultConstrainAngles() const;
    void SetUseDefaultConstrainAngles(bool on);
    bool UseCustomConstrainAngles() const;
    void SetUseCustomConstrainAngles(bool on);

    // Units and scale. The effective ones are those of the current layer or, while a StLayerOfList exists, of
    // the layer that it names.

    TGUnitRecord DefaultUnits() const;
    void SetDefaultUnits(TGUnitRecord units);
    void SetDefaultUnits__(const TGUnitRecord& units);
    TGUnitRecord EffectiveUnits() const;
    TGUnitRecord EffectiveUnits__(unsigned long layer) const;
    TGUnitRecord& mEffectiveUnits();
    void SetEffectiveUnits__(const TGUnitRecord& units);
    double DefaultDrawingScale() const;
    void SetDefaultDrawingScale(double scale);
    double EffectiveScale() const;
    void SetEffectiveScale(double scale);
    void SynchronizeUnitsToLayer(unsigned long from, unsigned long to);
    QString ScaleString() const;
    void SetScaleString(const QString& text);
    double NudgeAmount() const;
    void SetNudgeAmount(double amount);
    EAccuracy NudgeAccuracy() const;
    void SetNudgeAccuracy(EAccuracy accuracy);
    QString NudgeString() const;
    void SetNudgeString(const QString& text);
    QStringList NudgeStrings() const;
    void SetNudgeStrings(const QStringList& texts);
    void UpdateNudgeValue();
    bool StripTrailingZeros() const;
    void SetStripTrailingZeros(bool on);
    bool StripLeadingZeros() const;
    void SetStripLeadingZeros(bool on);
    bool VerticalAxisFlipped() const;
    void SetVerticalAxisFlipped(bool on);
    bool ShowGlobalCoordinates() const;
    bool SetShowGlobalCoordinates(bool on);
    TGPoint GetGlobalCordPt() const;
    TGPoint SetGlobalCordPt(TGPoint origin);
    RulerRec* GetRuler() const;
    void UpdateRulerRec();

    // Views and size

    double Zoom() const;
    double SetZoom(double zoom);
    double MinZoom() const;
    double MaxZoom() const;
    ViewRec GetCurrentView() const;
    ViewRec GetPreviousView() const;
    void SavePreviousView();
    void ShowView(ViewRec view);
    std::vector<ViewRec>& Views();
    TGRect ViewRect() const;
    void SetViewRect(TGRect rect);
    TGPoint GetWindowPos() const;
    void SetWindowPos(const TGPoint& position);
    void RestoreWindowPosition();
    std::shared_ptr<WindowPositionData_> WindowPosition() const;
    TGPoint DrawingSize() const;
    void SetDrawingSize(TGPoint size);
    TGPoint CanvasSize() const;
    void SetCanvasSize(TGPoint size);
    TGRect DrawingRect() const;
    TGRect CanvasRect() const;
    QString DrawingSizeName() const;
    void SetDrawingSizeName(const QString& name);

    // Printing

    Platform::PrintInfo& PrintInfo() const;
    TGPoint PaperSize() const;
    TGEdgeInsets PrintMargins() const;
    void SetPrintMargins(TGEdgeInsets margins);
    void ResetPrintMargins() {}
    TGRect PrintableRect() const;
    TGPoint PrintableSize() const;
    double PrintScale() const;
    void SetPrintScale(double scale);
    TGRect PrintRect(TGPrintSource source) const;
    bool UsePrinterMargins() const;
    bool SetUsePrinterMargins(bool on);
    bool UsePrinterPages() const;
    bool SetUsePrinterPages(bool on);
    bool PageBreaksOn() const;
    bool SetPageBreaksOn(bool on);
    bool MarginsOn() const;
    void SetMarginsOn__(bool on);
    bool WholePrintPages() const;
    void SetWholePrintPages(bool on);
    bool CropMarks() const;
    void SetCropMarks(bool on);
    bool DateStamp() const;
    void SetDateStamp(bool on);
    short PrintColorHandling() const;
    void SetPrintColorHandling(short handling);

    // Display

    bool WYSIWYG() const;
    void SetWYSIWYG(bool on);
    bool RulerOn() const;
    void SetRulerOn(bool on);
    bool GridOn() const;
    void SetGridOn(bool on);
    bool GuidelinesVisible() const;
    void SetGuidelinesVisible(bool on);
    bool SidebarVisible() const;
    void SetSidebarVisible(bool on);
    double MinimumThinLine() const;
    void SetMinimumThinLine(double width);
    bool UseCustomBackgroundColor() const;
    void SetUseCustomBackgroundColor(bool use, bool quiet = false);
    TGSharedResource<TGColor> CustomBackgroundColor() const;
    TGSharedResource<TGColor> SetCustomBackgroundColor(TGSharedResource<TGColor> color);
    bool ShowDrawingPreview() const;
    void SetShowDrawingPreview(bool on);
    bool BeenSaved() const;
    void SetBeenSaved(bool saved);
    /// Returns false if only a part of a damaged file could be read. The drawing must then not replace that
    /// file.
    bool WasReadWhole() const;
    void SetWasReadWhole(bool whole);
    double LastSaveTime() const;
    void SetLastSaveTime(double time);

    // Position readout

    bool ShowPosition() const;
    void SetShowPosition(bool on);
    /// 0: the snapped point, 1: its offset from the last click, 2: its distance and angle from the last
    /// click.
    int PositionMode() const;
    void SetPositionMode(int mode);
    void UpdatePosition();
    TGPoint LastClick() const;
    TGPoint SetLastClick(TGPoint point);

    // Tables

    TGTableRef<TGPattern> PatternTable() const;
    void SetPatternTable(TGTableRef<TGPattern> table);
    TGTableRef<TGColor> ColorTable() const;
    /// Keeps a copy of at most 256 colors.
    void SetColorTable(TGTableRef<TGColor> table);
    TGTableRef<TGPenRecord> PenTable() const;
    void SetPenTable(TGTableRef<TGPenRecord> table);
    TGTableRef<TGLineEndType> ArrowTable() const;
    void SetArrowTable(TGTableRef<TGLineEndType> table);
    TGTableRef<TGDashedLine> DashTable() const;
    void SetDashTable(TGTableRef<TGDashedLine> table);
    TGTableRef<TGHatchRecord> HatchTable() const;
    void SetHatchTable(TGTableRef<TGHatchRecord> table);
    TGTableRef<TGAttributeStyle> AttrStylesTable() const;
    void SetAttrStylesTable(TGTableRef<TGAttributeStyle> table);
    std::vector<TGTextStyleRecord>& GetStyleTable();
    MiscPalSettings& ToolSettings();
    const TGTextStyleRecord& CurrentTextAttributes() const;
    void SetCurrentTextAttributes(const TGTextStyleRecord& attributes);

    // Dimensions

    TGDimensionSettings& DimSetup();
    TGDimensionSettings DimensionSetup() const;
    void SetDimensionSetup(const TGDimensionSettings& settings);
    double DimTextVertOffset() const;
    void SetDimTextVertOffset(double offset);

    // Edit bar

    /// The handler whose values the edit bar shows.
    std::shared_ptr<::EditHandler> EditHandler() const;
    /// The default handler, which RestoreDefaultEditHandler() sets.
    std::shared_ptr<::EditHandler> TGEditHandler() const;
    void SetEditHandler(std::shared_ptr<::EditHandler> handler);
    void RestoreDefaultEditHandler();
    QLabel* EditTitleField() const;
    void SetEditTitleField(QLabel* field);
    std::vector<QWidget*> EditViewLabels() const;
    void SetEditViewLabels(const std::vector<QWidget*>& labels);
    std::vector<QWidget*> EditViewEditFields() const;
    void SetEditViewEditFields(const std::vector<QWidget*>& fields);
    void SetEditTitle(const QString& title);
    void PostEditTitleChangeNotification(const QString& title);

    // Time log

    std::string& LogInfo();
    void ClearLog();
    bool LogOn() const;
    void SetLogOn(bool on);
    double LogStartTime() const;
    void SetLogStartTime(double time);
    double LogTotalTime() const;
    void SetLogTotalTime(double seconds);
    void UpdateLog();
    void LogHeader();
    void AppendLogInfo(const QString& status);

    // Drawing

    void PreObjectDraw(TGStrokeworks* env, const TGRect& rect);
    void DrawDB(TGStrokeworks* env, const TGRect* rect = nullptr, TGObjectTest objects = nullptr,
                TGLayerFilter layers = VisibleLayers);
    void PostObjectDraw(TGStrokeworks* env, const TGRect& rect);
    void DrawDBHandles(TGStrokeworks* env, const TGRect& rect);
    void DrawGrid(TGStrokeworks* env, const TGRect& rect);
    void DrawPageBreaks(TGStrokeworks* env, const TGRect& rect);
    void SetIDCursor(long id);
    void Scroll();
    /// Returns (0, 0) if there is no canvas.
    TGPoint CanvasPtFromEvent(const Platform::Event& event) const;
    /// Adds a layer to the canvas for the caller's own use. Returns null if there is no canvas.
    TGCanvasLayerFW* AddFWCanvasLayer();
    void RemoveFWCanvasLayer(TGCanvasLayerFW* layer);

    // Saving

    /// Writes the drawing in the format of the stream's version, which is the current or the previous one.
    /// The clipboard needs no preview. Returns false if the data is incomplete; it must then not replace
    /// anything. The user has already been told.
    bool Put(TGSimpleStream& stream, bool omitPreview = false, TGLayerFilter layers = nullptr,
             TGObjectTest objects = nullptr);
    /// Reads into a drawing that is new or has been cleared. Throws std::runtime_error if the data is from a
    /// newer version or can't be read at all. If only a part of the drawing can be read, tells the user.
    void Get(TGSimpleStream& stream);

    /// The private data of the drawing, for the files that implement this class.
    struct impl;
    impl* Impl() const { return mImpl.get(); }

private:
    struct NoDrawing
    {
    };
    explicit TGDB(NoDrawing);

    void PostStateChangeNotification__(const QString& name);
    /// Moves the point. If it leaves the snapped point, the mark there disappears.
    void Constrain(TGPoint& point, TGPoint allowed) const;

    std::uint64_t mScribble;
    TGUUID mID;
    std::unique_ptr<impl> mImpl;
};
