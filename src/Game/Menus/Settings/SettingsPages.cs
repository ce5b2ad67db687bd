using Engine;
using Framework;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Game;

/// <summary>The paper that the settings stand on: one page at a time, with a tab for each at the upper edge.</summary>
sealed class SettingsPages : Panel
{
    const float TabHeight = 82, TabOverlap = 4;         // the active tab reaches over the page's edge

    readonly SettingNote note;
    readonly NavigatableGroup linesGroup;
    readonly SettingsTabViewManager tabView;
    SettingRow? explainedRow;

    /// <param name="note">Explains the line that the player looks at.</param>
    /// <param name="linesGroup">The group of the lines, for the focus of keys and gamepad.</param>
    public SettingsPages(SettingNote note, NavigatableGroup linesGroup) : base("Pages")
    {
        this.note = note;
        this.linesGroup = linesGroup;

        var templates = CMSManager.GetAtomsOfType<SettingsPageTemplate>().ToArray();
        PaperList[] lists = [.. templates.Select(CreateList)];
        tabView = new() { tabPages = [.. lists.Select(static list => list.Get<TabPage>()!)], loop = true };
        Add(tabView);
        Add(new Hotkeys(this));
        Add(new FocusListener(this));
        Add(new UIObject("Lines")
        {
            Anchor = Anchors.Fill, Size = new(-52, -48), Offset = new(0, -4), Components = [linesGroup],
            Children = lists,
        });
        Add(new Row("Tabs")
        {
            Anchor = Anchors.TopLeft, Offset = new(44, TabHeight), Spacing = 10,
            Children = [.. templates.Zip(tabView.tabPages, CreateTab)],
        });
    }

    static PageTab CreateTab(SettingsPageTemplate template, TabPage page)
    {
        var tab = new PageTab(template) { Height = TabHeight }.ForPointerOnly();
        var toggle = new TabToggle
        {
            myPage = page, onActivePage = () => SetActive(true), onNotActivePage = () => SetActive(false),
        };
        tab.Add(toggle);
        tab.OnSubmit = toggle.SetThis;
        return tab;

        void SetActive(bool isActive)
        {
            tab.IsActiveTab = isActive;
            tab.Height = TabHeight + (isActive ? TabOverlap : 0);
        }
    }

    PaperList CreateList(SettingsPageTemplate template)
    {
        SettingRow[] rows = [.. template.elements.Select(static element => element.CreateRow())];
        var list = new PaperList(rows) { Name = template.name, Anchor = Anchors.Fill, Active = false };
        var page = new TabPage
        {
            _settingElements = [.. rows.Select(static row => row.Get<ISettingElement>()!)], myContentRoot = list,
        };
        page.onShow += () => BeginAtTop(list, rows);
        list.Add(page);
        return list;
    }

    void BeginAtTop(PaperList list, SettingRow[] rows)
    {
        var first = Array.Find(rows, static row => SettingsManager.Instance!.IsVisible(row.Setting))!;
        list.View.ScrollIntoView(first);
        linesGroup.defaultElement = first.Navigatable;
        linesGroup.parent?.defaultElement = first.Navigatable;          // where keys go on after a click on a tab
        Explain(first);
    }

    /// <summary>Marks a line, and shows on the note what its setting does.</summary>
    void Explain(SettingRow row)
    {
        explainedRow?.IsSelected = false;
        explainedRow = row;
        row.IsSelected = true;
        note.Show(row);
    }

    void Turn(int direction)
    {
        if (!ModalStack.AcceptsInput(this)) return;

        UISounds.Play("sound_Tab");
        tabView.Move(direction);
    }

    /// <summary>A tab that is narrow enough for all of them to fit over the page.</summary>
    sealed class PageTab(SettingsPageTemplate template) : Tab(template.title, template.icon)
    {
        protected override float Margin => 22;
    }

    /// <summary>Follows the focus, which is where the pointer is, or where keys and gamepad have moved it.</summary>
    sealed class FocusListener(SettingsPages pages) : Component
    {
        protected override void OnEnabled() => NavigatableElement.onNavigatableSelected += OnSelected;
        protected override void OnDisabled() => NavigatableElement.onNavigatableSelected -= OnSelected;

        void OnSelected(NavigatableElement element)
        {
            if (element.Object.GetInParents<SettingRow>() is { } row) pages.Explain(row);
        }
    }

    /// <summary>Turns the pages by keys and gamepad, wherever the focus is.</summary>
    sealed class Hotkeys(SettingsPages pages) : Component
    {
        protected override void OnEnabled()
        {
            InputPlayer.Instance![ScrollTabsJournal].Subscribe(ButtonJustPressed, TurnForwards);
            InputPlayer.Instance[ScrollTabsJournalBackwards].Subscribe(ButtonJustPressed, TurnBackwards);
        }

        protected override void OnDisabled()
        {
            InputPlayer.Instance![ScrollTabsJournal].Unsubscribe(ButtonJustPressed, TurnForwards);
            InputPlayer.Instance[ScrollTabsJournalBackwards].Unsubscribe(ButtonJustPressed, TurnBackwards);
        }

        void TurnForwards(InputEvent e) => pages.Turn(1);
        void TurnBackwards(InputEvent e) => pages.Turn(-1);
    }
}
