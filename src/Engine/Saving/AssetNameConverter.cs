using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// A JSON converter that saves an asset as its name and looks it up again when reading. An asset that no longer exists
/// is read as null, with a warning.
/// </summary>
sealed class AssetNameConverter : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsAssignableTo(typeof(Asset));

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(NameConverter<>).MakeGenericType(type))!;

    /// <summary>A JSON converter between the assets of one class and their names.</summary>
    sealed class NameConverter<T> : JsonConverter<T> where T : Asset
    {
        public override bool HandleNull => true;

        public override void Write(Utf8JsonWriter writer, T? asset, JsonSerializerOptions options) =>
            writer.WriteStringValue(asset?.name ?? "");

        public override T? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.GetString() is not { Length: > 0 } name) return null;
            if (SaveJson.FindAsset(name) is T asset) return asset;

            Log.Warning($"The save refers to the {type.Name} '{name}', which no longer exists.");
            return null;
        }
    }
}
