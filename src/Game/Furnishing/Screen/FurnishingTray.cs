using Engine;
using Framework;

namespace Game;

/// <summary>
/// The lower part of the furnishing screen: a tray with a card for each of the player's items or layouts, the filters
/// as tabs on it, and beside it the note that explains what the player looks at.
/// </summary>
sealed class FurnishingTray : UIObject
{
    const float Margin = 72, Foot = 136;
    const float TrayHeight = 208;
    const float NoteSpace = 28;
    const float TabOverlap = 4, TabMargin = 24;

    readonly EquipableItemsView itemsView;
    readonly PresetEntryListViewer layoutsView;
    readonly AttributeToggleManager toggleManager;

    /// <param name="canvasRoot">The element in which the picture of a dragged item moves.</param>
    /// <param name="exitButton">The button below the tray.</param>
    public FurnishingTray(
        UIObject canvasRoot, Control exitButton, CustomizationConfig config, ScriptableToggle presetModeToggle)
        : base("Tray")
    {
        Anchor = Anchors.Fill;

        var itemCards = new Grid { Rows = 1, CellSize = EquipableItemUISlot.CardSize };
        var items = new CardList("Items", itemCards, exitButton.Navigatable);
        itemsView = new(items, canvasRoot);

        var layouts = new CardList("Layouts", new Row(), exitButton.Navigatable);
        layouts.Group.selectOnEnable = true;
        layoutsView = new(layouts);
        layouts.Add(layoutsView);

        var layoutsTab = new AttributeFilterToggle(config.presetModeAttribute)
        {
            Anchor = Anchors.TopRight, Pivot = new(1, 0), Offset = new(-TabMargin, TabOverlap),
        };
        layoutsTab.Add(ObjectAdjuster.ForMobileUI(
            new EventOnDo(() => layoutsTab.IsCompact = true), new EventOnUndo(() => layoutsTab.IsCompact = false)));
        toggleManager = new(layoutsTab);
        var filters = CreateFilters(layoutsTab);
        var itemGrid = new DynamicGrid(itemCards) { _headerGroup = filters };
        exitButton.Get<CustomizationBackButton>()!.dynamicGrid = itemGrid;

        exitButton.Navigatable.moveBehavior = new ExitNavigation(items.Group, layouts.Group);

        Add(new Panel
        {
            Anchor = Anchors.StretchBottom, Pivot = default, Offset = new(Margin, Foot),
            Size = new(-(2 * Margin + NoteSpace + FurnishingNote.FixedWidth), TrayHeight),
            Components =
            [
                itemsView,          // not on its list, so that the cards outlast a look at the layouts
                itemGrid,
                new FilterFitter(filters, layoutsTab),
            ],
            Children = [filters, layoutsTab, items, layouts],
        });

        var itemNote = new EquipedItemEffectTooltip { Offset = new(-Margin, Foot) };
        Add(itemNote);
        Add(itemNote.CreateListener());
        AddLayoutsNote(presetModeToggle);
        items.Add(new ToggleListenerGroupCanvasGroup([presetModeToggle], CombinationType.None));
        layouts.Add(new ToggleListenerCanvasGroup(presetModeToggle));
    }

    /// <summary>
    /// Creates the cards and the filters. Behind the loading cover, so that it takes no time when they are first shown.
    /// </summary>
    public void Prepare()
    {
        itemsView.LoadSlots();
        layoutsView.UpdateVisualization();
        toggleManager.Show();
    }

    /// <summary>Adds the note about layouts, which slides in from the right whenever the layouts are listed.</summary>
    void AddLayoutsNote(ScriptableToggle presetModeToggle)
    {
        var open = Add(new UIObject { Anchor = Anchors.BottomRight, Offset = new(-Margin, Foot) });
        var closed = Add(new UIObject { Anchor = Anchors.BottomRight, Offset = new(FurnishingNote.FixedWidth, Foot) });
        var note = Add(new LayoutsNote { Offset = closed.Offset, Active = false });
        Add(new BookletVerticalAdjuster(presetModeToggle)
        {
            bookletRectTransform = note, canvasGroup = note, openPosition = open, closedPosition = closed,
        });
    }

    Row CreateFilters(AttributeFilterToggle layoutsTab) => new()
    {
        Anchor = Anchors.TopLeft, Pivot = default, Offset = new(12, TabOverlap),
        Align = Anchors.BottomLeft, Spacing = 8,
        Children =
        [
            new ButtonPrompt(InputActionIds.ScrollLeft) { Height = 62 },
            new Row
            {
                Align = Anchors.BottomLeft, Spacing = 5,
                Components = [toggleManager, new AttributeToggleManagerGPController(toggleManager, layoutsTab)],
            },
            new ButtonPrompt(InputActionIds.ScrollRight) { Height = 62 },
        ],
    };

    /// <summary>Scales the row of filters down if it would reach the tab of the layouts, as in a large UI.</summary>
    sealed class FilterFitter(Row filters, AttributeFilterToggle layoutsTab) : Component
    {
        protected override void OnLateUpdate()
        {
            float room = ((UIObject)Object).Width - 2 * TabMargin;
            if (layoutsTab.Active) room -= layoutsTab.Width;

            float scale = Math.Clamp(room / MathF.Max(filters.Width, 1), 0.5f, 1);
            if (filters.LocalScale.X != scale) filters.LocalScale = new(scale);
        }
    }

    /// <summary>Moves the focus from the screen's exit up to the cards, and otherwise to what is nearest.</summary>
    sealed class ExitNavigation(params NavigatableGroup[] lists) : GetNextDirection
    {
        public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
            NavigatableBase.CalculateMoveDirection(data.direction) is MoveDirection.Up
                ? Array.Find(lists, static list => list.IsRunning)?.LastOrDefaultOrFirst()
                : base.GetNextNavigatable(data);
    }
}
