using Engine;
using Framework;

namespace Game;

/// <summary>
/// The foot of a shop day's screen: a button for all doors that wait to be opened or closed, and between the two a line
/// about the last visitor. The gamepad and the keyboard use the doors themselves.
/// </summary>
sealed class DoorNotice : UIObject
{
    // One element for each line, so that all are rasterized while the scene loads.
    readonly TextButton openButton = CreateButton("Shop_Doors_Open");
    readonly TextButton closeButton = CreateButton("Shop_Doors_Close");
    readonly Panel lastVisitorLine = new()
    {
        Kind = PanelKind.Night, Height = 76,
        Children =
        [
            new Row
            {
                Anchor = Anchors.Fill, Align = Anchors.Centre, Padding = new(40, 0, 40, 4),
                Children = [new NameText(Text.Key("Shop_Last_Visitor")) { Colour = UIColours.Cream, WordWrap = false }],
            },
        ],
    };

    public DoorNotice() : base(nameof(DoorNotice))
    {
        Active = false;
        foreach (var part in (UIObject[])[openButton, lastVisitorLine, closeButton]) Add(part);
        Add(new ShopListener(this));
    }

    static TextButton CreateButton(string key)
    {
        var button = new TextButton(Text.Key(key))
        {
            IsPrimary = true, Icon = "next", PromptAction = InputActionIds.UISubmit,
            OnSubmit = static () => BookShop.Instance?.UseWaitingDoors(),
        };
        button.GetInChildren<ButtonPrompt>()!.ShowWhile(static () =>
            !ControllerManager.IsUsingPointer && NavigatableBase.currentElement.Alive?.Object is DoorPrompt);
        return button.ForPointerOnly();
    }

    void Show(UIObject part)
    {
        foreach (var other in Children) other.Active = other == part;
        this.Unfold();
    }

    void AskToOpen() => Show(openButton);
    void AskToClose() => Show(closeButton);

    void Hide()
    {
        if (Active) this.Fold();
    }

    void OnPhaseChanged()
    {
        if (Location.Current is not { } day) Hide();
        else if (day.currentState is LocationStateType.BeforeClosingPhase) Show(lastVisitorLine);
    }

    /// <summary>Shows and hides the notice as the day goes on.</summary>
    sealed class ShopListener(DoorNotice notice) : Component
    {
        readonly ScriptableEvent onBookshopOpened = CMSManager.Get<ScriptableEvent>("event_BookshopOpened");

        protected override void OnCreated()
        {
            Location.OnStateChanged += notice.OnPhaseChanged;
            BookShop.OnWaitingToBeOpened += notice.AskToOpen;
            onBookshopOpened.AddListener(notice.Hide);
            BookShop.OnWaitingToBeClosed += notice.AskToClose;
            BookShop.OnClickedAllDoorsToClose += notice.Hide;
        }

        protected override void OnDestroyed()
        {
            Location.OnStateChanged -= notice.OnPhaseChanged;
            BookShop.OnWaitingToBeOpened -= notice.AskToOpen;
            onBookshopOpened.RemoveListener(notice.Hide);
            BookShop.OnWaitingToBeClosed -= notice.AskToClose;
            BookShop.OnClickedAllDoorsToClose -= notice.Hide;
        }
    }
}
