using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>The parser options of JSON content files, and helpers for inspecting their tokens.</summary>
static class ContentJson
{
    /// <summary>JSON parser options that allow comments and trailing commas.</summary>
    public static readonly JsonReaderOptions Options = new()
    {
        CommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
    };

    /// <summary>Whether a JSON token is a string. Property names count, since they are dictionary keys.</summary>
    public static bool IsString(JsonTokenType token) => token is JsonTokenType.String or JsonTokenType.PropertyName;

    /// <summary>Returns the current JSON token as text: a string unescaped, anything else as it is written.</summary>
    public static string GetText(Utf8JsonReader json) =>
        IsString(json.TokenType) ? json.GetString()! : Encoding.UTF8.GetString(json.ValueSpan);

    /// <summary>Looks ahead in the current JSON object for a member, without advancing the caller's reader.</summary>
    /// <param name="text">The member's value if that is a string, otherwise empty.</param>
    public static bool TryPeekMember(Utf8JsonReader json, string member, out string text)
    {
        text = "";
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            bool isMatch = json.ValueTextEquals(member);
            json.Read();
            if (isMatch)
            {
                if (json.TokenType == JsonTokenType.String) text = GetText(json);
                return true;
            }
            json.Skip();
        }
        return false;
    }

    /// <summary>Creates the error for a JSON value of the wrong type, such as "1.5 is not a whole number".</summary>
    public static ContentError Mismatch(Utf8JsonReader json, string expected)
    {
        string found = json.TokenType switch
        {
            JsonTokenType.StartArray or JsonTokenType.EndArray => "a list",
            JsonTokenType.StartObject => "an object in braces",
            JsonTokenType.String or JsonTokenType.PropertyName => $"\"{GetText(json)}\"",
            _ => GetText(json),
        };
        return new($"{found} is not {expected}");
    }
}
