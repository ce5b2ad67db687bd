using System.Text.Json.Serialization;
using Engine;

namespace Game;

/// <summary>An asset that a save refers to, or nothing.</summary>
public sealed class LoadableElement<T> where T : Asset
{
    [JsonPropertyName("path")] public T? loadedElement;

    public static implicit operator LoadableElement<T>(T? asset) => new() { loadedElement = asset };
}
