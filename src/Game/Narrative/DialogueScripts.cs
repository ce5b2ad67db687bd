using Engine;

namespace Game;

/// <summary>Everything in <c>content/dialogues</c>, checked against the commands and functions of the game.</summary>
public static class DialogueScripts
{
    public static DialogueProject Project { get => field ?? throw new InvalidOperationException("the dialogues are not read yet"); private set; }

    /// <summary>A step of the start: a writer learns of a mistake now, and not when its dialogue has its turn.</summary>
    public static async Task InitAsync() =>
        Project = await Task.Run(static () => DialogueCompiler.Compile(ContentFiles.Read("dialogues", "*.txt"), new(typeof(DialogueScripts).Assembly)));
}
