using Engine;
using Framework;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// The debug menu, in which developers and testers change the running game. An effect creates it. From then on, a
/// toggle shows and hides it.
/// </summary>
public sealed class DebugUIManager : DeveloperPanel
{
    public const string ToggleName = "toggle_DebugUI";

    const float WindowWidth = 1240, MaxPageHeight = 760;
    const float HeightAroundPage = 290;         // of the heading, the tabs and all margins

    readonly ScriptableToggle toggle = CMSManager.Get<ScriptableToggle>(ToggleName);
    readonly Row buttonRoot;
    readonly UIObject tabRoot;
    readonly List<(DebugUITabModel Tab, DebugUITab Page, Tab Button)> _tabs = [];
    IReadOnlyList<DebugUIEntry> _entries = [];
    int _currentTab = -1;

    public DebugUIManager() : base("Debug menu", WindowWidth, isModal: true)
    {
        Instance = this;
        buttonRoot = Rows.Add(new Row("Tabs") { Spacing = 8, Align = Anchors.BottomLeft });
        tabRoot = Rows.Add(new UIObject("Pages"));
        toggle.SetState(true);
        Add(new ToggleListener(toggle) { onOn = Open, onOff = base.Close });
    }

    /// <summary>The debug menu, or null if none has been created since the last start of the game.</summary>
    public static DebugUIManager? Instance { get => field.Alive; private set; }

    /// <summary>The tabs in display order, with their entries. Empty while these are still being made.</summary>
    public IReadOnlyList<DebugUITabModel> Tabs => [.. _tabs.Select(static entry => entry.Tab)];

    /// <summary>The name of the tab that is shown, or null while the entries are still being made.</summary>
    public string? CurrentTab => _currentTab < 0 ? null : _tabs[_currentTab].Tab.name;

    public override void Close() => toggle.SetState(false);

    /// <summary>Makes the entries and their pages, when the menu is first shown.</summary>
    protected override async void Setup()
    {
        var entries = await DebugUIInitializer.Init(DebugUIRegistry.All);
        if (!this.Exists())
        {
            foreach (var entry in entries) entry.Dispose();
            return;
        }

        _entries = entries;
        foreach (var tab in DebugUITabModel.Group(entries)) AddTab(tab);
        if (_tabs.Count > 0) EnableTab(0);
    }

    protected override void Dispose()
    {
        foreach (var entry in _entries) entry.Dispose();
        _entries = [];
    }

    protected override void OnShown()
    {
        tabRoot.Height = MathF.Min(MaxPageHeight, Canvas!.Height - HeightAroundPage);
        InputPlayer.Instance![ScrollLeft].Subscribe(ButtonJustPressed, PrevTab);
        InputPlayer.Instance[ScrollRight].Subscribe(ButtonJustPressed, NextTab);
    }

    protected override void OnHidden()
    {
        InputPlayer.Instance![ScrollLeft].Unsubscribe(ButtonJustPressed, PrevTab);
        InputPlayer.Instance[ScrollRight].Unsubscribe(ButtonJustPressed, NextTab);
    }

    void AddTab(DebugUITabModel tab)
    {
        int index = _tabs.Count;
        var button = new Tab(Text.Verbatim(tab.name)) { OnSubmit = () => EnableTab(index) }.ForPointerOnly();
        _tabs.Add((tab, tabRoot.Add(new DebugUITab(tab)), buttonRoot.Add(button)));
    }

    void EnableTab(int index)
    {
        _currentTab = index;
        for (int i = 0; i < _tabs.Count; i++)
        {
            _tabs[i].Page.Active = i == index;
            _tabs[i].Button.IsActiveTab = i == index;
        }
    }

    void PrevTab(InputEvent e) => Turn(-1);
    void NextTab(InputEvent e) => Turn(1);

    void Turn(int direction)
    {
        if (_tabs.Count > 0 && ModalStack.AcceptsInput(this))
            EnableTab(Mathg.StepIndex(_currentTab, direction, _tabs.Count, loop: true));
    }
}
