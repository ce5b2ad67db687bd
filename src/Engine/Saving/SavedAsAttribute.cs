using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// Names the key list and the value list of a saved dictionary, in place of "keyData" and "valueData".
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SavedAsAttribute(string keys, string values) : JsonConverterAttribute
{
    public override JsonConverter CreateConverter(Type type) => new DictionaryConverter(keys, values);
}
