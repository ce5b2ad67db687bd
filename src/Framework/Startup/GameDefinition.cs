using System.Reflection;
using Engine;

namespace Framework;

/// <summary>
/// All that the framework asks of the game that is built on it. The program sets <see cref="Current"/> before anything
/// else.
/// </summary>
public abstract class GameDefinition
{
    /// <summary>The game that runs in this process.</summary>
    [field: OutlivesRestart("the game stays the same")]
    public static GameDefinition Current
    {
        get => field ?? throw new InvalidOperationException("no game has been defined");
        set;
    }

    /// <summary>The game's name, also that of its window and data folder.</summary>
    public abstract string Name { get; }

    public abstract string Publisher { get; }

    public string Version => GetType().Assembly.GetName().Version!.ToString(3);

    /// <summary>The assemblies whose classes content, saves and dialogue scripts can name.</summary>
    public Assembly[] Assemblies => [typeof(GameDefinition).Assembly, GetType().Assembly];

    /// <summary>Everything that happens between the first frame and the first scene.</summary>
    public abstract InitializationStep StartupSteps { get; }

    /// <summary>The placeholders that every localized text may use, with their values.</summary>
    public abstract BaseReplacementPair[] TextReplacements { get; }

    /// <summary>
    /// The tags by which content can choose a text for a situation, besides the names of assets and those that content
    /// declares.
    /// </summary>
    public abstract IEnumerable<string> TextTags { get; }

    /// <summary>The names of the run's variables in which the game's code counts something.</summary>
    public abstract string[] Counters { get; }

    /// <summary>Creates the account service of the platform that the game runs on.</summary>
    public abstract IGameService CreateGameService();

    /// <summary>Creates the canvas with all screens of the game.</summary>
    public abstract UIManager CreateUI();

    /// <summary>Lists the names of the objects in scenes to which content can refer.</summary>
    public abstract IEnumerable<string> GetObjectNames();

    /// <summary>Returns the addresses of all scenes that the game has with the given content.</summary>
    public abstract IEnumerable<string> GetSceneAddresses(IEnumerable<Asset> content);

    /// <summary>
    /// Builds the scene with an address, ready to be added to the world. Throws if the address is unknown.
    /// </summary>
    public abstract Task<SceneObject> BuildScene(string address);

    /// <summary>
    /// Reads the dialogues again, as people have edited them. Never throws: a mistake is reported, and the old
    /// dialogues stay.
    /// </summary>
    public abstract Task ReloadDialogues();

    /// <summary>
    /// Returns the mistakes in text files for a developer whose game cannot start, since they are looked for at the end
    /// of a start.
    /// </summary>
    public abstract IEnumerable<string> FindMistakesInTexts();

    /// <summary>Called when a scene has been chosen, before anything of it is loaded.</summary>
    public abstract void OnSceneChosen(string address);

    /// <summary>Saves the run, if that is possible now, and ends what else the player has begun.</summary>
    public abstract Task FinishBeforeLeaving();

    /// <summary>Completes the document of a save from an earlier version of the game before it is read.</summary>
    public abstract void Upgrade(GameSave save);
}
