using Engine;
using Framework;

namespace Game;

/// <summary>
/// The controls of an offer of advice. The visitor's sale bubble itself is a small button with a timer; the oldest
/// offer also gets a large card above it, with the visitor's words and a proper button.
/// </summary>
public sealed class OfferView
{
    const int UrgentSeconds = 5;
    const float MaxPromptWidth = 330;

    readonly HotkeySubmitBehaviour hotkey = new(InputActionIds.StartRecommendation) { Enabled = false };
    readonly NameText prompt = new() { FontSize = 28, MaxSize = new(MaxPromptWidth, float.PositiveInfinity) };
    readonly TextButton largeButton = new(Text.Key("Notice_Recommend")) { IsPrimary = true, Icon = "heart" };
    readonly ButtonPrompt largePrompt = new(InputActionIds.StartRecommendation);
    readonly TimerRing largeRing = new(diameter: 72, fontSize: 28);

    readonly ButtonPrompt smallPrompt = new(InputActionIds.StartRecommendation)
    {
        Anchor = Anchors.BottomRight, Pivot = new(0.5f), Offset = new(-2, 4),
    };

    readonly TimerRing smallRing = new(diameter: 56, fontSize: 24)
    {
        Anchor = Anchors.TopRight, Pivot = new(0.5f), Offset = new(-4, -4),
    };

    int secondsLeft;

    public OfferView()
    {
        SmallButton = new PlainButton("Offer")
        {
            Anchor = Anchors.Fill,
            HitPadding = -BubbleLayout.Overhang,
            Active = false,
            OnSubmit = Accept,
            Components = [hotkey, new PromptUpdater(this)],
            Children = [smallRing, smallPrompt],
        };

        var face = new PlainButton("OfferCard")
        {
            OnSubmit = Accept,
            Children =
            [
                new Row
                {
                    Align = Anchors.Centre,
                    Spacing = 18,
                    Padding = new(Left: 24, Top: 16, Right: 24, Bottom: 16),
                    Children = [prompt, largeButton, largePrompt, largeRing],
                },
            ],
        };
        LargeCard = new("LargeOffer") { Active = false, Children = [face] };
        largeButton.OnSubmit = Accept;
        largeButton.Add(new SlippedClick(this, otherPart: face));
        face.Add(new SlippedClick(this, otherPart: largeButton));

        // For keys and gamepad an offer is one control, the small button, even while the large card stands for it.
        face.Navigatable.navigatableConditional = IsTakingPointer;
        largeButton.Navigatable.navigatableConditional = IsTakingPointer;
    }

    /// <summary>Called when the player takes the offer up, by any device.</summary>
    public Action? OnAccepted { get; set; }

    /// <summary>The invisible button that covers the visitor's sale bubble while the offer is open.</summary>
    public Button SmallButton { get; }

    /// <summary>The card with the visitor's words and the button, which is shown for the oldest offer.</summary>
    public TailedBubble LargeCard { get; }

    /// <summary>Whether the offer is waiting for the player.</summary>
    public bool IsOpen
    {
        get => SmallButton.Active;
        set
        {
            SmallButton.Active = value;
            IsOldest &= value;
        }
    }

    /// <summary>Whether no other open offer was made before this one.</summary>
    public bool IsOldest { get; set; }

    /// <summary>Whether the large card is up, and so shows the timer and the hotkey instead of the bubble.</summary>
    public bool IsLarge
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            SmallButton.Navigatable.viewportRectProvider = value ? largeButton : null;
            smallRing.Active = !value;
            RefreshPrompts();
        }
    }

    /// <summary>The id of the input action that accepts the offer, or null if it has no hotkey.</summary>
    public int? Hotkey
    {
        get => hotkey.Enabled ? hotkey.ActionID : null;
        set
        {
            hotkey.Enabled = value is not null;
            if (value is { } action)
            {
                hotkey.ActionID = action;
                smallPrompt.Show(action);
                largePrompt.Show(action);
            }

            RefreshPrompts();
        }
    }

    /// <summary>Sets the words with which the visitor asks.</summary>
    public void SetPrompt(Text text)
    {
        prompt.Text = text;

        // All offers take turns, so that the next visitor of a kind does not ask in the same words.
        prompt.Variant = Date.Today.TotalDays + RecommendationRequestManager.Instance.OffersToday;
        LargeCard.LayOut();
    }

    /// <summary>Shows the time that is left. The oldest offer ticks through its last seconds.</summary>
    /// <param name="fraction">The part of the offer's time that is left, from 0 to 1.</param>
    /// <param name="duration">The offer's whole time in seconds.</param>
    public void ShowTimeLeft(float fraction, float duration)
    {
        int seconds = (int)MathF.Ceiling(fraction * duration);
        bool isUrgent = seconds <= UrgentSeconds;
        bool isNewSecond = seconds > 0 && seconds < secondsLeft;
        if (IsOldest && isUrgent && isNewSecond) SaleSounds.Play("sound_OfferTick", SmallButton);

        secondsLeft = seconds;
        smallRing.Show(fraction, seconds, isUrgent);
        largeRing.Show(fraction, seconds, isUrgent);
    }

    /// <summary>Presses the offer's button as the player would, wherever the pointer is.</summary>
    public void Submit() => SmallButton.Navigatable.HandleSubmitInput(ignoreMouse: true);

    bool IsTakingPointer() => IsOpen && ControllerManager.IsUsingPointer;

    void Accept() => OnAccepted?.Invoke();

    void RefreshPrompts()
    {
        // While somebody speaks, the hotkey does nothing. The card of the hotkey's offer comes back afterwards.
        bool hasPrompt = Hotkey is not null && !ControllerManager.IsTouch && !DialogManager.IsDialogRunning;
        smallPrompt.Active = hasPrompt && !IsLarge;
        largePrompt.Active = hasPrompt;
    }

    /// <summary>A button without a picture of its own, which makes whatever lies under it pressable.</summary>
    sealed class PlainButton(string name) : PaperButton(name);

    /// <summary>
    /// Accepts an offer when a press begins on its card and ends on the card's button, or the other way round. That is
    /// no click on either, and it happens when the view moves the card under a resting pointer.
    /// </summary>
    sealed class SlippedClick(OfferView view, Button otherPart) : Component, IPressHandler
    {
        void IPressHandler.OnPointerDown(PointerEvent e) { }

        void IPressHandler.OnPointerUp(PointerEvent e)
        {
            bool hasSlipped = e.Target.Alive?.GetInParents<Button>() == otherPart;
            if (hasSlipped && e.Button is PointerButton.Left && view.IsTakingPointer()) view.Accept();
        }
    }

    /// <summary>Checks once a frame whether the offer's hotkey can be pressed, and so has its prompts.</summary>
    sealed class PromptUpdater(OfferView view) : Component
    {
        protected override void OnLateUpdate() => view.RefreshPrompts();
    }
}
