using Engine;

namespace Game;

/// <summary>A bubble of the dialogue box, in which a line is written out character by character.</summary>
public sealed class MainDialogBubble : UIObject
{
    const float CharactersPerSecond = 50;       // before the language's own factor

    readonly Label dialogText;
    readonly UIObject advanceIndicator;
    Tween? _fadeInTween;
    Action? _onFinished;

    /// <param name="advanceIndicator">The sign that the player can go on.</param>
    public MainDialogBubble(string name, UIObject background, Label dialogText, UIObject advanceIndicator) : base(name)
    {
        this.dialogText = dialogText;
        this.advanceIndicator = advanceIndicator;
        Active = false;
        Add(background);
        Add(dialogText);
        Add(advanceIndicator);
    }

    /// <summary>Whether a line is being written.</summary>
    public bool IsFadingIn => _fadeInTween is { IsDone: false };

    /// <summary>Writes a text out, and calls back when it begins and when all of it is there.</summary>
    public void ShowText(Text text, Action onFinished, Action onStart)
    {
        _fadeInTween?.Stop();
        _onFinished = onFinished;
        dialogText.Text = text;
        HideAdvanceIndicator();

        onStart();
        int count = dialogText.CharacterCount;
        float speed = LocalizationManager.charRevealSpeed * CharactersPerSecond;
        _fadeInTween = Tween.Run(
            this, count / speed, progress => dialogText.VisibleCharacters = (int)(count * progress), Easing.Linear,
            done: OnFinishedFadeIn);
    }

    /// <summary>Shows the whole line at once.</summary>
    public void Skip()
    {
        if (IsFadingIn) _fadeInTween!.Finish();
        else OnFinishedFadeIn();
    }

    /// <summary>Empties the bubble.</summary>
    public void Reset()
    {
        _fadeInTween?.Stop();
        dialogText.Text = Text.None;
    }

    public void HideAdvanceIndicator() => advanceIndicator.Active = false;

    void OnFinishedFadeIn()
    {
        dialogText.VisibleCharacters = Label.AllCharacters;
        advanceIndicator.Active = true;
        _onFinished?.Invoke();
    }
}
