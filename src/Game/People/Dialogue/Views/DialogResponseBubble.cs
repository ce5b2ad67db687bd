using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// One answer that the player can give in a dialogue: a bubble, and a small blob that leads from it to the player. The
/// bubble grows while it has the focus, and stays for a moment when it has been chosen: an outline is drawn round it,
/// as round a line that somebody speaks.
/// </summary>
public sealed class DialogResponseBubble : PaperButton
{
    const float AppearDelay = 0.08f, ResponseTime = 1.5f;       // seconds
    const float BubbleDelay = 0.1f;                             // after the blob

    // With the focus the bubble is larger than at rest, and the blob smaller.
    const float FocusedBlobScale = 0.1f / 0.17f, FocusSeconds = 0.25f;
    const float FontSize = 27, MinFontSize = 24;

    const float PunchStrength = 0.06f, PunchSeconds = 0.2f;
    const float BobHeight = 4, BobSeconds = 0.8f, BlobBobSeconds = 0.6f;
    const int PunchSwings = 2;
    const string TransformAnimation = "BubbleTransform";

    // In the large UI an answer grows only a little, because all of them have to be read before one is chosen.
    static readonly Vector2 normalSize = new(448, 78);
    static readonly Vector2 largeUISize = normalSize * 1.2f;
    static readonly Vector2 focusedSize = normalSize / 0.8f;

    static readonly int[] hotkeys =
    [
        InputActionIds.SelectDialog1, InputActionIds.SelectDialog2,
        InputActionIds.SelectDialog3, InputActionIds.SelectDialog4,
    ];

    static readonly Vector2 blobPosition = new(34, -14);        // from the middle of the bubble's right edge

    static readonly Picture atRest = "kit/answer", focused = "kit/answer-hover";

    static readonly Picture[] transformation =
    [
        "kit/answer-pressed", "kit/answer-given-1", "kit/answer-given-2", "kit/answer-given-3", "kit/answer-given-4",
        "kit/answer-given-5",
    ];

    readonly int index;
    readonly ButtonPrompt keyPrompt;
    readonly ButtonPrompt submitPrompt = CreatePrompt(InputActionIds.UISubmit);
    readonly Image content = new(atRest, "Content") { IsHitTarget = false };
    readonly SpriteAnimator spriteAnimator;

    readonly Image blob = new("kit/answer-blob", "Blob")
    {
        Anchor = Anchors.Right, Pivot = new(0.5f), Size = new(24, 24), IsHitTarget = false,
    };

    readonly Label label = new NameText
    {
        Name = "Text", Anchor = Anchors.Fill, Align = Anchors.Left, LineSpacing = -4,
    };

    Tween? growth, bob, blobBob, stay;
    float focus;                                // from 0 (at rest) to 1
    Vector2 sizeAtRest;
    bool _wasClicked, _hasAppeared, isFocused;

    /// <param name="index">The answer's place in its list, from the top.</param>
    /// <param name="count">The number of answers in the list.</param>
    public DialogResponseBubble(int index, int count) : base($"Answer {index + 1} of {count}")
    {
        this.index = index;
        Pivot = new(1, 0.5f);
        Active = false;
        this.Navigatable.ignoresRepeatedSubmit = true;
        content.Add(label);
        content.Add(submitPrompt);
        Add(blob);
        Add(content);
        spriteAnimator = new(content)
        {
            _spriteAnimations = [new() { name = TransformAnimation, _sprites = transformation, fps = 20 }],
        };
        Add(spriteAnimator);
        Add(new DeviceListener(this));
        keyPrompt = content.Add(CreatePrompt(hotkeys[index]));
        Add(new HotkeySubmitBehaviour(hotkeys[index]));
        Add(new GenericConditionListener(new MobileUICondition()) { onValueChanged = SetSizeAtRest });
    }

    /// <summary>Raised when the player turns to the answer, turns away from it, and chooses it.</summary>
    public event Action? select, deselect, click;

    /// <summary>Raised when the bubble is sent away, and when it has left by itself after it was chosen.</summary>
    public event Action? disappear, finish;

    /// <summary>The answer that the bubble shows, or null before the first.</summary>
    public DialogueOption? Option { get; private set; }

    protected override string PressSound => "sound_Choice";

    /// <summary>Pops up with an answer, after those above it.</summary>
    public void Show(DialogueOption option)
    {
        stay?.Stop();
        growth?.Stop();
        StopBobbing();
        Option = option;
        ShowText(option.Line);

        _wasClicked = false;
        _hasAppeared = false;
        isFocused = false;
        spriteAnimator.Stop();
        ShowState();
        this.Navigatable.onSubmit.Active = false;
        this.Navigatable.IsNavigatable = true;

        Tween.FinishAll(this);
        Active = true;
        SetFocus(0);
        PopUp();
    }

    public void ShowText(LocalizedLine line) => label.Text = Text.Plain(line.Text);

    /// <summary>Folds away, unless the bubble is doing so or is hidden.</summary>
    public void RequestDisable()
    {
        stay?.Stop();
        StopBobbing();
        ReleaseInput();
        if (!Active || IsLeavingSelf) return;

        disappear.InvokeSafely(this);
        this.Fold();
    }

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        ShowPromptOfDevice();
        if (_wasClicked) return;

