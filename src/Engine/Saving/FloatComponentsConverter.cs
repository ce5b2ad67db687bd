using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>Saves a value that consists of a few numbers: <c>{"x":1,"y":2}</c>. None of them may be missing.</summary>
sealed class FloatComponentsConverter<T>(string[] names, Func<T, float[]> take, Func<float[], T> join) : JsonConverter<T>
{
    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
    {
        writer.WriteStartObject();
        foreach (var (name, part) in names.Zip(take(value)))
        {
            writer.WritePropertyName(name);
            JsonSerializer.Serialize(writer, part, options);
        }
        writer.WriteEndObject();
    }

    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var json = JsonElement.ParseValue(ref reader);
        return join(Array.ConvertAll(names, name => json.ValueKind is JsonValueKind.Object && json.TryGetProperty(name, out var part)
            ? part.Deserialize<float>(options) : throw new JsonException($"'{name}' is missing")));
    }
}
