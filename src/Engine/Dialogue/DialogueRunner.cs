using System.Collections;

namespace Engine;

/// <summary>
/// A component that runs one dialogue at a time, sending its lines and answers to views and its commands to the game.
/// Several runners can run at once.
/// </summary>
public sealed class DialogueRunner : Component
{
    DialogueVirtualMachine? machine;

    public required DialogueProject Project;
    public required IVariableStorage Variables;

    /// <summary>The views that present the dialogue. A change during a line takes effect with the next line.</summary>
    public IReadOnlyList<DialogueView> Views = [];

    /// <summary>A dialogue node to start automatically, once, in the frame after the runner is enabled.</summary>
    public string? StartNode;

    /// <summary>
    /// Raised when a dialogue has ended or was stopped, and the runner is free for the next. Not raised when the runner
    /// is disabled.
    /// </summary>
    public event Action? onDialogueComplete;

    /// <summary>The source of translated dialogue lines. By default lines are shown as the scripts have them.</summary>
    public ILineProvider LineProvider { get => field ?? Project; set; }

    public bool IsDialogueRunning => machine is not null;
    public string? CurrentNodeName => machine?.Node.Name;

    /// <summary>Stops any running dialogue and runs the given node, at once up to its first wait.</summary>
    /// <exception cref="ArgumentException">There is no such node.</exception>
    /// <exception cref="InvalidOperationException">The runner is disabled.</exception>
    public void StartDialogue(string nodeName)
    {
        var node = Project.FindNode(nodeName) ?? throw new ArgumentException($"there is no dialogue node '{nodeName}'");
        if (!IsRunning) throw new InvalidOperationException($"{this} is disabled and cannot play '{nodeName}'");

        Stop();
        var started = new DialogueVirtualMachine(this, node);
        machine = started;
        var coroutine = StartCoroutine(started.Run());

        // The dialogue may already have ended, or been stopped by one of its own commands.
        if (IsCurrent(started)) started.Coroutine = coroutine;
        else coroutine.Stop();
    }

    /// <summary>Ends the running dialogue, cancelling any command that it is waiting for.</summary>
    public void Stop()
    {
        if (!IsDialogueRunning) return;

        EndCurrentDialogue();
        onDialogueComplete.InvokeSafely(this);
    }

    protected override void OnEnabled()
    {
        if (StartNode is not null) StartCoroutine(PlayStartNode());
    }

    protected override void OnDisabled() => EndCurrentDialogue();

    internal bool IsCurrent(DialogueVirtualMachine candidate) => candidate == machine;

    void EndCurrentDialogue()
    {
        if (machine is not { } ended) return;

        machine = null;
        ended.Coroutine?.Stop();
        foreach (var view in Views.ToArray()) Log.Guard(view, static view => view.DialogueComplete());
    }

    IEnumerator PlayStartNode()
    {
        yield return null;                      // gives the views a frame to be set up

        string node = StartNode!;
        StartNode = null;
        StartDialogue(node);
    }
}
