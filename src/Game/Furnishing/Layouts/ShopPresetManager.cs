using Engine;
using Framework;

namespace Game;

/// <summary>The saved list of the layouts that the player has kept, of all shops.</summary>
[Kind("Gameplay.ShopPresetSystem.ShopPresetManager")]
public sealed class ShopPresetManager : SaveableSingleton<ShopPresetManager>
{
    public List<SaveablePreset> savedPresets = [];

    static readonly LocalizedString defaultPresetName = "Preset_Name";

    /// <summary>Raised when the number of layouts has changed.</summary>
    public static event Action? OnPresetCountChanged;

    /// <summary>The number of layouts of all shops at the last count.</summary>
    public static int PresetCount { get; private set; }

    /// <summary>Keeps the current shop's layout under a numbered name.</summary>
    public SaveablePreset CreatePresetForCurrentShop() =>
        Add(new() { name = GetNumberedName(savedPresets.Count + 1) }, ShopManager.CurrentShopSlots);

    /// <summary>Keeps a shop's layout without a name.</summary>
    public SaveablePreset CreatePreset(SlotReferenceCollection? collection) => Add(new(), collection);

    /// <summary>
    /// Returns names for a layout, among them its present one, for a player who cannot type: first one without a
    /// meaning, and then those with which it sets itself up at a place.
    /// </summary>
    public string[] SuggestNames(SaveablePreset preset)
    {
        string[] places =
        [
            .. LocationTemplate.All.Where(static place => place.IsVisible).Select(AutoLoadPreset.GetNameFor).Distinct(),
        ];
        bool isPlace = places.Contains(preset.name);
        return [isPlace ? GetNumberedName(savedPresets.IndexOf(preset) + 1) : preset.name, .. places];
    }

    public void Remove(SaveablePreset preset)
    {
        savedPresets.RemoveAll(other => other == preset);
        RefreshPresetCount();
    }

    /// <summary>Drops the layouts of shops that no longer exist, sorts the rest by name and returns them.</summary>
    public List<SaveablePreset> GetListCleanAndOrdered()
    {
        var valid = savedPresets.Where(static preset => preset.Shop is not null);
        return savedPresets = [.. valid.OrderBy(static preset => preset.name, LocalizationManager.NameOrder)];
    }

    /// <summary>Counts the layouts anew and announces a change.</summary>
    public void RefreshPresetCount()
    {
        int count = GetListCleanAndOrdered().Count;
        if (count == PresetCount) return;

        PresetCount = count;
        OnPresetCountChanged.InvokeSafely(this);
    }

    /// <summary>Returns the number of layouts of one shop, or of all shops when given null.</summary>
    public int GetPresetCountInShop(SlotReferenceCollection? collection) =>
        collection is null ? PresetCount : savedPresets.Count(preset => preset.Shop == collection);

    protected override void OnPostLoad() => RefreshPresetCount();

    protected override void OnPreDispose() => PresetCount = 0;

    static string GetNumberedName(int number) =>
        $"{defaultPresetName.GetPropertyClean()} {number.ToString(LocalizationManager.cultureInfo)}";

    SaveablePreset Add(SaveablePreset preset, SlotReferenceCollection? collection)
    {
        preset.SaveSelectedSlotsToThis(collection);
        savedPresets.Add(preset);
        RefreshPresetCount();
        return preset;
    }
}
