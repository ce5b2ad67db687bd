using Engine;
using Framework;

namespace Game;

/// <summary>
/// Fills a list of the furnishing screen with a card for each layout of the current shop, by name, and a last card that
/// keeps the present one.
/// </summary>
sealed class PresetEntryListViewer : Component
{
    readonly CardList list;
    readonly PoolProvider<ShopPresetEntry> entries;
    readonly KeepLayoutButton addButton;

    public PresetEntryListViewer(CardList list)
    {
        this.list = list;
        entries = new(list.Cards, () => new ShopPresetEntry(this));
        addButton = list.Cards.Add(new KeepLayoutButton { OnSubmit = CreateNewPreset });
    }

    /// <summary>Lists the current shop's layouts anew.</summary>
    public void UpdateVisualization()
    {
        entries.HideAll();
        foreach (var preset in ShopPresetManager.Instance.GetListCleanAndOrdered())
        {
            if (preset.Shop == ShopManager.CurrentShopSlots) DisplayPreset(preset);
        }
        MoveAddButtonLast();
    }

    /// <summary>Keeps the shop as it is now, and shows the new layout behind the others.</summary>
    public void CreateNewPreset()
    {
        var entry = DisplayPreset(ShopPresetManager.Instance.CreatePresetForCurrentShop());
        MoveAddButtonLast();
        list.LayOut();
        list.View.ScrollIntoView(addButton, animate: true);
        entry.Focus();
    }

    /// <summary>Takes the card of a deleted layout away.</summary>
    public void Release(ShopPresetEntry entry)
    {
        entry.Active = false;
        list.Group.SetSelectedIfNoMouse();
    }

    protected override void OnEnabled()
    {
        ShopManager.OnShopChanged += UpdateVisualization;
        InputFieldEditingExtension.OnChangedEditingAnyInputField += LetFieldHandleCancel;
        UpdateVisualization();
        list.ReturnToStart();
    }

    protected override void OnDisabled()
    {
        ShopManager.OnShopChanged -= UpdateVisualization;
        InputFieldEditingExtension.OnChangedEditingAnyInputField -= LetFieldHandleCancel;
        entries.HideAll();
    }

    ShopPresetEntry DisplayPreset(SaveablePreset preset)
    {
        var entry = entries.Get();
        entry.SiblingIndex = int.MaxValue;
        entry.ApplyToThis(preset);
        return entry;
    }

    /// <summary>Lets the cancel button end the renaming of a layout, instead of leaving the screen.</summary>
    void LetFieldHandleCancel() =>
        list.Group.onCancel.Active = !InputFieldEditingExtension.IsCurrentlyEditingAnyInputField;

    void MoveAddButtonLast() => addButton.SiblingIndex = int.MaxValue;
}
