using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// Saves any <see cref="Dictionary{TKey,TValue}"/> as a list of keys beside a list of values. Reading takes pairs up to
/// the shorter list, leaves out missing keys and assets that are gone, and lets the last of equal keys win.
/// </summary>
sealed class DictionaryConverter(string keysName, string valuesName) : JsonConverterFactory
{
    public override bool CanConvert(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Pairs<,>).MakeGenericType(type.GetGenericArguments()), keysName, valuesName)!;

    sealed class Pairs<TKey, TValue>(string keysName, string valuesName) : JsonConverter<Dictionary<TKey, TValue>> where TKey : notnull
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
            var keys = List<TKey?>(json, keysName, options);
            var values = List<TValue>(json, valuesName, options);
            var pairs = new Dictionary<TKey, TValue>();
            foreach (var (key, value) in keys.Zip(values))
                if (key is not null && (value is not null || !typeof(TValue).IsSubclassOf(typeof(Asset)))) pairs[key] = value;
            return pairs;
        }

        static T[] List<T>(JsonElement json, string name, JsonSerializerOptions options) =>
            json.TryGetProperty(name, out var list) ? list.Deserialize<T[]>(options) ?? [] : [];
    }
}
