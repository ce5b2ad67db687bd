using System.Text.Json.Serialization;
using Engine;

namespace Framework;

/// <summary>A saved reference to one asset, which is null if it is unset or the asset no longer exists.</summary>
public sealed class LoadableElement<T> where T : Asset
{
    [JsonPropertyName("path")] public T? loadedElement;

    public static implicit operator LoadableElement<T>(T? asset) => new() { loadedElement = asset };
}
