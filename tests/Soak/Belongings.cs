using Engine;
using Framework;
using Game;

namespace Soak;

/// <summary>
/// Something that no press may change by accident: how to describe it, and with what the player changes it.
/// </summary>
/// <param name="Describe">
/// Returns the present state: an empty text if there is nothing to lose, and null while it may change by itself.
/// </param>
/// <param name="IsChangedBy">Returns whether a press now on a target, or on nothing, is meant to change it.</param>
sealed record Belongings(string Name, Func<string?> Describe, Func<SceneObject?, bool> IsChangedBy)
{
    public static readonly Belongings[] All =
    [
        new("where things stand", () => DialogManager.IsDialogRunning ? null : DescribeThings(), static target =>
            target is null && IDraggableSource.isDragging               // puts away what the player has in hand
            || target is EquipableItemUISlot or PurchaseSlot            // which may bring a bookcase
            || IsIn("Layout", target) || target?.Get<DragTarget>() is not null),
        new("the layouts", DescribeLayouts, static target =>
            target is PurchaseSlot || IsIn("Layout", target) || IsIn("KeepLayout", target) || IsIn("Options", target))
        {
            IsIrrevocable = true,
        },
        new("the question", DescribeQuestion, static target => target is DialogResponseBubble) { IsIrrevocable = true },
        new("the settings", DescribeSettings, static target =>
            target?.GetInParents<SettingsScreen>() is not null || IsIn("Options", target)),
        new("the books on the shelves", DescribeShelves, static target =>
            target is PurchaseSlot or (not null and not Control)),
        new("the marks", DescribeMarks, static target => target is PurchaseSlot || IsIn("PurchaseWindow", target)),
        new("the scene", DescribeScene, static target => target is not null),
        new("the escape menu", DescribeMenu, static target => target is not null),
    ];

    /// <summary>Whether a change cannot be taken back with the next press.</summary>
    public bool IsIrrevocable { get; private init; }

    /// <summary>Describes what stands where in the shop, and the layouts that the player has kept.</summary>
    public static string DescribeFurnishing() => $"{DescribeThings()}\n{DescribeLayouts()}";

    static bool IsIn(string name, SceneObject? target) =>
        target is not null && (target.Name == name || IsIn(name, target.Parent));

    static string DescribeThings() => string.Join(' ', Slots.Instance.equipedItems
        .Select(static placement => $"{placement.Key.name}:{placement.Value.name}").Order(StringComparer.Ordinal));

    static string DescribeLayouts() => string.Join(' ', ShopPresetManager.Instance.savedPresets
        .Select(static layout => $"{layout.name}:{layout.loadableItems.Count}").Order(StringComparer.Ordinal));

    static string DescribeQuestion()
    {
        bool isAsked = Array.Exists(
            UIManager.GetScreen<DialogBox>().View.optionLists, static answers => answers.IsAwaitingChoice);
        return isAsked ? $"one in {DialogManager.Instance!.dialogueRunner.CurrentNodeName}" : "";
    }

    static string DescribeSettings() => string.Join(' ', SettingsManager.Instance!.behaviors
        .Select(static setting => $"{setting.Key}={setting.Value.ToSavableString()}"));

    static string? DescribeShelves() => !SceneLoader.IsCurrentScene(SceneLoader.STOCKING_SCREEN_SCENE)
        ? null
        : string.Join(' ', Inventory.Instance.shelfManager.equippedShelves
            .Select(static shelf => $"{shelf.Key.name}:{string.Join(',', shelf.Value.distribution)}"));

    /// <summary>Describes whether the menu is open. A bug report opens it again by itself.</summary>
    static string? DescribeMenu() =>
        CMSManager.Get<ScriptableToggle>("toggle_BugReport").on
            ? null
            : $"{CMSManager.Get<ScriptableToggle>("toggle_EscapeMenu").on}";

    /// <summary>Describes what the player has to spend between two shop days. At a place, books are sold.</summary>
    static string? DescribeMarks() => SceneLoader.IsSavingScene ? $"{Inventory.Instance.money.Value}" : null;

    /// <summary>Describes where the run is between two shop days. Those end by themselves.</summary>
    static string? DescribeScene() =>
        SceneLoader.IsSavingScene ? $"{SceneLoader.CurrentGameSceneAddress} {SceneLoader.isLoadingScene}" : null;
}
