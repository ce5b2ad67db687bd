using Engine;

namespace Framework;

/// <summary>
/// Base class of the buttons that look like a piece of card. The button and its content rise on hover and sink when
/// pressed or disabled.
/// </summary>
public abstract class CardButton : PaperButton
{
    const float HoverLift = 3, PressedLift = -5;
    const float HalfThickness = 3;          // of the card's lower edge; the content is centred above that edge

    // Joining a picture's name would allocate at every redraw. So would a state that is not kept as a number, because
    // precompiled code allocates whenever a dictionary compares an enum.
    static readonly Dictionary<(string Face, int State), Picture> statePictures = [];

    Tween? liftTween;
    float lift;

    /// <param name="content">The element shown on the button's face.</param>
    protected CardButton(UIObject content, string name) : base(name)
    {
        Content = Add(content);
        SetLift(0);
    }

    /// <summary>
    /// Adds a hotkey that presses this button without the focus, and shows its prompt: <c>Hotkey = new(UICancel)</c>.
    /// </summary>
    public HotkeySubmitBehaviour Hotkey
    {
        init
        {
            value.hotkeyDisplay = AddPrompt(value.ActionID, hasRing: value.holdButton);
            Add(value);
        }
    }

    /// <summary>Shows the prompt of an action that does the same as this button, such as leaving a screen.</summary>
    public int PromptAction { init => AddPrompt(value); }

    protected UIObject Content { get; }

    /// <summary>
    /// The address of the button's picture in the normal state, to which the others append their
    /// <see cref="GetPictureSuffix">suffix</see>.
    /// </summary>
    protected abstract string FacePicture { get; }

    /// <summary>Returns what a state appends to the address of a button's picture.</summary>
    public static string GetPictureSuffix(ControlState state) => state switch
    {
        ControlState.Hover => "-hover",
        ControlState.Pressed => "-pressed",
        ControlState.Disabled => "-disabled",
        _ => "",
    };

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        Content.Alpha = State == ControlState.Disabled ? 0.5f : 1;

        float from = lift;
        float to = GetLift(State);
        liftTween?.Stop();
        if (from == to)
        {
            RequestRedraw();
            return;
        }

        liftTween = Tween.Run(
            this,
            GetLiftSeconds(from, to),
            progress => SetLift(float.Lerp(from, to, progress)),
            from < 0 ? Easing.OutBack : Easing.OutQuad);
    }

    protected override void Draw(UIBatcher batcher) => Draw(batcher, State);

    protected override void DrawAllStates(UIBatcher batcher)
    {
        foreach (var state in Enum.GetValues<ControlState>()) Draw(batcher, state);
    }

    /// <summary>Adds the prompt of an input action to the button's bottom right corner.</summary>
    protected virtual ButtonPrompt AddPrompt(int action, bool hasRing = false) =>
        Content.Add(new ButtonPrompt(action, hasRing) { Anchor = Anchors.BottomRight, Pivot = new(0.3f, 0.7f) });

    /// <summary>
    /// Returns a button's icon: the single-colour version on an enabled primary button, else the usual one.
    /// </summary>
    protected Picture GetIconPicture(bool isPrimary, string icon) =>
        (isPrimary && State != ControlState.Disabled ? "icons/plain/" : "icons/") + icon;

    static float GetLift(ControlState state) => state switch
    {
        ControlState.Normal => 0,
        ControlState.Hover => HoverLift,
        _ => PressedLift,
    };

    static float GetLiftSeconds(float from, float to)
    {
        if (to == PressedLift) return UIMotion.PressSeconds;
        return from < 0 ? UIMotion.ReleaseSeconds : UIMotion.HoverSeconds;
    }

    static Picture GetStatePicture(string face, ControlState state)
    {
        if (statePictures.TryGetValue((face, (int)state), out var picture)) return picture;

        return statePictures[(face, (int)state)] = face + GetPictureSuffix(state);
    }

    void Draw(UIBatcher batcher, ControlState state)
    {
        // Each state's picture already includes that state's lift.
        var bounds = Rectangle;
        bounds = bounds with { Y = bounds.Y + lift - GetLift(state) };
        batcher.Draw(GetStatePicture(FacePicture, state), bounds, Colour.White);
    }

    void SetLift(float value)
    {
        lift = value;
        Content.Offset = new(0, lift + HalfThickness);
        RequestRedraw();
    }
}
