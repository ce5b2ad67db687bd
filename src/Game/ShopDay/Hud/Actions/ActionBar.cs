using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// The column of buttons on a shop day's screen with which the player sets off the things in the shop that can be. Each
/// has a hotkey, from the top down. They work while the shop is open.
/// </summary>
sealed class ActionBar : Column
{
    static readonly int[] hotkeys =
        [ItemBar1, ItemBar2, ItemBar3, ItemBar4, ItemBar5, ItemBar6, ItemBar7];

    public ActionBar() : base(nameof(ActionBar))
    {
        Spacing = 4;
        Icons = new(GameplayEffect.DisplayType.Active, static () => new ActionIcon())
        {
            areItemsInteractable = CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen"),
            OnDisplayChanged = AssignHotkeys,
        };
        Add(Icons);
    }

    public GameplayEffectDisplayManager Icons { get; }

    void AssignHotkeys()
    {
        foreach (var (i, icon) in Children.OfType<ActionIcon>().Where(static icon => icon.Active).Index())
            icon.HotkeyAction = i < hotkeys.Length ? hotkeys[i] : InputActionIds.Empty;
    }
}
