using Engine;

namespace Framework;

/// <summary>
/// Shows the button glyph of an input action for the player's current device. For a button that must be held, a
/// progress ring surrounds the glyph. Touch has no buttons, so under touch the prompt shows nothing.
/// </summary>
public sealed class ButtonPrompt : UIObject
{
    /// <summary>Called when the progress ring begins to fill, is emptied, or is full.</summary>
    public Action? onStart, onReset, onFinish;

    readonly Label glyph = new() { FontSize = 28, LargeFontSize = 36, WordWrap = false };

    readonly Image? ring;
    Tween? fillTween;

    public ButtonPrompt(int action, bool hasRing = false)
    {
        if (hasRing)
        {
            Size = new(64, 64);
            Add(new Image("kit/progress-ring-track") { Anchor = Anchors.Fill, IsHitTarget = false });
            ring = Add(new Image("kit/progress-ring-fill")
            {
                Anchor = Anchors.Fill, IsHitTarget = false, FillAmount = 0, FillDirection = FillDirection.Clockwise,
            });
        }

        Add(glyph);
        Add(new TouchHider(this));
        Show(action);
    }

    /// <summary>Creates a prompt that hangs at the lower right corner of a button, clear of its icon.</summary>
    public static ButtonPrompt CreateAtCorner(int action, bool hasRing) => new(action, hasRing)
    {
        Anchor = Anchors.BottomRight, Pivot = new(1, 0.5f), Offset = new(34, -20), IgnoresLayout = true,
        Components = [ObjectAdjuster.ForMobileUI(new SetAnchoredPosition(new(42, -30)))],
    };

    /// <summary>
    /// Shows the prompt only while its button does what the prompt says. Its place stays free meanwhile.
    /// </summary>
    public void ShowWhile(Func<bool> isTrue) => Add(new Watcher(this, isTrue));

    /// <summary>Changes the input action whose button glyph is shown. A negative one shows nothing.</summary>
    public void Show(int action) =>
        glyph.Text = action < 0 ? Text.None : Text.Plain(ActionRichTextTranslator.GetActionName(action));

    /// <summary>Shows the glyph of the button that moves an axis in one direction.</summary>
    public void ShowDirection(int axis, bool isNegative) =>
        glyph.Text = Text.Plain(ActionRichTextTranslator.GetDirectionName(axis, isNegative));

    /// <summary>
    /// Starts filling the progress ring around a hold-button prompt. It is full when the press counts as a long press.
    /// </summary>
    public void StartFill()
    {
        fillTween?.Stop();
        if (ring is null) return;
        fillTween = Tween.Run(
            this, InputPlayer.Instance!.LongPressTime, progress => ring.FillAmount = progress,
            done: () => onFinish?.Invoke());
        onStart?.Invoke();
    }

    /// <summary>Stops and empties the progress ring around a hold-button prompt.</summary>
    public void ResetFill()
    {
        fillTween?.Stop();
        if (ring is null) return;
        ring.FillAmount = 0;
        onReset?.Invoke();
    }

    /// <summary>
    /// Hides the parts of a prompt under touch, and empties its ring whenever it appears. Whether the prompt is active
    /// is left to its owner.
    /// </summary>
    sealed class TouchHider(ButtonPrompt prompt) : Component
    {
        protected override void OnEnabled()
        {
            ControllerManager.OnControllerTypeChanged += Apply;
            Apply(ControllerManager.CurrentControllerType);
            prompt.ResetFill();
        }

        protected override void OnDisabled() => ControllerManager.OnControllerTypeChanged -= Apply;

        void Apply(RealControllerType device)
        {
            foreach (var part in prompt.Children) part.Active = device is not RealControllerType.Touch;
        }
    }

    /// <summary>Asks once a frame whether the prompt is true.</summary>
    sealed class Watcher(ButtonPrompt prompt, Func<bool> isTrue) : Component
    {
        protected override void OnLateUpdate() => prompt.Alpha = isTrue() ? 1 : 0;
    }
}
