using Engine;

namespace Framework;

/// <summary>
/// The game-state variables that content may name: the counters that the game's code keeps, the variables that dialogue
/// scripts declare, and those declared by <see cref="GameVariable"/> assets. Saved runs are not checked against them.
/// </summary>
public static class DeclaredVariables
{
    static readonly Lazy<IReadOnlyDictionary<string, object>> inShippedScripts =
        new(static () => DialogueCompiler.FindVariables(ContentFiles.ReadEdited("dialogues", "*.txt")));

    /// <summary>
    /// The initial value of each variable that the dialogue scripts declare, by name. The scripts are read at first
    /// use. Only tests set it.
    /// </summary>
    public static IReadOnlyDictionary<string, object> InScripts
    {
        get => field ?? inShippedScripts.Value;
        set;
    }

    /// <summary>
    /// Throws a <see cref="ContentError"/>, with the nearest known spelling, unless a variable is declared and holds
    /// the expected type of value.
    /// </summary>
    public static void Check(string name, bool expectsText, IReadOnlyDictionary<string, Asset> assets)
    {
        if (IsText(name, assets) is not { } isText)
        {
            var inAssets = assets.Values.OfType<GameVariable>().Select(static variable => variable.name);
            string[] names = [.. GameDefinition.Current.Counters, .. InScripts.Keys, .. inAssets];
            throw new ContentError($"there is no variable '{name}'{Spelling.Suggest(name, names)}");
        }

        if (isText != expectsText)
            throw new ContentError($"the variable '{name}' is {Describe(isText)}, not {Describe(expectsText)}");
    }

    /// <summary>Returns whether a variable is declared as a text, or null if it is not declared at all.</summary>
    static bool? IsText(string name, IReadOnlyDictionary<string, Asset> assets)
    {
        if (GameDefinition.Current.Counters.Contains(name)) return false;
        if (InScripts.TryGetValue(name, out object? initialValue)) return initialValue is string;
        return (assets.GetValueOrDefault(name) as GameVariable)?.isText;
    }

    static string Describe(bool isText) => isText ? "a text" : "a number or flag";
}
