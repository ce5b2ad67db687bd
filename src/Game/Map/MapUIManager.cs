using Engine;
using Framework;

namespace Game;

/// <summary>
/// The UI of the map screen: today's date, the player's money, a button for each place, and the details of the place
/// that the player looked at last.
/// </summary>
public sealed class MapUIManager : LocalUIManager
{
    readonly LocalBubblePool buttons =
        new(LocalDialogBubbleType.LocationButton, static () => new LocalLocationBubbleDisplay());

    readonly Ribbon date = new(Text.None, leftPadding: 96) { Anchor = Anchors.TopLeft, Offset = new(-24, -50) };
    readonly PlaceDetails details = new();
    readonly ScreenCorner corner;

    /// <param name="cornerButtons">The last buttons in the upper right corner, which lead to other screens.</param>
    public MapUIManager(params UIObject[] cornerButtons) : base("Map")
    {
        corner = new()
        {
            Below = new GetNextPlace { wrapAround = false, maxAngleDeviation = 90 },
            Children =
            [
                new MoneyPlate(),
                new NewspaperButton(hasWord: true) { Hotkey = new(InputActionIds.VariableInput) },
                new FurnishingButton(hasWord: true),
                new JournalButton(hasWord: true),
                .. cornerButtons,
            ],
        };

        var popUps = CMSManager.Get<ScriptableToggle>("toggle_PopUps");
        Add(buttons);
        Add(new UIObject
        {
            Anchor = Anchors.Fill, Children = [details, date],
            Components = [new ToggleListenerGroupCanvasGroup([popUps], CombinationType.None)],
        });
        Add(corner);
        Add(new CornerFitter(this));
    }

    /// <summary>Raised when the details panel turns to another place.</summary>
    public static event Action<LocationTemplate>? OnPlaceShown;

    /// <summary>
    /// How directions move the focus on the map: never around its edge, against the pressed way, sideways from place to
    /// place, up from the topmost places into the screen's corner, and down from the lowest ones to the details. Down
    /// from the corner is always a place.
    /// </summary>
    public static NavigationBehavior MoveBehavior { get; } = new MapNavigation();

    /// <summary>The place whose details are shown, or null if there is none yet.</summary>
    public LocationTemplate? ShownPlace => details.Place;

    /// <summary>Turns the details panel to a place, and makes its button the one that the focus starts on.</summary>
    public void ShowDetails(LocationTemplate place)
    {
        if (place == ShownPlace) return;

        details.Show(place);
        foreach (var button in buttons.GetAll<LocationButton>(activeOnly: true))
            button.Navigatable.Priority = button.Template == place ? -1 : 0;

        OnPlaceShown?.Invoke(place);
    }

    /// <summary>Shows what has become of a place if the details are its own, or those of one that it replaces.</summary>
    public void UpdateDetails(LocationTemplate place)
    {
        if (place.scene != ShownPlace?.scene) return;

        ShowDetails(place);
        details.ShowDay();
    }

    /// <summary>Hides the details panel until a place is shown.</summary>
    public void HideDetails() => details.Hide();

    protected override void OnShown()
    {
        Date.Today.AddListener(ShowDay, SortedAction.ORDER_LAST);
        TooltipControllerCursor.OnOpenChanged += OnTooltipModeChanged;
        ShowDay();
    }

    protected override void OnHidden()
    {
        Date.Today.RemoveListener(ShowDay);
        TooltipControllerCursor.OnOpenChanged -= OnTooltipModeChanged;
    }

    /// <summary>Shows the date, and what the places have today. Dialogues and the debug menu can change the day.</summary>
    void ShowDay()
    {
        date.Title.Text = Text.Date(Date.Today);
        details.ShowDay();
        foreach (var button in buttons.GetAll<LocationButton>(activeOnly: true)) button.ShowDay();
    }

    // The tooltip mode shows the details of whatever its cursor passes, but the next press is for the focused place.
    void OnTooltipModeChanged(bool isOpen)
    {
        if (!isOpen && NavigatableBase.currentElement.Alive?.Object is LocationButton button)
            ShowDetails(button.Template);
    }

    /// <summary>Takes the words off the corner's buttons if they would reach the date.</summary>
    sealed class CornerFitter(MapUIManager map) : Component
    {
        const float Gap = 24;

        bool areWordsShown;

        protected override void OnEnabled()
        {
            GameInitializerManaged.OnResolutionChanged += ShowWords;
            LocalizationManager.onLanguageChanged += ShowWords;
            ShowWords();
        }

        protected override void OnDisabled()
        {
            GameInitializerManaged.OnResolutionChanged -= ShowWords;
            LocalizationManager.onLanguageChanged -= ShowWords;
        }

        protected override void OnLateUpdate()
        {
            float freeWidth = map.Width + map.corner.Offset.X - map.corner.Width - map.date.Offset.X - map.date.Width;
            if (areWordsShown && freeWidth < Gap) SetWords(false);
        }

        void ShowWords() => SetWords(true);

        void SetWords(bool areShown)
        {
            areWordsShown = areShown;
            foreach (var button in map.corner.GetAll<CornerButton>()) button.ShowsWord = areShown;
        }
    }

    /// <summary>
    /// Picks the nearest element in the pressed direction. Sideways, a place leads only to other places, which lie
    /// around the details panel. Above the topmost place is the corner, and below the last one the panel, however far
    /// aside.
    /// </summary>
    sealed class MapNavigation : NavigationBehavior
    {
        readonly GetNextPlace nextPlace = new() { wrapAround = false };
        readonly GetNextDirection nearest = new() { wrapAround = false };
        readonly GetNextDirection anythingAhead = new() { wrapAround = false, maxAngleDeviation = 90 };

        public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
            NavigatableBase.CalculateMoveDirection(data.direction) switch
            {
                MoveDirection.Up => nearest.GetNextNavigatable(data)
                    ?? UIManager.GetScreen<MapUIManager>().corner.Buttons,
                MoveDirection.Down => nearest.GetNextNavigatable(data) ?? anythingAhead.GetNextNavigatable(data),
                _ => nextPlace.GetNextNavigatable(data) ?? (IsOnPlace ? null : nearest.GetNextNavigatable(data)),
            };

        static bool IsOnPlace => NavigatableBase.currentElement?.Object is LocationButton;
    }

    /// <summary>Picks the nearest place in the pressed direction.</summary>
    sealed class GetNextPlace : GetNextDirection
    {
        protected override IEnumerable<NavigatableElement> GetCandidates(NavigationEventData data) =>
            NavigatableBase.CurrentlyAvailable.Where(static element => element.Object is LocationButton);
    }
}
