using Engine;
using Framework;

namespace Game;

/// <summary>The note that describes the item in the player's hand, or else the one that is pointed at.</summary>
public sealed class EquipedItemEffectTooltip : FurnishingNote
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

    EquipableItem? _currentlySelectedItem;
    Tween? _effect;

    public EquipedItemEffectTooltip() : base("ItemNote")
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
    public static event Action<EquipableItem?>? onStopInpsect;

    public static void Inspect(EquipableItem? item) => onInspect?.Invoke(item);
    public static void StopInspecting(EquipableItem? item) => onStopInpsect?.Invoke(item);

    /// <summary>Creates the component that shows and hides the note. Its own object must stay active.</summary>
    public Component CreateListener() => new Listener(this);

    void OnSelectedItem(EquipableItem? item)
    {
        if (item == _currentlySelectedItem) return;

        _currentlySelectedItem = item;
        if (item is not null) ShowTooltip(item);
    }

    void OnDeselected(EquipableItem? item)
    {
        if (item != _currentlySelectedItem) return;

        _currentlySelectedItem = null;
        HideTooltip();
    }

    void ShowTooltip(EquipableItem item)
    {
        Describe(item);
        _effect?.Stop();
        if (Active && !IsLeavingSelf) Alpha = 1;
        else _effect = this.FadeIn(FadeSeconds);
    }

    void HideTooltip()
    {
        _effect?.Stop();
        _effect = this.FadeOut(FadeSeconds);
    }

    void Describe(EquipableItem item)
    {
        var effect = item.gameplayEffect;
        Heading.Text = Text.Plain(item.GetTitle());
        SetText(description, effect.GetDescriptionOnly());
        SetText(effects, effect.GetEffects());
        rule.Active = effects.Active;

        families.ClearChildren();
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

    /// <summary>
    /// Shows the note while the player inspects an item, and words it anew in another language. An item in hand can be
    /// put down behind the note.
    /// </summary>
    sealed class Listener(EquipedItemEffectTooltip note) : Component
    {
        protected override void OnEnabled()
        {
            onInspect += note.OnSelectedItem;
            onStopInpsect += note.OnDeselected;
            IDraggableSource.onSelectedItem += Inspect;
            IDraggableSource.onDeselected += StopInspecting;
            IDraggableSource.onDraggingChanged += LetItemThrough;
            LocalizationManager.onLanguageChanged += DescribeAgain;
        }

        protected override void OnDisabled()
        {
            onInspect -= note.OnSelectedItem;
            onStopInpsect -= note.OnDeselected;
            IDraggableSource.onSelectedItem -= Inspect;
            IDraggableSource.onDeselected -= StopInspecting;
            IDraggableSource.onDraggingChanged -= LetItemThrough;
            LocalizationManager.onLanguageChanged -= DescribeAgain;
            note._currentlySelectedItem = null;
            note.Active = false;
        }

        void LetItemThrough() => note.BlocksPointer = !IDraggableSource.isDragging;

        void DescribeAgain()
        {
            if (note._currentlySelectedItem is { } item) note.Describe(item);
        }
    }
}
