using Engine;
using Framework;

namespace Game;

/// <summary>
/// The button of a place on the map, with its icon, name, today's feast, fee and "new" mark. Pressing it chooses the
/// place for the day and leads to the shelves. The fee is not compared with the player's money: a place can always be
/// visited.
/// </summary>
public sealed class LocationButton : CardButton
{
    const float Margin = 24;

    readonly Image icon = new() { Size = new(42, 42) };
    readonly NameText caption = new() { WordWrap = false };
    readonly Image feast = new() { Size = new(42, 42) };
    readonly NumberText priceOutput = new() { FontSize = 26, Colour = UIColours.SoftInk, WordWrap = false };
    readonly NewableLocation newableLocation;
    readonly Tooltip tooltip;

    bool isLocked;
    bool wasShownBeforeTouch;

    public LocationButton() : base(new Row { Align = Anchors.Left, Spacing = 12 }, name: "")
    {
        Height = 72;
        Content.Add(icon);
        Content.Add(caption);
        Content.Add(feast);
        Content.Add(priceOutput);

        var badge = Add(new NewBadge(Text.Key("New"))
        {
            Anchor = Anchors.TopRight, Pivot = new(0.25f, 0.3f), IgnoresLayout = true, Active = false,
        });
        newableLocation = new() { onNew = () => badge.Active = true, onNotNew = () => badge.Active = false };
        Add(newableLocation);

        // Keys and a gamepad reach a locked place only in the tooltip mode, and the details say that it is locked.
        tooltip = new() { hideIfButtonClicked = true, onShowTooltip = ShowDetails };
        Add(tooltip);
        Add(new PointerWatcher(this));

        this.Navigatable.navigatableConditional = () => !isLocked || ControllerManager.IsUsingPointer;
        this.Navigatable.moveBehavior = MapUIManager.MoveBehavior;
        this.Navigatable.onSelected += ShowDetails;
        OnSubmit = Press;
    }

    /// <summary>The place that the button stands for. Only an unused button in a pool has none.</summary>
    public LocationTemplate Template { get; private set; } = null!;

    /// <summary>The label with the place's name.</summary>
    public Label Caption => caption;

    protected override string FacePicture => "kit/button-secondary";

    /// <summary>Chooses a place for the day and loads the shelves, unless the place is locked.</summary>
    public static void LoadLocation(LocationTemplate location)
    {
        if (location.IsLocked || !SceneLoader.IsReady) return;

        UIManager.GetScreen<JournalUIManager>().SetCurrentPage(location);
        GameState.Instance.selectedLocation = location.name;
        _ = SceneLoader.LoadScene(SceneLoader.STOCKING_SCREEN_SCENE);
    }

    /// <summary>Opens the journal at the page of a place.</summary>
    public static void TryOpenThisInJournal(LocationTemplate location)
    {
        UIManager.GetScreen<JournalUIManager>().SetCurrentPage(location);
        UIManager.GetScreen<JournalUIManager>().Open();
    }

    /// <summary>Binds the button to a place.</summary>
    public void Setup(LocationTemplate template)
    {
        Template = template;
        Name = template.scene;
        newableLocation.Setup(template);
        tooltip.SetTooltipAsset(template);
        ShowDay();
    }

    /// <summary>Shows today's feast and fee, and whether the place is open today.</summary>
    public void ShowDay()
    {
        feast.Picture = ScheduledEvent.GetToday(Template)?.icon;
        feast.Active = feast.Picture is not null;
        priceOutput.Text = Text.Computed(() => Template.GetPriceOfAttendance().ToMoneyString());
        SetLocked(Template.IsLocked);
    }

    /// <summary>Greys the button out and takes it out of the focus order, or undoes that.</summary>
    public void SetLocked(bool locked)
    {
        isLocked = locked;
        Interactable = !locked;
        icon.Picture = locked ? "icons/lock" : Template.GetSprite();
        priceOutput.Active = !locked && Template.GetPriceOfAttendance() > 0;
    }

    protected override float MeasureWidth() => base.MeasureWidth() + 2 * Margin;

    void ShowDetails() => UIManager.GetScreen<MapUIManager>().ShowDetails(Template);

    // A finger cannot hover, so its first tap on a place only shows the details.
    void Press()
    {
        if (ControllerManager.IsTouch && !wasShownBeforeTouch) ShowDetails();
        else LoadLocation(Template);
    }

    /// <summary>
    /// Shows a place's details under the pointer, and notes whether they were shown before a finger touched the button.
    /// </summary>
    sealed class PointerWatcher(LocationButton button) : Component, IHoverHandler
    {
        // Runs before any input of the next frame, so it still knows what was shown when the finger came down.
        protected override void OnLateUpdate()
        {
            if (Touches.Count == 0)
                button.wasShownBeforeTouch = UIManager.GetScreen<MapUIManager>().ShownPlace == button.Template;
        }

        void IHoverHandler.OnPointerEnter(PointerEvent e) => button.ShowDetails();
        void IHoverHandler.OnPointerExit(PointerEvent e) { }
    }
}
