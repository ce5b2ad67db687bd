using Engine;
using Framework;

namespace Game;

/// <summary>
/// The line at the foot of a shop day's screen that says when the doors are to be opened or closed. Clicking or tapping
/// it does what it says.
/// </summary>
sealed class DoorNotice : Image
{
    // The doors are the main action of the day.
    static readonly Picture noticePicture = "kit/panel-night", actionPicture = "kit/button-primary";

    // One label for each line, so that all are rasterized while the scene loads.
    readonly NameText openLine = CreateLine("Shop_Doors_Open");
    readonly NameText lastVisitorLine = CreateLine("Shop_Last_Visitor");
    readonly NameText closeLine = CreateLine("Shop_Doors_Close");

    public DoorNotice() : base(actionPicture, nameof(DoorNotice))
    {
        Height = 76;
        Active = false;
        Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Centre, Padding = new(40, 0, 40, 4),
            Children = [openLine, lastVisitorLine, closeLine],
        });
        Add(new ShopListener(this));
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        batcher.Draw(noticePicture, Rectangle, Colour);
        batcher.Draw(actionPicture, Rectangle, Colour);
    }

    static NameText CreateLine(string key) => new(Text.Key(key)) { Colour = UIColours.Cream, WordWrap = false };

    void Show(NameText line)
    {
        foreach (var other in GetAll<NameText>()) other.Active = other == line;
        Picture = line == lastVisitorLine ? noticePicture : actionPicture;
        this.Unfold();
    }

    void AskToOpen() => Show(openLine);
    void AskToClose() => Show(closeLine);

    void Hide()
    {
        if (Active) this.Fold();
    }

    void OnPhaseChanged()
    {
        if (Location.Current is not { } day) Hide();
        else if (day.currentState is LocationStateType.BeforeClosingPhase) Show(lastVisitorLine);
    }

    /// <summary>Shows and hides the notice as the day goes on, and passes its clicks on to the doors.</summary>
    sealed class ShopListener(DoorNotice notice) : Component, IClickHandler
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

        void IClickHandler.OnPointerClick(PointerEvent e)
        {
            if (e.Button is PointerButton.Left) BookShop.Instance?.UseWaitingDoors();
        }
    }
}
