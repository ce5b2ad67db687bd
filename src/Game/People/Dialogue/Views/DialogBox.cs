using Engine;
using Framework;

namespace Game;

/// <summary>
/// The dialogue box along the bottom of every screen: the portrait and name of the speaker, the line, the answers, and
/// the shop that a character may open. It takes all input while the dialogue waits for the player.
/// </summary>
public sealed class DialogBox : UIObject
{
    const int MaxAnswers = 4;
    const float StripHeight = 300, StripSeconds = 0.18f;
    const float AnswerRight = 1844, LastAnswerMiddle = 984, AnswerPitch = 106;

    // A script that goes on by itself waits this long at most before the player can act elsewhere.
    const float InputHoldSeconds = 0.25f;

    readonly ScriptableToggle isOpen = CMSManager.Get<ScriptableToggle>("toggle_IsDialogBoxOpen");
    readonly Func<bool> isShopOpen;
    readonly ScreenSheet frame = new("Frame") { Anchor = Anchors.Bottom };
    readonly UIObject speech = new("Speech") { Size = new(1196, 402), Active = false, BlocksPointer = false };
    readonly OptionListBubbles[] answers;

    readonly Image strip = new("kit/strip", "SpeechStrip")
    {
        Anchor = Anchors.StretchBottom, Height = StripHeight, Fit = Fit.Stretch, Active = false,
    };

    double lastInputTime;

    /// <param name="shop">The shop that a character may open above the lines.</param>
    /// <param name="isShopOpen">Tells whether that shop is open. The dialogue waits for it.</param>
    public DialogBox(UIObject shop, Func<bool> isShopOpen) : base("Dialogue")
    {
        this.isShopOpen = isShopOpen;
        Anchor = Anchors.Fill;
        var lineCard = new Image("kit/bubble-line")
        {
            Anchor = Anchors.BottomRight, Size = new(808, 230), Offset = new(0, 4),
        };
        var portraitBubble = new MainDialogBubble("Line", lineCard, headroom: 22);
        var nonPortraitBubble = CreateNarration();
        var portraitRoot = new UIObject("Portrait") { Anchor = Anchors.TopLeft, Size = new(340, 402) };
        var name = CreateNameRibbon(Text.None);
        portraitBubble.Add(portraitRoot);
        portraitBubble.Add(name);
        speech.Add(nonPortraitBubble);
        speech.Add(portraitBubble);

        // The strip, and not the bubbles on it, which differ in place and size: quick clicks at one place all read on.
        var goOn = new NavigatableElement { showOutline = false, cancelBehavior = null };
        strip.Add(goOn);
        strip.Add(new HotkeySubmitBehaviour(InputActionIds.AdvanceDialog));
        strip.Add(new HotkeySubmitBehaviour(InputActionIds.UISubmit));      // right after the mouse, it has no focus yet

        // A letter or a clue that comes in the middle of a dialogue reaches down to the line.
        var popUps = CMSManager.Get<ScriptableToggle>("toggle_PopUps");
        frame.Add(new ToggleListenerGroupCanvasGroup([popUps], CombinationType.None) { turnOffAfter = false });

        Add(strip);
        Add(frame);
        Place(speech, 72, 632);
        answers = [.. Enumerable.Range(1, MaxAnswers).Select(CreateAnswers)];
        View = new()
        {
            portraitRoot = portraitRoot,
            characterNameText = name.Title,
            mainBubbleNavigatable = goOn,
            portraitBubble = portraitBubble,
            nonPortraitBubble = nonPortraitBubble,
            optionLists = answers,
        };
        goOn.onSubmit = new(View.ContinueLine);
        View.startedShowingDialog += Open;
        View.finishedShowingDialog += Close;

        Add(View);
        foreach (var list in answers) Add(list);
        Add(new Modal { Condition = IsHoldingInput, Escape = EscapeResponse.PassThrough });
        Add(new NavigatableGroup { defaultElement = goOn, cancelBehavior = null });
        Add(new Preparation(this));
        frame.Add(shop);
        goOn.navigatableConditional = () => View.IsActive && !isShopOpen();
    }

    public DialogViewMain View { get; }

    /// <summary>Whether the dialogue goes on only when the player reads on, answers or closes the shop.</summary>
    public bool IsAwaitingPlayer => View.IsAwaitingPlayer || isShopOpen();

