using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// A JSON converter that saves any dictionary as a list of keys beside a list of values. Reading pairs them up to the
/// shorter list, skips null keys and assets that no longer exist, and lets the last of equal keys win.
/// </summary>
sealed class DictionaryConverter(string keysName, string valuesName) : JsonConverterFactory
{
    public override bool CanConvert(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options)
    {
        var converter = typeof(Converter<,>).MakeGenericType(type.GetGenericArguments());
        return (JsonConverter)Activator.CreateInstance(converter, keysName, valuesName)!;
    }

    /// <summary>A JSON converter for dictionaries of one key type and one value type.</summary>
    sealed class Converter<TKey, TValue>(string keysName, string valuesName) : JsonConverter<Dictionary<TKey, TValue>>
        where TKey : notnull
    {
        public override void Write(Utf8JsonWriter writer, Dictionary<TKey, TValue> pairs, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            writer.WritePropertyName(keysName);
            JsonSerializer.Serialize(writer, pairs.Keys.ToArray(), options);
            writer.WritePropertyName(valuesName);
            JsonSerializer.Serialize(writer, pairs.Values.ToArray(), options);
            writer.WriteEndObject();
        }

        public override Dictionary<TKey, TValue> Read(ref Utf8JsonReader reader, Type _, JsonSerializerOptions options)
        {
            var json = JsonElement.ParseValue(ref reader);
            var keys = ReadList<TKey?>(json, keysName, options);
            var values = ReadList<TValue>(json, valuesName, options);

            bool isStrict = options.UnmappedMemberHandling == JsonUnmappedMemberHandling.Disallow;
            bool isPaired = keys is not null && keys.Length == values?.Length;
            if (isStrict && !isPaired) throw new JsonException($"'{keysName}' and '{valuesName}' do not pair up");

            bool holdsAssets = typeof(TValue).IsAssignableTo(typeof(Asset));
            var pairs = new Dictionary<TKey, TValue>();
            foreach (var (key, value) in (keys ?? []).Zip(values ?? []))
            {
                bool isMissingAsset = holdsAssets && value is null;
                if (key is not null && !isMissingAsset) pairs[key] = value;
            }
            return pairs;
        }

        static T[]? ReadList<T>(JsonElement json, string name, JsonSerializerOptions options) =>
            json.TryGetProperty(name, out var list) ? list.Deserialize<T[]>(options) : null;
    }
}
