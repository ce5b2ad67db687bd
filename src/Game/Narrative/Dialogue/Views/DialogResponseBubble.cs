using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// One answer that the player can give in a dialogue. It pops up, grows while it has the focus, and stays for a moment
/// when it has been chosen: an outline is drawn round it, as round a line that somebody speaks.
/// </summary>
public sealed class DialogResponseBubble : PaperButton
{
    const float AppearDelay = 0.08f, ResponseTime = 1.5f;       // seconds
    const float FocusGrowth = 16, FocusSeconds = 0.25f;
    const float PunchStrength = 0.06f, PunchSeconds = 0.2f;
    const float BobHeight = 4, BobSeconds = 0.8f;
    const int PunchSwings = 2;
    const string TransformAnimation = "BubbleTransform";

    /// <summary>The size of an answer without the focus, in canvas units.</summary>
    public static readonly Vector2 BubbleSize = new(510, 84);

    static readonly int[] hotkeys =
    [
        InputActionIds.SelectDialog1, InputActionIds.SelectDialog2,
        InputActionIds.SelectDialog3, InputActionIds.SelectDialog4,
    ];

    static readonly Picture atRest = "kit/answer", focused = "kit/answer-hover";

    static readonly Picture[] transformation =
    [
        "kit/answer-pressed", "kit/answer-given-1", "kit/answer-given-2", "kit/answer-given-3", "kit/answer-given-4",
        "kit/answer-given-5",
    ];

    readonly int index;
    readonly ButtonPrompt keyPrompt;
    readonly ButtonPrompt submitPrompt = CreatePrompt(InputActionIds.UISubmit);
    readonly Image content = new(atRest, "Content") { Anchor = Anchors.Fill, IsHitTarget = false };
    readonly SpriteAnimator spriteAnimator;

    readonly Label label = new NameText
    {
        Name = "Text", Anchor = Anchors.Fill, Size = new(-112, -12), Offset = new(-26, 2), Align = Anchors.Left,
        MinFontSize = 26, LineSpacing = -4,
    };

    Tween? growth, bob, stay;
    bool _wasClicked, _hasAppeared, isFocused;

    /// <param name="index">The answer's place in its list, from the top.</param>
    /// <param name="count">The number of answers in the list.</param>
    public DialogResponseBubble(int index, int count) : base($"Answer {index + 1} of {count}")
    {
        this.index = index;
        Size = BubbleSize;
        Pivot = new(1, 1);
        Active = false;
        content.Add(label);
        content.Add(submitPrompt);
        Add(content);
        spriteAnimator = new(content)
        {
            _spriteAnimations = [new() { name = TransformAnimation, _sprites = transformation, fps = 20 }],
        };
        Add(spriteAnimator);
        Add(new DeviceListener(this));
        keyPrompt = content.Add(CreatePrompt(hotkeys[index]));
        Add(new HotkeySubmitBehaviour(hotkeys[index]));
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
        bob?.Stop();
        Option = option;
        ShowText(option.Line);

        _wasClicked = false;
        _hasAppeared = false;
        isFocused = false;
        spriteAnimator.Stop();
        ShowState();
        this.Navigatable.onSubmit.Active = false;
        this.Navigatable.IsNavigatable = true;
        Size = BubbleSize;
        float delay = index * AppearDelay;
        this.Unfold(delay);
        stay = new(this, UIMotion.UnfoldSeconds, static _ => { })
        {
            Delay = delay, OnStart = static () => UISounds.Play("sound_BubblePop"), OnDone = OnHasAppeared,
        };
        stay.Play();
    }

    public void ShowText(LocalizedLine line) => label.Text = Text.Plain(line.Text);

    /// <summary>Folds away, unless the bubble is doing so or is hidden.</summary>
    public void RequestDisable()
    {
        stay?.Stop();
        bob?.Stop();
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
        bob?.Stop();
        growth?.Finish();
        click.InvokeSafely(this);
        this.Bounce(PunchStrength, PunchSeconds, PunchSwings);
        spriteAnimator.Play(TransformAnimation);
        base.Submit();
        stay = Tween.Run(this, ResponseTime, static _ => { }, done: Leave);
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        foreach (var picture in (Picture[])[atRest, focused, .. transformation])
            batcher.Draw(picture, Rectangle, Colour.White);
    }

    static ButtonPrompt CreatePrompt(int action) => new(action)
    {
        Anchor = Anchors.Right, Pivot = new(0.5f), Offset = new(-48, 2),
    };

    Tween CreateBob() => new(this, BobSeconds, progress => content.Offset = new(0, BobHeight * progress))
    {
        Ease = Easing.InOutQuad, Loops = Tween.Forever, IsPingPong = true,
    };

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
        if (!UIMotion.IsReduced) bob = CreateBob().Play();
        UpdateFocus();
    }

    /// <summary>Grows when the answer has got the focus, and shrinks when it has lost it.</summary>
    void UpdateFocus()
    {
        bool hasFocus = State is not ControlState.Normal;
        if (hasFocus == isFocused) return;

        isFocused = hasFocus;
        growth?.Stop();
        float from = Width;
        float to = isFocused ? BubbleSize.X + FocusGrowth : BubbleSize.X;
        growth = Tween.Run(this, FocusSeconds, progress => Width = float.Lerp(from, to, progress), Easing.InOutQuad);
        (isFocused ? select : deselect).InvokeSafely(this);
    }

    /// <summary>Changes the prompts when the player takes another device.</summary>
    sealed class DeviceListener(DialogResponseBubble bubble) : Component
    {
        protected override void OnEnabled() => ControllerManager.OnControllerTypeChanged += Refresh;
        protected override void OnDisabled() => ControllerManager.OnControllerTypeChanged -= Refresh;

        void Refresh(RealControllerType device) => bubble.ShowPromptOfDevice();
    }
}
