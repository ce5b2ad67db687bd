using Engine;
using Framework;

namespace Game;

/// <summary>
/// The round button with which the player sets off a gameplay effect, such as that of a desk bell. A ring around it
/// empties while the gameplay effect runs, and another while it rests.
/// </summary>
public sealed class ActionIcon : GameplayIcon
{
    const float Diameter = 132, ButtonDiameter = 104;
    const float RingedScale = 0.86f, RestingAlpha = 0.4f, ReadyBounce = 0.15f;

    readonly Image track = new("kit/progress-ring-track") { Anchor = Anchors.Fill, IsHitTarget = false };
    readonly PressButton button;
    ActivationState? state;             // null while the gameplay effect is ready
    bool hasStarted;

    public ActionIcon() : base("Action", backing: null, signSize: 80)
    {
        Size = new(Diameter);
        tooltip.tooltipType = TooltipType.Hint;         // or it would open at every press
        var progress = CreateRing("kit/progress-ring-fill");
        var coolDown = CreateRing("kit/progress-ring-rest");
        button = new(this);
        Children = [track, progress, coolDown, button];

        gameplayActionInspector = new()
        {
            progressFill = progress,
            coolDownFill = coolDown,
            onEffectStarted = Start,
            onEffectStopped = () => Show(null),
            onCoolDownStarted = () => Show(ActivationState.Stopped),
            onCoolDownStopped = BecomeReady,
            onLocked = () => button.Interactable = false,
            onUnlocked = () => button.Interactable = true,
        };
        Add(gameplayActionInspector);
        Show(null);
    }

    /// <summary>The input action whose button presses the icon.</summary>
    public int HotkeyAction { set => button.ItemHotkey.ActionID = value; }

    /// <summary>Presses the button wherever the pointer is, as a hotkey does.</summary>
    public void Press() => button.Navigatable.HandleSubmitInput(ignoreMouse: true);

    protected override void InitInternal(ISpriteDataSource source, bool locked)
    {
        Show(null);
        base.InitInternal(source, locked);
    }

    static Image CreateRing(Picture picture) =>
        new(picture) { Anchor = Anchors.Fill, FillDirection = FillDirection.Clockwise, IsHitTarget = false };

    void Show(ActivationState? newState)
    {
        state = newState;
        bool isReady = state is null;
        track.Active = !isReady;
        button.Prompt.Active = isReady;
        button.LocalScale = new(isReady ? 1 : RingedScale);
        iconTarget.Alpha = state is ActivationState.Stopped ? RestingAlpha : 1;
    }

    void Start()
    {
        hasStarted = true;
        Show(ActivationState.Activated);
    }

    void BecomeReady()
    {
        Show(null);
        UISounds.Play("sound_Ready");
        if (UIMotion.IsReduced) return;

        Tween.FinishAll(this);
        this.Bounce(ReadyBounce);
    }

    /// <summary>Sets the gameplay effect off. Returns false if it ran or rested, and ignored that.</summary>
    bool TrySetOff()
    {
        bool wasReady = state is null;
        hasStarted = false;
        tooltip.RemoveTooltip();                        // after a tap it would stay open until the next one
        gameplayActionInspector!.Click();
        return wasReady || hasStarted;
    }

    /// <summary>The card in the middle of an action icon.</summary>
    sealed class PressButton : CardButton
    {
        readonly ActionIcon icon;
        bool wasIgnored;

        public PressButton(ActionIcon icon)
            : base(new UIObject { Size = new(ButtonDiameter), Children = [icon.Backing] }, "Press")
        {
            this.icon = icon;
            Size = new(ButtonDiameter);
            Prompt = AddPrompt(InputActionIds.Empty);
            Prompt.Offset = new(-12, 8);

            // Keys and gamepad have hotkeys. With the focus on it, a stray press would set it off.
            this.ForPointerOnly();
            ItemHotkey = new(InputActionIds.Empty) { ignoreNavigatability = true, hotkeyDisplay = Prompt };
            Add(ItemHotkey);
        }

        public ButtonPrompt Prompt { get; }
        public HotkeySubmitBehaviour ItemHotkey { get; }

        protected override string FacePicture => "kit/button-round-secondary";
        protected override string PressSound => wasIgnored ? "sound_Denied" : base.PressSound;

        protected override void Submit()
        {
            wasIgnored = !icon.TrySetOff();
            base.Submit();
        }
    }
}
