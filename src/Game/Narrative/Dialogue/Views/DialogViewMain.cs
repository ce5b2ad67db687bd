using System.Collections;
using Engine;

namespace Game;

/// <summary>
/// Shows the lines of the story's dialogues in the <see cref="DialogBox"/>, with the portrait and the name of the
/// speaker. Each line waits for the player, unless its tags say otherwise.
/// </summary>
public sealed class DialogViewMain : DialogueView
{
    /// <summary>The tag of a line that goes on by itself once it is written, because answers follow it.</summary>
    public const string AutoContinueTag = "lastline";

    /// <summary>The tag of a line whose speaker is not seen.</summary>
    public const string HiddenSpeakerTag = "hidden";

    const float HideSeconds = 0.3f;             // of game time
    const float NameBounceStrength = 0.1f;

    public required UIObject portraitRoot;
    public required Label characterNameText;

    /// <summary>What takes the focus while a line is shown, and answers a press by going on.</summary>
    public required NavigatableElement mainBubbleNavigatable;

    /// <summary>The bubble beside a portrait, and the one that stands alone.</summary>
    public required MainDialogBubble portraitBubble, nonPortraitBubble;

    /// <summary>The lists of answers, each for another number of them.</summary>
    public required OptionListBubbles[] optionLists;

    CharacterPortrait? portrait;
    Action? markCompleted;
    string currentSpeaker = "";
    bool continuesByItself;

    /// <summary>Raised when the dialogue is over, and when the box has appeared and gone.</summary>
    public event Action? dialogEnded, startedShowingDialog, finishedShowingDialog;

    /// <summary>Raised when a line begins to be written, and when all of it is.</summary>
    public event Action? startedShowingLine, finishedShowingLine;

    /// <summary>Raised when the player goes on to the next line, and when they have a line written at once.</summary>
    public event Action? userAdvancedDialog, userSkippedToEndOfFadeIn;

    /// <summary>Whether the box is showing.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Whether the dialogue goes on only when the player has done something.</summary>
    public bool IsAwaitingPlayer =>
        IsActive && (isLineRunning || Array.Exists(optionLists, static list => list.IsAwaitingChoice));

    /// <summary>The line that is shown, or was shown last.</summary>
    public LocalizedLine? CurrentLocalizedLine { get; private set; }

    bool isLineRunning => markCompleted is not null;

    MainDialogBubble currentBubble => portraitBubble.Active ? portraitBubble : nonPortraitBubble;

    public override void RunLine(LocalizedLine line, Action finished)
    {
        if (line.Tags.Contains(LocalDialogView.LocalTag))
        {
            Hide();
            finished();
            return;
        }

        bool isSpeakerHidden = line.Tags.Contains(HiddenSpeakerTag, StringComparer.OrdinalIgnoreCase);
        SetBubbleType(showPortrait: line.CharacterName != "" && !isSpeakerHidden);

        CurrentLocalizedLine = line;
        markCompleted = finished;
        mainBubbleNavigatable.IsNavigatable = true;
        StartShow();
        UpdateView(line);
    }

    public override void RunOptions(DialogueOption[] options, Action<int> selected)
    {
        mainBubbleNavigatable.IsNavigatable = false;
        if (IsActive)
        {
            currentBubble.HideAdvanceIndicator();
        }
        else
        {
            // The script has hidden the box since the last line, so the answers stand alone.
            portraitBubble.Active = false;
            nonPortraitBubble.Active = false;
            StartShow();
        }
    }

    public override void DialogueComplete()
    {
        dialogEnded.InvokeSafely(this);
        markCompleted = null;
        portraitBubble.Reset();
        nonPortraitBubble.Reset();
        Hide();
        CharacterPortrait.ResetScheduledEmotion();
        currentSpeaker = "";
        characterNameText.Text = Text.None;
    }

    /// <summary>
    /// Goes on, as the player asks: to the end of the line that is being written, then to the next line. With no line
    /// left, the box hides.
    /// </summary>
    public void UserRequestedViewAdvancement()
    {
        if (currentBubble.IsFadingIn)
        {
            userSkippedToEndOfFadeIn.InvokeSafely(this);
            currentBubble.Skip();
        }
        else if (!isLineRunning)
        {
            Hide();
        }
        else
        {
            CompleteLine();
            userAdvancedDialog.InvokeSafely(this);
        }
    }

