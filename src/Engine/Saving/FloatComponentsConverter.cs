using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// A JSON converter that saves a vector or a colour as an object of named numbers, such as <c>{"x":1,"y":2}</c>.
/// Reading fails if a component is missing.
/// </summary>
sealed class FloatComponentsConverter<T>(string[] names, Func<T, float[]> split, Func<float[], T> join)
    : JsonConverter<T>
{
    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        foreach (var (name, component) in names.Zip(split(value)))
        {
            writer.WritePropertyName(name);
            JsonSerializer.Serialize(writer, component, options);
        }
        writer.WriteEndObject();
    }

    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var json = JsonElement.ParseValue(ref reader);
        return join(Array.ConvertAll(names, name => ReadComponent(json, name, options)));
    }

    static float ReadComponent(JsonElement json, string name, JsonSerializerOptions options) =>
        json.ValueKind is JsonValueKind.Object && json.TryGetProperty(name, out var component)
            ? component.Deserialize<float>(options)
            : throw new JsonException($"'{name}' is missing");
}