        ShowState();
        if (_hasAppeared) UpdateFocus();
    }

    protected override void Submit()
    {
        _wasClicked = true;
        ReleaseInput();
        StopBobbing();
        growth?.Finish();
        click.InvokeSafely(this);
        this.Bounce(PunchStrength, PunchSeconds, PunchSwings);
        blob.Fold();
        spriteAnimator.Play(TransformAnimation);
        base.Submit();
        stay = Tween.Run(this, ResponseTime, static _ => { }, done: Leave);
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        var focusedRectangle = new Rectangle(Rectangle.BottomLeft, focusedSize);
        foreach (var picture in (Picture[])[atRest, focused, .. transformation])
        {
            batcher.Draw(picture, Rectangle, Colour.White);
            batcher.Draw(picture, focusedRectangle, Colour.White);
        }
    }

    static ButtonPrompt CreatePrompt(int action) => new(action)
    {
        Anchor = Anchors.Right, Pivot = new(0.5f), Offset = new(-38, 2),
    };

    /// <summary>Lets an element bob for ever, up from where it rests.</summary>
    Tween Bob(UIObject element, Vector2 rest, float seconds) =>
        new Tween(this, seconds, progress => element.Offset = rest + new Vector2(0, BobHeight * progress))
        {
            Ease = Easing.InOutQuad, Loops = Tween.Forever, IsPingPong = true,
        }.Play();

    /// <summary>Lets bubble and blob rest.</summary>
    void StopBobbing()
    {
        bob?.Stop();
        blobBob?.Stop();
    }

    /// <summary>Lets the blob unfold, and then the bubble.</summary>
    void PopUp()
    {
        content.Offset = Vector2.Zero;
        blob.Offset = blobPosition;
        float delay = index * AppearDelay;
        blob.Unfold(delay);
        content.Unfold(delay + BubbleDelay);
        stay = new(this, UIMotion.UnfoldSeconds, static _ => { })
        {
            Delay = delay + BubbleDelay,
            OnStart = static () => UISounds.Play("sound_BubblePop"),
            OnDone = OnHasAppeared,
        };
        stay.Play();
    }

    void ShowState() => content.Picture = State is ControlState.Normal ? atRest : focused;

    /// <summary>Folds away after the answer has been given, and loses its outline again.</summary>
    void Leave()
    {
        spriteAnimator.PlayBackwards(TransformAnimation);
        this.Fold();
        Tween.Run(this, UIMotion.FoldSeconds, static _ => { }, done: () => finish.InvokeSafely(this));
    }

    /// <summary>Shows the answer's own key, or on a gamepad the button that chooses the focused answer.</summary>
    void ShowPromptOfDevice()
    {
        keyPrompt.Active = !ControllerManager.IsGamePad;
        submitPrompt.Active = ControllerManager.IsGamePad && State is not ControlState.Normal;
    }

    /// <summary>Takes no input from now on, so that the focus goes back to the line.</summary>
    void ReleaseInput()
    {
        this.Navigatable.onSubmit.Active = false;
        this.Navigatable.IsNavigatable = false;
    }

    void OnHasAppeared()
    {
        _hasAppeared = true;
        this.Navigatable.onSubmit.Active = true;
        if (!UIMotion.IsReduced)
        {
            bob = Bob(content, Vector2.Zero, BobSeconds);
            blobBob = Bob(blob, blobPosition, BlobBobSeconds);
        }
        UpdateFocus();
    }

    /// <summary>Grows when the answer has got the focus, and shrinks when it has lost it.</summary>
    void UpdateFocus()
    {
        bool hasFocus = State is not ControlState.Normal;
        if (hasFocus == isFocused) return;

        isFocused = hasFocus;
        growth?.Stop();
        float from = focus;
        float to = isFocused ? 1 : 0;
        if (UIMotion.IsReduced) SetFocus(to);
        else growth = Tween.Run(this, FocusSeconds, part => SetFocus(float.Lerp(from, to, part)), Easing.InOutQuad);
        (isFocused ? select : deselect).InvokeSafely(this);
    }

    void SetSizeAtRest(bool isLargeUI)
    {
        sizeAtRest = isLargeUI ? largeUISize : normalSize;
        content.Size = sizeAtRest;

        float textScale = sizeAtRest.Y / normalSize.Y;
        label.FontSize = FontSize * textScale;
        label.MinFontSize = MinFontSize * textScale;
        label.Size = new Vector2(-92, -10) * textScale;         // leaves room for the prompt at the right
        label.Offset = new Vector2(-22, 2) * textScale;
        SetFocus(focus);
    }

    /// <summary>Gives bubble and blob their sizes between those at rest (0) and with the focus (1).</summary>
    void SetFocus(float amount)
    {
        focus = amount;
        float scale = float.Lerp(1, focusedSize.Y / sizeAtRest.Y, amount);
        Size = sizeAtRest * scale;
        content.LocalScale = new(scale);
        blob.LocalScale = new(float.Lerp(1, FocusedBlobScale, amount));
    }

    /// <summary>Changes the prompts when the player takes another device.</summary>
    sealed class DeviceListener(DialogResponseBubble bubble) : Component
    {
        protected override void OnEnabled() => ControllerManager.OnControllerTypeChanged += Refresh;
        protected override void OnDisabled() => ControllerManager.OnControllerTypeChanged -= Refresh;

        void Refresh(RealControllerType device) => bubble.ShowPromptOfDevice();
    }
}
