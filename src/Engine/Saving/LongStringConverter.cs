using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// Writes strings to JSON in short segments. The writer escapes a segment in a buffer of up to six times its length, and
/// keeps the buffer, which for the objects of a late save would take many megabytes.
/// </summary>
sealed class LongStringConverter : JsonConverter<string>
{
    const int SegmentLength = 4096;

    public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.GetString();

    public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options)
    {
        var rest = value.AsSpan();
        while (rest.Length > SegmentLength)
        {
            writer.WriteStringValueSegment(rest[..SegmentLength], isFinalSegment: false);
            rest = rest[SegmentLength..];
        }

        if (rest.Length == value.Length) writer.WriteStringValue(value);
        else writer.WriteStringValueSegment(rest, isFinalSegment: true);
    }
}
