using Engine;

namespace Framework;

/// <summary>
/// Base class of references from content to a game-state variable, written as the variable's name. An undeclared name
/// fails the load; see <see cref="DeclaredVariables"/>.
/// </summary>
public abstract class VariableReference(string key, bool isText) : IUpdatable, ICrossValidatable
{
    /// <summary>The name under which the game state stores the variable.</summary>
    public string Key => key;

    public override string ToString() => key;

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets) =>
        DeclaredVariables.Check(key, isText, assets);

    void IUpdatable.Setup(Action changed) => GameState.SubscribeAction(key, changed);
    void IUpdatable.Dispose(Action changed) => GameState.UnSubscribeAction(key, changed);
}

/// <summary>A reference from content to a game-state variable that holds a number or a flag.</summary>
public sealed class NumberVariable(string key) : VariableReference(key, isText: false)
{
    public static implicit operator NumberVariable(string key) => new(key);
}

/// <summary>A reference from content to a game-state variable that holds a text.</summary>
public sealed class TextVariable(string key) : VariableReference(key, isText: true)
{
    public static implicit operator TextVariable(string key) => new(key);
}
