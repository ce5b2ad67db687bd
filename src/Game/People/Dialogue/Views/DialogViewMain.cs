using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows the lines of the story's dialogues in the <see cref="DialogBox"/>, with the portrait and the name of the
/// speaker. Each line waits for the player, unless its tags say otherwise.
/// </summary>
public sealed class DialogViewMain : DialogueView
{
    /// <summary>The tag of a line that goes on by itself once it is written, because answers follow it.</summary>
    public const string AUTO_CONTINUE_OPTIONS_TAG = "lastline";

    /// <summary>The tag of a line whose speaker is not seen.</summary>
    public const string NO_PORTRAIT_TAG = "hidden";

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

    CharacterPortrait? _initializedPortrait;
    Action? markCompleted;
    string _currentCharacterID = "";
    bool _autoContinue;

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
        IsActive && (_runningLine || Array.Exists(optionLists, static list => list.IsAwaitingChoice));

    /// <summary>The line that is shown, or was shown last.</summary>
    public LocalizedLine? CurrentLocalizedLine { get; private set; }

    bool _runningLine => markCompleted is not null;

    MainDialogBubble currentBubble => portraitBubble.Active ? portraitBubble : nonPortraitBubble;

    public override void RunLine(LocalizedLine line, Action finished)
    {
        if (line.Tags.Contains(LocalDialogView.LOCAL_TAG))
        {
            if (!DialogManager.Instance!.dialogueRunner.Views.OfType<LocalDialogView>().Any(view => view.CanPlay(line)))
                Log.Warning($"Nobody called '{line.CharacterName}' is here to say: {line.Text}");
            Hide();
            finished();
            return;
        }

        bool isSpeakerHidden = line.Tags.Contains(NO_PORTRAIT_TAG, StringComparer.OrdinalIgnoreCase);
        portraitBubble.Active = line.CharacterName != "" && !isSpeakerHidden;
        nonPortraitBubble.Active = !portraitBubble.Active;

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
        _currentCharacterID = "";
        characterNameText.Text = Text.None;
    }

    /// <summary>
    /// Goes on, as the player asks: to the end of the line that is being written, then to the next line. With no line
    /// left, the box hides, unless the player has to choose an answer first.
    /// </summary>
    public void UserRequestedViewAdvancement()
    {
        if (currentBubble.IsFadingIn)
        {
            userSkippedToEndOfFadeIn.InvokeSafely(this);
            currentBubble.Skip();
        }
        else if (!_runningLine)
        {
            HideUnlessAwaited();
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

    /// <summary>Chooses the emotion with which the speaker's portrait appears from the next line on.</summary>
    public static void SetEmotion(string emotion) => CharacterPortrait.ScheduleEmotion(emotion);

    protected override void OnStarted()
    {
        CutsceneCamera.OnSwitching += HideUnlessAwaited;
        foreach (DialogueView view in (DialogueView[])[this, .. optionLists])
            DialogManager.Instance!.SubscribeToRunner(view);
    }

    protected override void OnDestroyed()
    {
        CutsceneCamera.OnSwitching -= HideUnlessAwaited;
        LocalizationManager.onLanguageChanged -= Translate;
        foreach (DialogueView view in (DialogueView[])[this, .. optionLists])
            DialogManager.Instance?.UnsubscribeFromRunner(view);
    }

    /// <summary>Hides the box, unless it has a line or answers without which the dialogue cannot go on.</summary>
    void HideUnlessAwaited()
    {
        if (!IsAwaitingPlayer) Hide();
    }

    void StartShow()
    {
        if (IsActive) return;

        IsActive = true;
        startedShowingDialog.InvokeSafely(this);
        mainBubbleNavigatable.SetSelectedIfNoMouse();
        LocalizationManager.onLanguageChanged += Translate;
    }

    void UpdateView(LocalizedLine line)
    {
        _autoContinue = line.Tags.Contains(AUTO_CONTINUE_OPTIONS_TAG);
        bool hasAnswers = _autoContinue || Array.Exists(optionLists, static list => list.IsShowing);
        currentBubble.ShowText(
            Text.Plain(line.Text), hasAnswers, OnFinishedDialogLine, () => startedShowingLine.InvokeSafely(this));
        UpdateCharacterAndEmotion(line.CharacterName);
    }

    void UpdateCharacterAndEmotion(string speaker)
    {
        if (speaker == "")
        {
            // The name is hidden with its bubble, and is still there when the same character goes on.
            _initializedPortrait?.Active = false;
            return;
        }

        if (speaker != _currentCharacterID)
        {
            _currentCharacterID = speaker;
            SetCharacter(speaker);
        }

        _initializedPortrait?.Active = true;
        _initializedPortrait?.ApplyScheduledEmotion();
        _initializedPortrait?.IsTalking = currentBubble.IsFadingIn;
    }

    void SetCharacter(string speaker)
    {
        _initializedPortrait?.Destroy();
        _initializedPortrait = null;
        if (CharacterPortraitAtom.Find(speaker) is not { } atom)
        {
            Log.Warning($"Could not find a portrait for {speaker}");
            return;
        }

        _initializedPortrait = atom.SpawnPortraitAt(portraitRoot);
        characterNameText.Text = Text.Plain(atom.GetName());
        characterNameText.Bounce(NameBounceStrength);
    }

    void OnFinishedDialogLine()
    {
        _initializedPortrait?.IsTalking = false;
        finishedShowingLine.InvokeSafely(this);
        if (_autoContinue) CompleteLine();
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
