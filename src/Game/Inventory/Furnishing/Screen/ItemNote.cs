using Engine;

namespace Game;

/// <summary>The note that describes the item in the player's hand, or else the one that is pointed at.</summary>
public sealed class ItemNote : FurnishingNote
{
    const float FadeSeconds = 0.25f;
    const float FamilyIconSize = 42;
    const string LineBreak = "<br>";

    readonly Row families = new()
    {
        Anchor = Anchors.TopRight, Offset = new(-28, -24), Spacing = 6, IgnoresLayout = true,
    };
    readonly SmallText description = new();
    readonly UIObject rule = CreateRule();
    readonly BodyText effects = new() { FontSize = 26 };

    EquipableItem? inspectedItem;
    Tween? fade;

    public ItemNote() : base("ItemNote")
    {
        Lines.Add(description);
        Lines.Add(rule);
        Lines.Add(effects);
        Add(families);
        Active = false;
    }

    /// <summary>Raised with an item when the player begins to inspect it.</summary>
    public static event Action<EquipableItem?>? onInspect;

    /// <summary>Raised with an item when the player has put it down or turned away from it.</summary>
    public static event Action<EquipableItem?>? onStopInspect;

    public static void Inspect(EquipableItem? item) => onInspect?.Invoke(item);
    public static void StopInspecting(EquipableItem? item) => onStopInspect?.Invoke(item);

    /// <summary>Creates the component that shows and hides the note. Its own object must stay active.</summary>
    public Component CreateListener() => new Listener(this);

    void OnSelectedItem(EquipableItem? item)
    {
        if (item == inspectedItem) return;

        inspectedItem = item;
        if (item is not null) ShowTooltip(item);
    }

    void OnDeselected(EquipableItem? item)
    {
        if (item != inspectedItem) return;

        inspectedItem = null;
        HideTooltip();
    }

    void ShowTooltip(EquipableItem item)
    {
        Describe(item);
        fade?.Stop();
        if (Active && !IsLeavingSelf) Alpha = 1;
        else fade = this.FadeIn(FadeSeconds);
    }

    void HideTooltip()
    {
        fade?.Stop();
        fade = this.FadeOut(FadeSeconds);
    }

    void Describe(EquipableItem item)
    {
        var effect = item.gameplayEffect;
        Heading.Text = Text.Plain(item.GetTitle());
        SetText(description, effect.GetDescriptionOnly());
        SetText(effects, effect.GetEffects());
        rule.Active = effects.Active;

        families.DestroyChildren();
        foreach (var attribute in item.GetAttributes())
        {
            if (!attribute.hide) families.Add(attribute.CreateIcon(FamilyIconSize));
        }
    }

    static void SetText(Label label, string richText)
    {
        // The templates of both texts put line breaks between the parts of a tooltip.
        while (richText.StartsWith(LineBreak, StringComparison.Ordinal)) richText = richText[LineBreak.Length..];
        while (richText.EndsWith(LineBreak, StringComparison.Ordinal)) richText = richText[..^LineBreak.Length];

        label.Active = richText.Length > 0;
        label.Text = Text.Plain(richText);
    }

    /// <summary>Shows the note while the player inspects an item, and words it anew in another language.</summary>
    sealed class Listener(ItemNote note) : Component
    {
        protected override void OnEnabled()
        {
            onInspect += note.OnSelectedItem;
            onStopInspect += note.OnDeselected;
            IDraggableSource.onSelectedItem += Inspect;
            IDraggableSource.onDeselected += StopInspecting;
            LocalizationManager.onLanguageChanged += DescribeAgain;
        }

        protected override void OnDisabled()
        {
            onInspect -= note.OnSelectedItem;
            onStopInspect -= note.OnDeselected;
            IDraggableSource.onSelectedItem -= Inspect;
            IDraggableSource.onDeselected -= StopInspecting;
            LocalizationManager.onLanguageChanged -= DescribeAgain;
            note.inspectedItem = null;
            note.Active = false;
        }

        void DescribeAgain()
        {
            if (note.inspectedItem is { } item) note.Describe(item);
        }
    }
}
