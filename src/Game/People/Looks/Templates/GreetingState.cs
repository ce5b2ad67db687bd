using Engine;
using Framework;

namespace Game;

/// <summary>What visitor and player say in a greeting during one phase of a visit.</summary>
public sealed class GreetingState
{
    /// <summary>An optional event that every such greeting raises.</summary>
    public ScriptableEvent? localEvent;

    /// <summary>The visitor's answer. Without a key, the visitor says nothing.</summary>
    public LocalizedString responseText = new();

    /// <summary>The player's line. Without a key, only the visitor speaks.</summary>
    public LocalizedString playerText = new();

    public bool PlayerTextEmpty => playerText.IsKeyNullOrEmpty;

    /// <summary>Returns one of the wordings of the visitor's answer, at random.</summary>
    public Text GetResponse() => Text.Plain(responseText.GetPropertyClean());

    /// <summary>Returns one of the wordings of the player's line, at random.</summary>
    public Text GetPlayerText() => Text.Plain(playerText.GetPropertyClean());
}