    static Ribbon CreateNameRibbon(Text name) =>
        new(name, isTeal: true) { Anchor = Anchors.TopLeft, Offset = new(364, -132) };

    /// <summary>
    /// Creates the bubble for what nobody says: a card in the middle of the strip, or of what answers leave of it, on
    /// which the wren has sat down.
    /// </summary>
    static MainDialogBubble CreateNarration()
    {
        var card = new Image("kit/panel-card")
        {
            Anchor = Anchors.Bottom, Size = new(980, 204), Offset = new(64, 6),
            Children =
            [
                new Image("wren")
                {
                    Anchor = Anchors.TopLeft, Size = new(150, 150), Offset = new(44, 138), IsHitTarget = false,
                },
            ],
        };
        return new("Narration", card) { TextAlign = Anchors.Centre, ShiftWithoutAnswers = 226 };
    }

    /// <summary>
    /// Rasterizes the box's pictures and letters and builds the portraits, behind a loading screen. One portrait is
    /// rendered out of sight, because the first one takes long.
    /// </summary>
    async Task Prepare()
    {
        frame.FitOnCanvas();
        var portrait = CMSManager.GetAtomsOfType<CharacterPortraitAtom>()
            .FirstOrDefault(static speaker => speaker.portraitObject is not null)?.SpawnPortraitAt(View.portraitRoot);
        await Task.WhenAll(
            PicturePreloader.Preload(this), PicturePreloader.Preload(CreateNames()), PortraitBody.PrepareAll());
        if (portrait is null) return;

        await portrait.Prepare();
        portrait.Destroy();
    }

    /// <summary>
    /// Creates the names of all speakers as the box shows them, so that they can be rasterized ahead.
    /// </summary>
    UIObject CreateNames() => new("Names")
    {
        LocalScale = frame.LocalScale,
        Children =
        [
            .. CMSManager.GetAtomsOfType<CharacterPortraitAtom>()
                .Select(static atom => CreateNameRibbon(Text.Plain(atom.GetName()))),
        ],
    };

    bool IsHoldingInput()
    {
        if (IsAwaitingPlayer) lastInputTime = Clock.UnscaledTime;
        return (View.IsActive || isShopOpen()) && Clock.UnscaledTime - lastInputTime <= InputHoldSeconds;
    }

    void Open()
    {
        isOpen.SetState(true);
        speech.Unfold();
        UISounds.Play("sound_BubblePop");
        strip.Active = true;
        Tween.Run(strip, StripSeconds, progress => strip.Offset = new(0, StripHeight * (progress - 1)));
    }

    void Close()
    {
        isOpen.SetState(false);
        speech.Fold();
        UISounds.Play("sound_Fold", isMinor: true);        // an answer that ends the dialogue is heard
        foreach (var list in answers) list.HideAnswers();
        Tween.Run(
            strip, StripSeconds, progress => strip.Offset = new(0, -StripHeight * progress),
            done: () => strip.Active = View.IsActive);
    }

    OptionListBubbles CreateAnswers(int count)
    {
        var bubbles = new DialogResponseBubble[count];
        for (int i = 0; i < count; i++)
        {
            bubbles[i] = new(i, count);
            Place(bubbles[i], AnswerRight, LastAnswerMiddle - AnswerPitch * (count - 1 - i));
        }
        return new(bubbles) { isLargest = count == MaxAnswers };
    }

    /// <summary>Puts an element into the box by its pivot's distance from the left and top of the frame.</summary>
    void Place(UIObject element, float left, float top)
    {
        element.Anchor = Anchors.TopLeft;
        element.Offset = new(left, -top);
        frame.Add(element);
    }

    /// <summary>
    /// Prepares the box whenever a scene of a run has been built. Nobody speaks in the main menu, which must be quick.
    /// </summary>
    sealed class Preparation(DialogBox box) : Component
    {
        protected override void OnCreated() => SceneLoader.OnLocationLoadingStateChanged += OnLoadingStateChanged;
        protected override void OnDestroyed() => SceneLoader.OnLocationLoadingStateChanged -= OnLoadingStateChanged;

        void OnLoadingStateChanged(SceneLoader.SceneLoadingState state)
        {
            bool isDue = state is SceneLoader.SceneLoadingState.BeforeActivatingScene
                && !SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE);
            if (isDue && Window.IsOpen && GameState.IsSetup) SceneLoader.AddAwaitedOperation(0, box.Prepare);
        }
    }
}
