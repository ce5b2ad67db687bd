using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The UI over a shop day: whatever follows things in the world, the HUD with the day's progress and the menu button,
/// and at the end the day's sums.
/// </summary>
public sealed class LocationUIManager : LocalUIManager
{
    /// <summary>The strips along the screen's edges that belong to the HUD and to notices, in canvas units.</summary>
    static readonly Edges hudMargins = new(Left: 216, Top: 136, Right: 240, Bottom: 160);

    readonly ActionBar actionBar = new() { Anchor = Anchors.TopLeft, Offset = new(66, -578) };
    readonly EffectColumn effectColumn = new()
    {
        Anchor = Anchors.TopRight, Offset = new(-74, -150),
        Components = [ObjectAdjuster.ForMobileUI(new SetAnchoredPositionY(-200))],      // below the button prompts
    };

    readonly ItemWheel itemWheel = new();
    readonly MoneyPlate money = new(showsGain: true);
    readonly ScriptableEvent cameraRequest = CMSManager.Get<ScriptableEvent>("event_RequestMoveCameraToBookshop");

    /// <param name="cornerButtons">The last buttons in the upper right corner, which lead to other screens.</param>
    public LocationUIManager(params UIObject[] cornerButtons) : base("Location")
    {
        Add(WorldLayer);
        WorldLayer.Add(new SpeechBubbleLayer());        // first, so that it hides no other bubble
        WorldLayer.Add(new LocalBubblePool(
            LocalDialogBubbleType.Interactability, static () => new InteractionBubble())).Prewarm(1);
        WorldLayer.Add(new LocalBubblePool(LocalDialogBubbleType.ArrowText, static () => new LocationArrowDisplay()));
        WorldLayer.Add(DoorLayer);
        var counters = CreateCounters();
        Add(new GenericConditionListener(CreateWatcher("condition_ShowLocationUI"))
        {
            // Bubbles and counters go on unseen. The HUD has the same condition as one of its own.
            onValueChanged = isShown => WorldLayer.Alpha = counters.Alpha = isShown ? 1 : 0,
        });
        Add(new UIObject("Hud")
        {
            Anchor = Anchors.Fill,
            Components = [new SafeAreaPanel()],
            Children = [counters, CreateDayHud(cornerButtons), Notices],
        });
        Add(Sums);
    }

    /// <summary>The layer behind the HUD for UI that follows things in the world, such as sale bubbles.</summary>
    public UIObject WorldLayer { get; } = new("WorldLayer") { Anchor = Anchors.Fill };

    /// <summary>The layer for the buttons over the shop's doors. It is hidden during dialogues.</summary>
    public UIObject DoorLayer { get; } = new("Doors")
    {
        Anchor = Anchors.Fill, Components = [new ConditionalCanvas(CreateWatcher("condition_ShowDoorPrompts"))],
    };

    /// <summary>
    /// The notices and prompts at the foot of the screen, between the texts on the ground. They stand one above the other
    /// if several show.
    /// </summary>
    public Column Notices { get; } = new("Notices")
    {
        Anchor = Anchors.Bottom, Offset = new(0, 30), Align = Anchors.Centre,
        Children =
        [
            new Column
            {
                Align = Anchors.Centre,
                Components = [new ConditionalCanvas(CreateIsHudShown())],
                Children = [new VisitorGreetingPlayerBubble(), CreateViewPrompts(), new DoorNotice()],
            },
        ],
    };

    /// <summary>What fills the parts of the HUD that show icons of gameplay effects.</summary>
    public IReadOnlyList<GameplayEffectDisplayManager> EffectIcons =>
        [actionBar.Icons, effectColumn.Icons, itemWheel.Icons];

    public DaySums Sums { get; } = new();

    /// <summary>Returns a new watcher of whether the HUD shows, which it does while nothing covers the shop.</summary>
    public static Conditional CreateIsHudShown() => CreateWatcher("condition_ShowDayHud");

    /// <summary>Returns the part of a screen-filling rectangle that the HUD and its notices leave to bubbles.</summary>
    public static Rectangle GetAreaInsideHud(Rectangle screen) =>
        new(screen.BottomLeft + new Vector2(hudMargins.Left, hudMargins.Bottom), screen.Size - hudMargins.TotalSize);

    /// <summary>Returns the shortest move that brings a rectangle of a canvas into the area inside the HUD.</summary>
    public static Vector2 GetPushOffHud(Rectangle rectangle, Canvas canvas)
    {
        var area = GetAreaInsideHud(canvas.Rectangle);
        var slack = (area.Size - rectangle.Size) / 2;
        return Vector2.Clamp(rectangle.Centre, area.Centre - slack, area.Centre + slack) - rectangle.Centre;
    }

    /// <summary>Creates the icons of the gameplay effects with which the day begins, while the scene loads.</summary>
    public void PrepareEffectIcons()
    {
        foreach (var icons in EffectIcons) icons.Prepare();
    }

    /// <summary>Shows the sums of a day. They say what it has brought, so the HUD no longer does.</summary>
    public void ShowSums(Date day)
    {
        money.ResetGain();
        Sums.Show(day);
    }

    protected override void Setup()
    {
        Location.OnLocationStarted += ResetCursor;
        cameraRequest.AddListener(ResetCursor);
    }

    protected override void Dispose()
    {
        Location.OnLocationStarted -= ResetCursor;
        cameraRequest.RemoveListener(ResetCursor);
    }

    protected override void OnHidden() => Sums.Active = false;

    static void ResetCursor() => LocationControllerCursor.Instance?.ResetPosition();

    static Conditional CreateWatcher(string container) =>
        new ScriptableCondition { conditionContainer = CMSManager.Get<ScriptableConditionContainer>(container) };

    /// <summary>Creates the plates in the upper left corner. Only the money stays when the HUD folds away.</summary>
    Column CreateCounters()
    {
        var stock = new StockPlate();
        var genres = new GenrePlates();
        stock.Add(new ConditionalCanvas(CreateIsHudShown()));
        genres.Add(new ConditionalCanvas(CreateIsHudShown()));

        return new()
        {
            Anchor = Anchors.TopLeft, Offset = new(72, -46), Spacing = 28,
            Children = [new Row { Spacing = 14, Children = [money, stock] }, genres],
        };
    }

    /// <summary>Creates what is shown while the shop is open, and folds away when something covers it.</summary>
    UIObject CreateDayHud(UIObject[] cornerButtons) => new("DayHud")
    {
        Anchor = Anchors.Fill,
        Components = [new ConditionalCanvas(CreateIsHudShown())],
        Children =
        [
            new ScreenCorner { TakesFocus = false, Children = [new DayProgress(), .. cornerButtons] },
            actionBar, effectColumn, itemWheel, new LocationControllerCursor { moveSpeed = 800 },
        ],
    };

    static Column CreateViewPrompts() => new("ViewPrompts")
    {
        Spacing = 8, Align = Anchors.Centre,
        Components = [new ConditionalCanvas(CreateWatcher("condition_ShowViewPrompts"))],
        Children =
        [
            CreateViewPrompt(InputActionIds.ViewX, "Shop_Look_Around"),
            CreateViewPrompt(InputActionIds.Zoom, "Shop_Look_Closer"),
        ],
    };

    static Tag CreateViewPrompt(int action, string key) =>
        new(new NameText(Text.Key(key)) { FontSize = 24 }, new ButtonPrompt(action))
        {
            Height = 60, IsHitTarget = false,
        };
}
