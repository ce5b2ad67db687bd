using System.Globalization;
using Engine;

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
    public const string LocalTag = "local";

    const string AdvanceCommand = "advance_", DisappearCommand = "disappear_";
    const float DelayPerCharacter = 0.05f, MinDelay = 3;       // seconds

    /// <summary>The name by which scripts call the speaker.</summary>
    public string characterName = "";

    /// <summary>
    /// Whether the view shows lines of the story's dialogues, if they are tagged as local. Otherwise it has to be given
    /// to a dialogue runner, and shows every line of its character.
    /// </summary>
    public bool listenToMainDialog;

    /// <summary>Whether a line is shown at once, instead of character by character.</summary>
    public bool skipReveal;

    Action? finishLine;
    float hideDelay;

    bool isLineRunning => finishLine is not null;

    public override void RunLine(LocalizedLine line, Action finished)
    {
        if (!CanPlay(line))
        {
            if (hideDelay >= 0) HideIfNecessaryDelayed(hideDelay);
            finished();
            return;
        }

        StopCoroutines();
        headPositioner.SetToBone();
        bubble.Show(Text.Plain(line.Text), skipReveal);

        hideDelay = GetDelay(DisappearCommand, 0, line);
        float advance = GetDelay(AdvanceCommand, CalculateDelay(line), line);
        if (hideDelay < 0) HideIfNecessaryDelayed(advance + hideDelay);

        finishLine = finished;
        if (advance > 0) this.DoAfter(advance, ContinueLine);
        else ContinueLine();
    }

    public override void DismissLine(Action done)
    {
        if (hideDelay >= 0) HideIfNecessaryDelayed(hideDelay);
        done();
    }

    /// <summary>Returns whether the view shows a line: its character speaks it, and it is meant for a bubble.</summary>
    public bool CanPlay(LocalizedLine line) =>
        line.CharacterName == characterName && (!listenToMainDialog || line.Tags.Contains(LocalTag));

    /// <summary>Ends the line that is being shown, so that the dialogue goes on.</summary>
    public void ContinueLine()
    {
        var finished = finishLine;
        finishLine = null;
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
        if (!isLineRunning) return;

        Log.Message($"[LocalDialogView] The dialogue goes on, because the bubble of {characterName} was hidden.");
        ContinueLine();
    }

    static float CalculateDelay(LocalizedLine line) =>
        MathF.Max(MinDelay, line.Text.Length * DelayPerCharacter);

    /// <summary>Returns the number that follows a command among a line's tags, or a default without it.</summary>
    static float GetDelay(string command, float fallback, LocalizedLine line)
    {
        string? tag = line.Tags.FirstOrDefault(tag => tag.StartsWith(command, StringComparison.Ordinal));
        if (tag is null) return fallback;

        var number = tag.AsSpan(command.Length);
        return float.TryParse(number, CultureInfo.InvariantCulture, out float seconds) ? seconds : 0;
    }
}
