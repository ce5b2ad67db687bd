using Engine;
using Framework;

namespace Game;

/// <summary>
/// The UI of the furnishing screen, on which the player drags items into the shop's slots. It owns the attribute mask:
/// the attributes that an item must have to be listed.
/// </summary>
public sealed class CustomizationUIManager : LocalUIManager
{
    const float Margin = 72, BottomMargin = 46;

    /// <summary>The attributes that filter the items, in the order in which they were added.</summary>
    static readonly List<BoostableAttribute> mask = [];

    /// <summary>On while the attribute mask asks for the saved layouts.</summary>
    readonly ScriptableToggle presetModeToggle = new();

    readonly CustomizationConfig config = CMSManager.Get<CustomizationConfig>(CustomizationConfig.Name);
    readonly FurnishingTray tray;
    readonly SideSwitch sideSwitch = new() { Anchor = Anchors.BottomLeft, Offset = new(Margin, BottomMargin) };

    /// <param name="cornerButtons">The buttons in the upper right corner, which lead to other screens.</param>
    public CustomizationUIManager(params UIObject[] cornerButtons) : base("Customization")
    {
        var exitButton = new CustomizationExitButton
        {
            Anchor = Anchors.BottomRight, Offset = new(-Margin, BottomMargin), Width = 300,
        };

        // At the edge of the open door, where no slot of either side is.
        var touchPlace = new UIObject("TouchPlace")
        {
            Offset = new(-540, 328), Size = new(152),
            Components = [ObjectAdjuster.ForMobileUI(new SetAnchoredPosition(new(-450, 262)))],
        };
        Add(MarkerLayer);
        tray = Add(new FurnishingTray(this, exitButton, config, presetModeToggle));
        Add(new Ribbon(Text.Key("Furnish_Title"), leftPadding: Margin)
        {
            Anchor = Anchors.TopLeft, Offset = new(-24, -46),
        });
        Add(new ScreenCorner { TakesFocus = false, Children = cornerButtons });
        Add(sideSwitch);
        Add(new FurnishingPrompts { Anchor = Anchors.Bottom, Offset = new(100, BottomMargin), Height = 72 });
        Add(exitButton);
        Add(touchPlace);
        Add(new DragAndDropManager { targetRect = touchPlace });
        Add(new ToggleListener(CMSManager.Get<ScriptableToggle>("toggle_IsGamepad")) { onOff = PutItemBack });
    }

    /// <summary>Raised with the attribute mask after every change of it.</summary>
    public static event Action<IReadOnlyList<BoostableAttribute>>? onAttributeMaskChanged;

    /// <summary>Raised after every change of the attribute mask, last of its events.</summary>
    public static event Action? onAttributeMaskChangedNoValue;

    /// <inheritdoc cref="mask"/>
    public static IReadOnlyList<BoostableAttribute> attributeMask => mask;

    /// <summary>The attribute mask as it was before it was last cleared, or null.</summary>
    internal static BoostableAttribute[]? restoreMask { get; private set; }

    /// <summary>A source of change notifications for conditions that read the attribute mask.</summary>
    public static ChangeSource MaskChanges => new(
        static changed => onAttributeMaskChangedNoValue += changed,
        static changed => onAttributeMaskChangedNoValue -= changed);

    /// <summary>The layer behind all other parts of the screen for the markers of the shop's slots.</summary>
    public UIObject MarkerLayer { get; } = new("SlotMarkers") { Anchor = Anchors.Fill, BlocksPointer = false };

    internal BoostableAttribute[] defaultAttributes => config.defaultAttributes;

    /// <summary>The component that keeps the row of filters.</summary>
    internal AttributeToggleManager? ToggleManager => GetInChildren<AttributeToggleManager>();

    /// <summary>Returns whether a mask lets an item be listed. An empty one hides every item.</summary>
    public static bool Lists(EquipableItem item, IReadOnlyList<BoostableAttribute> mask)
    {
        for (int i = 0; i < mask.Count; i++)
        {
            if (!item.HasAttribute(mask[i])) return false;
        }
        return mask.Count > 0;
    }

    /// <summary>Adds an attribute to the mask. Does nothing if the mask has it.</summary>
    public void AddToMask(BoostableAttribute attribute)
    {
        if (mask.Contains(attribute)) return;

        mask.Add(attribute);
        UpdateMask();
    }

    /// <summary>Takes an attribute out of the mask. Does nothing if the mask lacks it.</summary>
    public void RemoveFromMask(BoostableAttribute attribute)
    {
        if (mask.Remove(attribute)) UpdateMask();
    }

    /// <summary>Replaces the whole mask. Its events are raised even if it stays the same.</summary>
    public void SetMask(params BoostableAttribute[] attributes)
    {
        mask.Clear();
        mask.AddRange(attributes);
        UpdateMask();
    }

    /// <summary>Empties the mask, which hides every item. <see cref="RestoreMask"/> brings it back.</summary>
    public void ClearMask()
    {
        restoreMask = [.. mask];
        SetMask();
    }

    /// <summary>Returns to the mask with which the screen opens.</summary>
    public void ResetMask()
    {
        restoreMask = null;
        SetMask(defaultAttributes);
    }

    /// <summary>Hides the filters and brings a cleared mask back.</summary>
    public void RestoreMask()
    {
        ToggleManager?.DisableToggles();
        if (mask.Count == 0) SetMask(restoreMask ?? defaultAttributes);
    }

    /// <summary>Clears the mask and shows the filters to choose from.</summary>
    public void ShowFilter()
    {
        ClearMask();
        ToggleManager?.Show();
    }

    /// <summary>Returns whether the mask holds nothing but the first attributes of the default one.</summary>
    public bool IsCurrentMaskDefault() =>
        mask.Count <= defaultAttributes.Length && defaultAttributes.AsSpan(0, mask.Count).SequenceEqual([.. mask]);

    /// <summary>Fills the screen for the current run. Call it behind the loading cover.</summary>
    public void Prepare()
    {
        ResetMask();
        tray.Prepare();
    }

    protected override void OnShown()
    {
        IDraggableSource.onDraggingChanged += TurnToDraggedItem;
        ResetMask();
    }

    protected override void OnHidden()
    {
        IDraggableSource.onDraggingChanged -= TurnToDraggedItem;
        ResetMask();
    }

    /// <summary>Puts back what the gamepad has picked up, which no other device shows in hand.</summary>
    static void PutItemBack()
    {
        if (!IDraggableSource.isDragging) return;

        var source = IDraggableSource.currentSource!;
        source.StopDraggingThis();
        source.Deselect();
    }

    void UpdateMask()
    {
        // First, because the card that the dragged item belongs to may be about to go.
        if (IDraggableSource.isDragging) IDraggableSource.currentSource!.StopDraggingThis();

        presetModeToggle.SetState(mask.Contains(config.presetModeAttribute));

        onAttributeMaskChanged?.Invoke(mask);
        onAttributeMaskChangedNoValue?.Invoke();
        TurnTo([.. mask]);
    }

    void TurnToDraggedItem()
    {
        if (IDraggableSource.draggedItem is { } item) TurnTo(item.GetAttributes());
    }

    /// <summary>Shows the side of the wagon on which items with some attributes stand, if they need a side.</summary>
    void TurnTo(BoostableAttribute[] attributes)
    {
        if (SlotKind.Of(attributes) is { } kind) sideSwitch.Show(kind.isIndoor);
    }
}
