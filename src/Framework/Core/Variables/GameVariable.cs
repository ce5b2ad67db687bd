using Engine;

namespace Framework;

/// <summary>
/// An asset that declares a game-state variable of the same name, so that content may refer to a variable which no
/// dialogue script declares. It holds no value.
/// </summary>
public sealed class GameVariable : Asset
{
    /// <summary>Whether the declared game-state variable holds a text instead of a number or flag.</summary>
    public bool isText;
}
