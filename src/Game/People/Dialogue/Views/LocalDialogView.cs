using System.Globalization;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows what one character says in a speech bubble over their head. A line goes on by itself after a time that depends
/// on its length, or that its tags give.
/// </summary>
public sealed class LocalDialogView(LocalDialogBubble bubble, SetToBonePositionOnEnable headPositioner) : DialogueView
{
    /// <summary>
    /// The tag of a line that is spoken over the head instead of in the dialogue box.
    /// </summary>
    public const string LOCAL_TAG = "local";

    /// <summary>
    /// The beginnings of the tags that say, in seconds, when a line over a head goes on, and when it disappears.
    /// </summary>
    public const string ADVANCE_COMMAND = "advance_", DISAPPEAR_COMMAND = "disappear_";

    const float DEFAULT_DELAY_PER_CHAR = 0.05f, DELAY_MIN = 3;       // seconds

    /// <summary>The name by which scripts call the speaker.</summary>
    public string characterName = "";

    /// <summary>
    /// Whether the view shows lines of the story's dialogues, if they are tagged as local. Otherwise it has to be given
    /// to a dialogue runner, and shows every line of its character.
    /// </summary>
    public bool listenToMainDialog;

    /// <summary>Whether a line is shown at once, instead of character by character.</summary>
    public bool skipReveal;

    Action? _lineContinueAction;
    float _turnOffDelay;

    bool _waitingToFinishLine => _lineContinueAction is not null;

    public override void RunLine(LocalizedLine line, Action finished)
    {
        if (!CanPlay(line))
        {
            if (_turnOffDelay >= 0) HideIfNecessaryDelayed(_turnOffDelay);
            finished();
            return;
        }

        StopCoroutines();
        headPositioner.SetToBone();
        bubble.Show(Text.Plain(line.Text), skipReveal);

        _turnOffDelay = GetDelay(DISAPPEAR_COMMAND, 0, line);
        float advance = GetDelay(ADVANCE_COMMAND, CalculateDelay(line), line);
        if (_turnOffDelay < 0) HideIfNecessaryDelayed(advance + _turnOffDelay);

        _lineContinueAction = finished;
        if (advance > 0) this.DoAfter(advance, ContinueLine);
        else ContinueLine();
    }

    public override void DismissLine(Action done)
    {
        if (_turnOffDelay >= 0) HideIfNecessaryDelayed(_turnOffDelay);
        done();
    }

    /// <summary>Returns whether the view shows a line: its character speaks it, and it is meant for a bubble.</summary>
    public bool CanPlay(LocalizedLine line) =>
        line.CharacterName == characterName && (!listenToMainDialog || line.Tags.Contains(LOCAL_TAG));

    /// <summary>Ends the line that is being shown, so that the dialogue goes on.</summary>
    public void ContinueLine()
    {
        var finished = _lineContinueAction;
        _lineContinueAction = null;
        finished?.Invoke();
    }

    public void HideIfNecessary() => bubble.Hide();

    /// <summary>Hides the bubble after a number of seconds of game time.</summary>
    public void HideIfNecessaryDelayed(float delay)
    {
        if (delay > 0) this.DoAfter(delay, HideIfNecessary);
        else HideIfNecessary();
    }

    protected override void OnEnabled()
    {
        if (listenToMainDialog) DialogManager.Instance?.SubscribeToRunner(this);
    }

    protected override void OnDisabled()
    {
        DialogManager.Instance?.UnsubscribeFromRunner(this);
        HideIfNecessary();
        if (!_waitingToFinishLine) return;

        Log.Message($"[LocalDialogView]Continued dialog for {characterName} because this got disabled "
            + "while waiting for it complete.");
        ContinueLine();
    }

    static float CalculateDelay(LocalizedLine line) =>
        MathF.Max(DELAY_MIN, line.Text.Length * DEFAULT_DELAY_PER_CHAR);

    /// <summary>Returns the number that follows a command among a line's tags, or a default without it.</summary>
    static float GetDelay(string command, float fallback, LocalizedLine line)
    {
        string? tag = line.Tags.FirstOrDefault(tag => tag.StartsWith(command, StringComparison.Ordinal));
        if (tag is null) return fallback;

        var number = tag.AsSpan(command.Length);
        return float.TryParse(number, CultureInfo.InvariantCulture, out float seconds) ? seconds : 0;
    }
}
