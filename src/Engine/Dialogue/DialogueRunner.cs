using System.Collections;

namespace Engine;

/// <summary>
/// Plays one dialogue at a time: lines and answers go to its views, commands to the game. As many runners as needed play
/// side by side.
/// </summary>
public sealed class DialogueRunner : Component
{
    DialogueVirtualMachine? player;

    public required DialogueProject Project;
    public required IVariableStorage Variables;

    /// <summary>Without one, lines are shown as they stand in the scripts.</summary>
    public ILineProvider LineProvider { get => field ?? Project; set; }

    /// <summary>A view that joins or leaves during a line does so for the next one.</summary>
    public IReadOnlyList<DialogueView> Views = [];

    /// <summary>Played once, as soon as the runner is switched on.</summary>
    public string? StartNode;

    /// <summary>A dialogue has ended or was stopped, and the runner is free for the next. Not when it is switched off.</summary>
    public event Action? onDialogueComplete;

    public bool IsDialogueRunning => player is not null;
    public string? CurrentNodeName => player?.Node.Name;

    /// <summary>Stops what is playing, and plays up to the first wait at once.</summary>
    public void StartDialogue(string nodeName)
    {
        var node = Project.Find(nodeName) ?? throw new ArgumentException($"there is no dialogue node '{nodeName}'");
        if (!IsRunning) throw new InvalidOperationException($"{this} is switched off and cannot play '{nodeName}'");
        Stop();
        var started = player = new(this, node);
        var routine = StartCoroutine(started.Play());
        if (player == started) started.Routine = routine;
        else routine.Stop();                // it is over already, or something that it called has stopped it
    }

    /// <summary>Drops the rest of the script, and the command that it waits for.</summary>
    public void Stop()
    {
        if (!IsDialogueRunning) return;
        End();
        onDialogueComplete.InvokeSafely(this);
    }

    protected override void OnEnabled()
    {
        if (StartNode is not null) StartCoroutine(PlayStartNode());
    }

    protected override void OnDisabled() => End();

    internal bool IsPlaying(DialogueVirtualMachine one) => one == player;

    void End()
    {
        var ended = player;
        player = null;
        ended?.Routine?.Stop();
        foreach (var view in ended is null ? [] : Views.ToArray()) Log.Guard(view, static it => it.DialogueComplete());
    }

    IEnumerator PlayStartNode()
    {
        yield return null;                  // by then its views are there
        (string node, StartNode) = (StartNode!, null);
        StartDialogue(node);
    }
}
