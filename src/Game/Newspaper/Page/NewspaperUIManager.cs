using Engine;
using Framework;

namespace Game;

/// <summary>
/// The screen of the newspaper: weather, two articles, the coming events and the offers. It opens over the map or the
/// shelves and leads back there.
/// </summary>
public sealed class NewspaperUIManager : LocalUIManager
{
    /// <summary>The key of the page's entry in the record of offers, which says for which day it was made up.</summary>
    public const string NEWSPAPER_ID = "Newspaper";

    const float SecondsFolded = 0.15f;          // after it has been opened

    readonly NewspaperSheet sheet = new();
    readonly List<NewspaperMember> newspaperMembers;
    LocalUIManager? previousScreen;

    public NewspaperUIManager() : base("Newspaper")
    {
        IsHitTarget = true;
        Add(new Modal());
        Add(new NavigatableGroup
        {
            defaultElement = sheet.GetInChildren<PurchaseSlot>()!.Navigatable,
            resetLastOnDisable = true,
            moveBehavior = new GetNextDirection { wrapAround = false },     // which would end on the close button
            onCancel = new(Close),
        });
        Add(new NewspaperSetter(new TrueAfter { duration = SecondsFolded, timescaleIndependent = true }));

        Add(new Desk());
        Add(sheet);
        Add(new MoneyPlate
        {
            Anchor = Anchors.BottomRight, Offset = new(-58, 56),
            Components = [ObjectAdjuster.ForMobileUI(new SetAnchoredPositionX(-20))],       // clear of the coupons
        });
        var closeButton = Add(new RoundButton("close")
        {
            Anchor = Anchors.TopRight,
            Offset = new(-72, -46),
            OnSubmit = Close,
            PromptAction = InputActionIds.UICancel,
            Navigatable = { navigatableConditional = () => sheet.PurchaseWindow.IsReadyForNextPurchase },
        });
        sheet.PurchaseWindow.regularArticleArea = [.. sheet.PurchaseWindow.regularArticleArea, closeButton];
        newspaperMembers = GetAll<NewspaperMember>();
    }

    /// <summary>Raised by the day change when the offers have been aged, to print the paper of the new day.</summary>
    public static event Action? OnRequestUpdateNewspaperContent;

    static ScriptableToggle Folded => CMSManager.Get<ScriptableToggle>("toggle_Newspaper Open Unfolded");

    /// <summary>The saved entry that says for which day the newspaper was printed last.</summary>
    static ShopSlotData myData => ShopSystemData.Instance.GetOrCreate(NEWSPAPER_ID);

    /// <summary>Whether today's newspaper has been printed in the loaded run.</summary>
    static bool IsPrinted =>
        ShopSystemData.HasInstance
        && ShopSystemData.Instance.TryGet(NEWSPAPER_ID, out var edition)
        && edition.lastDate.IsToday;

    /// <summary>Prints the paper of a new day.</summary>
    public static void RequestUpdate() => OnRequestUpdateNewspaperContent.InvokeSafely(nameof(NewspaperUIManager));

    /// <summary>Opens the newspaper in place of the current screen. Does nothing if it is open.</summary>
    public void Open()
    {
        if (UIManager.currentLocalUIManager == this) return;

        if (!Active) Folded.SetState(true);         // while it is still closing, it simply comes back
        previousScreen = UIManager.currentLocalUIManager;
        UIManager.SetUI(this);
    }

    /// <summary>Closes the newspaper and shows the screen from which it was opened.</summary>
    public void Close()
    {
        if (UIManager.currentLocalUIManager != this) return;

        UISounds.Play("sound_Back");
        UIManager.SetUI(previousScreen);
    }

    /// <summary>
    /// Prints today's newspaper, unless that is done, and rasterizes its letters and pictures. Call it behind a loading
    /// screen, so that the newspaper can then open at once.
    /// </summary>
    public Task Prepare()
    {
        UpdateContents();
        sheet.FitOnCanvas();
        return PicturePreloader.Preload(this);
    }

    protected override void Setup()
    {
        OnRequestUpdateNewspaperContent += UpdateContents;
        LocalizationManager.onLanguageChanged += Translate;
    }

    protected override void Dispose()
    {
        OnRequestUpdateNewspaperContent -= UpdateContents;
        LocalizationManager.onLanguageChanged -= Translate;
    }

    protected override void OnHidden() =>
        CMSManager.Get<ScriptableToggle>("toggle_Newspaper Open Close").SetState(false);

    void UpdateContents()
    {
        if (!IsPrinted) UpdateData();
        UpdateMemberDisplay();
    }

    void Translate()
    {
        if (IsPrinted) UpdateMemberDisplay();
    }

    /// <summary>Lets each part of the page choose what it prints today.</summary>
    void UpdateData()
    {
        myData.lastDate = new(Date.Today);
        foreach (var member in newspaperMembers) member.UpdateData();
    }

    void UpdateMemberDisplay()
    {
        foreach (var member in newspaperMembers) member.UpdateDisplay();
    }
}
