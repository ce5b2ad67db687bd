using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// One of the two bubbles of the dialogue box, with whatever belongs to it. A line is written into it character by
/// character.
/// </summary>
public sealed class MainDialogBubble : UIObject
{
    const float CharactersPerSecond = 50;       // before the language's own factor
    const int CharactersPerBlip = 5;
    const float IndicatorSwing = 3, IndicatorSeconds = 0.5f;

    readonly Label dialogText = new BodyText
    {
        Name = "Text", Anchor = Anchors.Fill, Size = new(-106, -24), Align = Anchors.Left,
        FontSize = 34, MinFontSize = 28, LargeFontSize = 42,
    };

    readonly UIObject advanceIndicator = new Image("icons/next")
    {
        Anchor = Anchors.BottomRight, Size = new(36, 36), Offset = new(-26, 22), IsHitTarget = false, Active = false,
    };

    Tween? _fadeInTween, indicatorSwing;
    Action? _onFinished;

    /// <param name="card">The card on which the line is written.</param>
    /// <param name="headroom">How much of the card's upper edge the text leaves free, as for a name.</param>
    public MainDialogBubble(string name, Image card, float headroom = 0) : base(name)
    {
        dialogText.Size -= new Vector2(0, headroom);
        dialogText.Offset = new(-13, -headroom / 2);         // leaves room for the indicator at the right
        Anchor = Anchors.Fill;
        Active = false;
        card.Add(dialogText);
        card.Add(advanceIndicator);
        Add(card);
    }

    /// <summary>How far the bubble moves to the right when no answers stand beside it.</summary>
    public float ShiftWithoutAnswers { get; init; }

    public Anchors TextAlign { init => dialogText.Align = value; }

    /// <summary>Whether a line is being written.</summary>
    public bool IsFadingIn => _fadeInTween is { IsDone: false };

    /// <summary>Writes a text out, and calls back when it begins and when all of it is there.</summary>
    /// <param name="hasAnswers">Whether the bubble has to leave room for answers.</param>
    public void ShowText(Text text, bool hasAnswers, Action onFinished, Action onStart)
    {
        Reset();
        Offset = new(hasAnswers ? 0 : ShiftWithoutAnswers, 0);
        _onFinished = onFinished;
        dialogText.Text = text;

        onStart();
        int count = dialogText.CharacterCount;
        float speed = LocalizationManager.charRevealSpeed * CharactersPerSecond;
        _fadeInTween = Tween.Run(
            this, count / speed, progress => Reveal((int)(count * progress)), Easing.Linear, done: OnFinishedFadeIn);
    }

    /// <summary>Shows the whole line at once.</summary>
    public void Skip()
    {
        if (IsFadingIn) _fadeInTween!.Finish();
        else OnFinishedFadeIn();
    }

    /// <summary>Stops writing without a callback. The text stays for as long as the bubble takes to close.</summary>
    public void Reset()
    {
        _fadeInTween?.Stop();
        HideAdvanceIndicator();
    }

    public void HideAdvanceIndicator()
    {
        indicatorSwing?.Stop();
        advanceIndicator.Active = false;
    }

    void Reveal(int count)
    {
        bool isBlipDue = count / CharactersPerBlip > dialogText.VisibleCharacters / CharactersPerBlip;
        dialogText.VisibleCharacters = count;
        if (isBlipDue) UISounds.Play("sound_TextBlip", isMinor: true);
    }

    void OnFinishedFadeIn()
    {
        dialogText.VisibleCharacters = Label.AllCharacters;
        ShowAdvanceIndicator();
        _onFinished?.Invoke();
    }

    void ShowAdvanceIndicator()
    {
        advanceIndicator.Active = true;
        if (UIMotion.IsReduced) return;

        var offset = advanceIndicator.Offset;
        indicatorSwing ??= new(
            advanceIndicator, IndicatorSeconds,
            progress => advanceIndicator.Offset = offset + new Vector2(0, IndicatorSwing * progress))
        {
            Ease = Easing.InOutQuad, Loops = Tween.Forever, IsPingPong = true,
        };
        indicatorSwing.Restart();
    }
}
