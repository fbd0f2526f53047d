// Any template may use these without an import: the build adds it, so a screen loads only what it shows.
export {}

/**
 * Because the `export {}` above makes this a module, the block adds to Vue's own types. Without
 * it, the block would declare a module called "vue" from scratch and hide the real one.
 */
declare module 'vue' {
  // Vue's template type checking looks up tags here, to know the props, events and slots of a
  // component that the script doesn't import. It holds types alone: an entry neither registers a
  // component nor loads its file, so a tag that the build can't resolve would still pass the
  // check.
  interface GlobalComponents {
    /**
     * The key is the tag name and, throughout the list, also the name of the file. `typeof
     * import(...)` takes just the type of the default export and is gone after compilation, so
     * even this long list pulls nothing into a bundle. Paths are relative to this folder: a
     * component that moves to a subfolder needs its path changed here, and one that is renamed
     * needs both parts changed.
     */
    AddressField: typeof import('./AddressField.vue').default
    AskHost: typeof import('./AskHost.vue').default
    BusyMask: typeof import('./layout/BusyMask.vue').default
    CheckBox: typeof import('./controls/CheckBox.vue').default
    ChoiceRow: typeof import('./controls/ChoiceRow.vue').default
    ContentEmpty: typeof import('./ContentEmpty.vue').default
    ControlRow: typeof import('./layout/ControlRow.vue').default
    DataTable: typeof import('./controls/DataTable.vue').default
    Emphasis: typeof import('./dialogs/Emphasis.vue').default
    ExpressionKeyboard: typeof import('./expression/ExpressionKeyboard.vue').default
    FactList: typeof import('./layout/FactList.vue').default
    FeedList: typeof import('./feed/FeedList.vue').default
    /**
     * The entries are sorted by name and not by folder, so neighbours may come from different
     * places. A name can stand for one component only: a second entry with the same key and
     * another type is a compile error, even when the two files lie in different folders.
     */
    Field: typeof import('./Field.vue').default
    FitText: typeof import('./FitText.vue').default
    FormGroup: typeof import('./layout/FormGroup.vue').default
    FormRow: typeof import('./layout/FormRow.vue').default
    GridColumns: typeof import('./layout/GridColumns.vue').default
    KeyboardHost: typeof import('./keyboard/KeyboardHost.vue').default
    ListEntry: typeof import('./controls/ListEntry.vue').default
    LogText: typeof import('./LogText.vue').default
    MenuButton: typeof import('./MenuButton.vue').default
    NodeIcon: typeof import('./NodeIcon.vue').default
    NoteText: typeof import('./layout/NoteText.vue').default
    NumberField: typeof import('./NumberField.vue').default
    NumberStepper: typeof import('./NumberStepper.vue').default
    OutcomeMark: typeof import('./OutcomeMark.vue').default
    PageFrame: typeof import('./layout/PageFrame.vue').default
    PageSection: typeof import('./layout/PageSection.vue').default
    PanelCard: typeof import('./layout/PanelCard.vue').default
    PictureView: typeof import('./PictureView.vue').default
    PopOver: typeof import('./controls/PopOver.vue').default
    PoseFields: typeof import('./controls/PoseFields.vue').default
    ProgressBar: typeof import('./layout/ProgressBar.vue').default
    PullList: typeof import('./feed/PullList.vue').default
    PushButton: typeof import('./controls/PushButton.vue').default
    RadioButton: typeof import('./controls/RadioButton.vue').default
    RadioGroup: typeof import('./controls/RadioGroup.vue').default
    RegisterField: typeof import('./RegisterField.vue').default
    RetryMask: typeof import('./layout/RetryMask.vue').default
    RetryNote: typeof import('./layout/RetryNote.vue').default
    RowWindow: typeof import('./feed/RowWindow.vue').default
    ScriptEditor: typeof import('./ScriptEditor.vue').default
    SegmentedChoice: typeof import('./controls/SegmentedChoice.vue').default
    SelectField: typeof import('./controls/SelectField.vue').default
    SideMenu: typeof import('./layout/SideMenu.vue').default
    SliderTrack: typeof import('./controls/SliderTrack.vue').default
    Spinner: typeof import('./Spinner.vue').default
    /**
     * `ask` imports this one directly and hands it to `openDialog`, so that use doesn't depend on
     * this entry; the entry serves templates that write the tag themselves.
     */
    StandardDialog: typeof import('./dialogs/StandardDialog.vue').default
    StatusLamp: typeof import('./layout/StatusLamp.vue').default
    StatusTag: typeof import('./layout/StatusTag.vue').default
    StepProgress: typeof import('./wizard/StepProgress.vue').default
    SvgIcon: typeof import('./SvgIcon.vue').default
    Tabs: typeof import('./Tabs.vue').default
    TextField: typeof import('./TextField.vue').default
    TileButton: typeof import('./controls/TileButton.vue').default
    ToggleSwitch: typeof import('./controls/ToggleSwitch.vue').default
    ValueSlider: typeof import('./controls/ValueSlider.vue').default
    VdCustomKeyboard: typeof import('./vd/VdCustomKeyboard.vue').default
    VdDigitalKeyboard: typeof import('./vd/VdDigitalKeyboard.vue').default
    VdStandardKeyboard: typeof import('./vd/VdStandardKeyboard.vue').default
    Wizard: typeof import('./wizard/Wizard.vue').default
  }
}
