using Engine;

namespace Game;

/// <summary>
/// A button in a screen's upper right corner that leads to another screen, with a count of what is new there. It is
/// absent until a condition holds, and then unfolds.
/// </summary>
public abstract class CornerButton : CardButton
{
    const float Margin = 28;
    const float RoundSize = 72;

    readonly NameText? word;

    /// <param name="word">The caption, or null for a round button with only the icon.</param>
    /// <param name="condition">The condition container that says from when on the player has the button.</param>
    protected CornerButton(string name, string icon, Text? word, string condition)
        : base(new Row { Align = Anchors.Centre, Spacing = 12 }, name)
    {
        Height = RoundSize;
        Content.Add(new Image($"icons/{icon}") { Size = new(42, 42) });
        if (word is not null) this.word = Content.Add(new NameText(word) { WordWrap = false });

        Add(new NewCounter(CountNew) { Pivot = new(0.6f, 0.6f) });

        var container = CMSManager.Get<ScriptableConditionContainer>(condition);
        Add(new UnfoldWhen(new ScriptableCondition { conditionContainer = container }));
    }

    /// <summary>Whether the button shows its caption, if it has one.</summary>
    public bool ShowsWord
    {
        get => word is { Active: true };
        set
        {
            word?.Active = value;
            RequestRedraw();
        }
    }

    protected override string FacePicture => ShowsWord ? "kit/button-secondary" : "kit/button-round-secondary";

    /// <summary>Returns how many things behind the button the player has not seen yet.</summary>
    protected abstract int CountNew();

    protected override float MeasureWidth() => ShowsWord ? base.MeasureWidth() + 2 * Margin : RoundSize;

    protected override ButtonPrompt AddPrompt(int action, bool hasRing = false) =>
        Content.Add(ButtonPrompt.CreateAtCorner(action, hasRing));
}

/// <summary>The corner button that opens the newspaper over the current screen.</summary>
public sealed class NewspaperButton : CornerButton
{
    readonly ScriptableToggle isPaperOpen = CMSManager.Get<ScriptableToggle>("toggle_Newspaper Open Close");
    PurchaseSlot[]? slots;

    public NewspaperButton(bool hasWord = false)
        : base("Paper", "newspaper", hasWord ? Text.Key("Corner_Paper") : null, "condition_HasPaper") =>
        OnSubmit = static () => UIManager.newspaperUIManager.Open();

    protected override int CountNew()
    {
        bool hasBeenOpen = isPaperOpen.TryGetOccurence(ScriptableToggle.OC_TRUE, out var opening);
        if (hasBeenOpen && opening!.OccuredToday) return 0;

        int count = 0;
        slots ??= UIManager.newspaperUIManager.GetInChildren<NewspaperShopManager>()!.purchaseSlots;
        foreach (var slot in slots)
        {
            if (slot.myPurchasableObjectInstance is { IsNew: true }) count++;
        }
        return count;
    }
}

/// <summary>The corner button that leads to the furnishing of the wagon.</summary>
public sealed class FurnishingButton : CornerButton
{
    public FurnishingButton(bool hasWord = false)
        : base("Furnish", "slot-floor", hasWord ? Text.Key("Corner_Furnish") : null, "condition_CanFurnish")
    {
        Hotkey = new(InputActionIds.CustomizationButton);
        OnSubmit = static () => SceneLoader.LoadScene(SceneLoader.CUSTOMIZATION_SCREEN_SCENE);
    }

    protected override int CountNew() => Newable<EquipableItem>.Instance.newEntries.Count;
}
