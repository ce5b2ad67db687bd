using Engine;
using Framework;

namespace Game;

/// <summary>The page of one tab of the debug menu, with a row for each entry.</summary>
public sealed class DebugUITab : PaperList
{
    const float Spacing = 12;

    readonly DebugUITabModel _tab;
    readonly List<DebugUIDisplay> _displays = [];

    public DebugUITab(DebugUITabModel tab)
    {
        _tab = tab;
        Name = $"{tab.name} Tab";
        Anchor = Anchors.Fill;
        Active = false;
        Rows.Spacing = Spacing;
        Add(new NavigatableGroup
        {
            selectOnEnable = true, selectBehaviour = new GetFirstInGroupNavigationBehaviour(),
            moveBehavior = new GetNextInGroup(),
        });
        Add(new Refresher(this));
        foreach (var entry in tab.entries) AddDisplay(entry);
    }

    public bool IsDisplayForTab(DebugUITabModel tab) => _tab == tab;

    /// <summary>Adds the first kind of row that can show an entry. An entry that none can show is left out.</summary>
    void AddDisplay(DebugUIEntry entry)
    {
        DebugUIDisplay[] candidates =
        [
            new DebugUIDropdownDisplay(), new DebugUIButtonDisplay(), new DebugUISliderDisplay(),
            new DebugUIToggleDisplay(), new DebugUIInfoDisplay(),
        ];
        if (Array.Find(candidates, display => display.TrySetup(entry)) is not { } match) return;

        Rows.Add(match);
        _displays.Add(match);
    }

    /// <summary>Shows the changed texts of a page while the page is open.</summary>
    sealed class Refresher(DebugUITab page) : Component
    {
        protected override void OnUpdate()
        {
            foreach (var display in page._displays)
            {
                if (display.UIEntry is not { IsDirty: true } entry) continue;

                display.RefreshUI();
                entry.ClearDirty();
            }
        }
    }
}