    /// <summary>Does what <see cref="UserRequestedViewAdvancement"/> does, but only while the box is showing.</summary>
    public void ContinueLine()
    {
        if (IsActive) UserRequestedViewAdvancement();
    }

    /// <summary>Hides the box. The next line shows it again.</summary>
    public void Hide()
    {
        if (!IsActive) return;

        LocalizationManager.onLanguageChanged -= Translate;
        currentBubble.Reset();
        IsActive = false;
        finishedShowingDialog.InvokeSafely(this);
    }

    /// <summary>A coroutine that hides the box and waits until it is gone.</summary>
    public IEnumerator HideWithWait()
    {
        if (!IsActive) yield break;

        Hide();
        yield return new Seconds(HideSeconds);
    }

    /// <summary>Chooses between the bubble beside a portrait and the one that stands alone.</summary>
    public void SetBubbleType(bool showPortrait)
    {
        portraitBubble.Active = showPortrait;
        nonPortraitBubble.Active = !showPortrait;
    }

    public void HidePortrait() => portrait?.Active = false;

    protected override void OnStarted()
    {
        foreach (DialogueView view in (DialogueView[])[this, .. optionLists])
            DialogManager.Instance!.SubscribeToRunner(view);
    }

    protected override void OnDestroyed()
    {
        LocalizationManager.onLanguageChanged -= Translate;
        foreach (DialogueView view in (DialogueView[])[this, .. optionLists])
            DialogManager.Instance?.UnsubscribeFromRunner(view);
    }

    void StartShow()
    {
        if (IsActive) return;

        IsActive = true;
        startedShowingDialog.InvokeSafely(this);
        if (!ControllerManager.IsUsingPointer) mainBubbleNavigatable.SetSelected();
        LocalizationManager.onLanguageChanged += Translate;
    }

    void UpdateView(LocalizedLine line)
    {
        continuesByItself = line.Tags.Contains(AutoContinueTag);
        currentBubble.ShowText(
            Text.Plain(line.Text), OnFinishedDialogLine, () => startedShowingLine.InvokeSafely(this));
        UpdateCharacterAndEmotion(line.CharacterName);
    }

    void UpdateCharacterAndEmotion(string speaker)
    {
        if (speaker == "")
        {
            // The name is hidden with its bubble, and is still there when the same character goes on.
            HidePortrait();
            return;
        }

        if (speaker != currentSpeaker)
        {
            currentSpeaker = speaker;
            SetCharacter(speaker);
        }

        portrait?.Active = true;
        portrait?.ApplyScheduledEmotion();
        portrait?.IsTalking = currentBubble.IsFadingIn;
    }

    void SetCharacter(string speaker)
    {
        portrait?.Destroy();
        portrait = null;
        if (CharacterPortraitAtom.Find(speaker) is not { } atom)
        {
            Log.Warning($"Could not find a portrait for {speaker}");
            return;
        }

        portrait = atom.SpawnPortraitAt(portraitRoot);
        characterNameText.Text = Text.Plain(atom.GetName());
        characterNameText.Bounce(NameBounceStrength);
    }

    void OnFinishedDialogLine()
    {
        portrait?.IsTalking = false;
        finishedShowingLine.InvokeSafely(this);
        if (continuesByItself) CompleteLine();
    }

    void CompleteLine()
    {
        var completed = markCompleted;
        markCompleted = null;
        currentBubble.HideAdvanceIndicator();
        completed?.Invoke();
    }

    void Translate()
    {
        if (CurrentLocalizedLine is null) return;

        CurrentLocalizedLine = LineProvider.UpdateLocalizedLine(CurrentLocalizedLine);
        UpdateView(CurrentLocalizedLine);
        if (CharacterPortraitAtom.Find(CurrentLocalizedLine.CharacterName) is { } atom)
            characterNameText.Text = Text.Plain(atom.GetName());
    }
}
