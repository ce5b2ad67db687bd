using Engine;

namespace Game;

/// <summary>The line at the foot of a shop day's screen that says when the doors are to be opened or closed.</summary>
sealed class DoorNotice : Panel
{
    readonly NameText label = new() { Colour = UIColours.Cream, WordWrap = false };

    public DoorNotice() : base(nameof(DoorNotice))
    {
        Kind = PanelKind.Night;
        Height = 76;
        Active = false;
        IsHitTarget = false;
        Add(new Row { Anchor = Anchors.Fill, Align = Anchors.Centre, Padding = new(40, 0, 40, 4), Children = [label] });
        Add(new ShopListener(this));
    }

    void Show(string key)
    {
        label.Text = Text.Key(key);
        this.Unfold();
    }

    void AskToOpen() => Show("Shop_Doors_Open");
    void AskToClose() => Show("Shop_Doors_Close");

    void Hide()
    {
        if (Active) this.Fold();
    }

    void OnPhaseChanged()
    {
        if (Location.Current is not { } day) Hide();
        else if (day.currentState is LocationStateType.BeforeClosingPhase) Show("Shop_Last_Visitor");
    }

    /// <summary>Shows and hides the notice as the day goes on. It listens while the notice is hidden, too.</summary>
    sealed class ShopListener(DoorNotice notice) : Component
    {
        readonly (ScriptableEvent Event, Action Response)[] responses =
        [
            (CMSManager.Get<ScriptableEvent>("event_WaitingToBeOpened"), notice.AskToOpen),
            (CMSManager.Get<ScriptableEvent>("event_BookshopOpened"), notice.Hide),
            (CMSManager.Get<ScriptableEvent>("event_WaitingToBeClosed"), notice.AskToClose),
            (CMSManager.Get<ScriptableEvent>("event_AllDoorsClosing"), notice.Hide),
        ];

        protected override void OnCreated()
        {
            Location.OnStateChanged += notice.OnPhaseChanged;
            foreach (var (shopEvent, response) in responses) shopEvent.AddListener(response);
        }

        protected override void OnDestroyed()
        {
            Location.OnStateChanged -= notice.OnPhaseChanged;
            foreach (var (shopEvent, response) in responses) shopEvent.RemoveListener(response);
        }
    }
}
