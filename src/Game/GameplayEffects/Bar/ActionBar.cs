using Engine;
using static Game.InputActionIds;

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
        Add(new HotkeyListener(this));
    }

    public GameplayEffectDisplayManager Icons { get; }

    ActionIcon[] ShownIcons => [.. Children.OfType<ActionIcon>().Where(static icon => icon.Active)];

    void AssignHotkeys()
    {
        foreach (var (i, icon) in ShownIcons.Index())
            icon.HotkeyAction = i < hotkeys.Length ? hotkeys[i] : InputActionIds.Empty;
    }

    /// <summary>Presses the icon whose hotkey went down, unless something covers the bar.</summary>
    void OnHotkey(InputEvent e)
    {
        if (IsLeaving || !ModalStack.AcceptsInput(this)) return;

        ShownIcons.ElementAtOrDefault(Array.IndexOf(hotkeys, e.Action.Id))?.Press();
    }

    /// <summary>Listens to the hotkeys while the bar is shown.</summary>
    sealed class HotkeyListener(ActionBar bar) : Component
    {
        protected override void OnEnabled()
        {
            foreach (int hotkey in hotkeys)
                InputPlayer.Instance![hotkey].Subscribe(InputEventType.ButtonJustPressed, bar.OnHotkey);
        }

        protected override void OnDisabled()
        {
            foreach (int hotkey in hotkeys)
                InputPlayer.Instance![hotkey].Unsubscribe(InputEventType.ButtonJustPressed, bar.OnHotkey);
        }
    }
}
