using Engine;

namespace Game;

/// <summary>The ways out of a running game. Both save it.</summary>
public sealed class EscapeMenu : LocalUIManager
{
    readonly ScriptableToggle _toggle = CMSManager.Get<ScriptableToggle>("toggle_EscapeMenu");
    LocalUIManager? putAway;

    public EscapeMenu() : base("EscapeMenu")
    {
        IsHitTarget = true;
        Add(new ConditionalCanvas(_toggle) { FadeInTime = UIMotion.UnfoldSeconds, FadeOutTime = UIMotion.FoldSeconds, OnValueChanged = MakeRoom });
        Add(new ConfirmationDialog("Escape_Title", Close,
            new TextButton("Escape_Continue") { IsPrimary = true, OnSubmit = Close, Hotkey = new(InputActionIds.ToggleEscMenu) },
            new TextButton("Menu_To_Menu") { OnSubmit = GameInitializerManaged.SaveAndReset },
            new TextButton("Menu_Quit") { OnSubmit = GameInitializerManaged.SaveAndQuit }));
    }

    /// <summary>Not over the first page, which has its own way out, nor while a scene is on its way.</summary>
    public void Open()
    {
        if (!SceneLoader.isLoadingScene && !SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE)) _toggle.SetState(true);
    }

    public void Close() => _toggle.SetState(false);

    protected override void Setup() => InputPlayer.Instance![InputActionIds.ToggleEscMenu].Subscribe(InputEventType.ButtonJustPressed, OnEscToggle);
    protected override void Dispose() => InputPlayer.Instance![InputActionIds.ToggleEscMenu].Unsubscribe(InputEventType.ButtonJustPressed, OnEscToggle);

    /// <summary>The menu has the world to itself: no other button peeps out from under it, or answers to its hotkey.</summary>
    void MakeRoom(bool isOpen)
    {
        var screen = UIManager.currentLocalUIManager;
        if (putAway == screen) putAway?.FadeIn(UIMotion.UnfoldSeconds);
        putAway = isOpen && screen is { Active: true } ? screen : null;
        putAway?.FadeOut(UIMotion.FoldSeconds, turnOffAfter: false);
    }

    /// <summary>What lies over the screen, this menu too, is left first.</summary>
    void OnEscToggle(InputEvent e)
    {
        if (NavigatableBase.Foremost is { } foremost) foremost.HandleCancelInput();
        else Open();
    }
}
