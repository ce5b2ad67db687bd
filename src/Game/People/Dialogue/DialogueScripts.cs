using Engine;
using Framework;

namespace Game;

/// <summary>Holds the game's compiled dialogue scripts, from <c>content/dialogues</c>.</summary>
public static class DialogueScripts
{
    static readonly Lazy<DialogueProject> compiled = new(Compile);

    public static DialogueProject Project
    {
        get => field ?? throw new InvalidOperationException("the dialogue scripts have not been compiled yet");
        private set;
    }

    /// <summary>
    /// Compiles all dialogue scripts on a worker thread. This is a start-up step, so that a writer sees a script error
    /// at once rather than when the dialogue is played. A restart of the game compiles nothing again.
    /// </summary>
    public static async Task InitAsync() => Project = await Task.Run(static () => compiled.Value);

    /// <summary>
    /// Compiles the scripts again, as people have edited them. If they have a mistake, throws a
    /// <see cref="ContentError"/> and keeps the old ones.
    /// </summary>
    public static async Task ReloadAsync()
    {
        await InitAsync();
        Project.ReplaceWith(await Task.Run(Compile));
    }

    /// <summary>
    /// Creates a runner for the game's dialogues, with the variables of the run and the texts of the player's language.
    /// </summary>
    public static DialogueRunner CreateRunner(params DialogueView[] views) => new()
    {
        Project = Project,
        Variables = new VariableStorage(),
        LineProvider = new LineProvider(),
        Views = views,
    };

    static DialogueProject Compile()
    {
        var registry = new DialogueRegistry(GameDefinition.Current.Assemblies);
        return DialogueCompiler.Compile(ContentFiles.ReadEdited("dialogues", "*.txt"), registry);
    }
}
