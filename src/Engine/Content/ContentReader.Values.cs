using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Text.Json;
using static Engine.ContentJson;
using Token = System.Text.Json.JsonTokenType;

namespace Engine;

// Chooses the reader for each field type, and reads numbers, strings, enums, vectors and collections.
sealed partial class ContentReader
{
    /// <summary>Reads one JSON value, starting on its first token and stopping on its last.</summary>
    delegate object? ValueReader(ref Utf8JsonReader json);

    readonly Dictionary<Type, ValueReader> readerCache = [];

    /// <summary>Returns the cached JSON reader for a type. The reader accepts null if the type can hold it.</summary>
    ValueReader GetReader(Type type)
    {
        if (readerCache.TryGetValue(type, out var reader)) return reader;

        var underlyingType = Nullable.GetUnderlyingType(type);
        var readValue = CreateReader(underlyingType ?? type);
        bool canBeNull = !type.IsValueType || underlyingType is not null;
        reader = canBeNull ? (ref json) => json.TokenType == Token.Null ? null : readValue(ref json) : readValue;
        readerCache[type] = reader;
        return reader;
    }

    ValueReader CreateReader(Type type)
    {
        if (type == typeof(bool)) return static (ref json) => ReadBool(json);
        if (type == typeof(int)) return static (ref json) => ReadInt(json);
        if (type == typeof(float)) return static (ref json) => ReadFloat(json);
        if (type.IsPrimitive) return (ref json) => ReadNumber(json, type);
        if (IsWrittenAsString(type)) return (ref json) => ReadString(json, type);
        if (type == typeof(Vector2)) return (ref json) => ReadVector2(ref json);
        if (type == typeof(Vector3)) return (ref json) => ReadVector3(ref json);
        if (type.GetElementType() is { } elementType) return (ref json) => ReadArray(ref json, elementType);

        if (type.IsAssignableTo(typeof(IDictionary)) && type.GetGenericArguments() is [var keyType, var valueType])
            return (ref json) => ReadDictionary(ref json, type, keyType, valueType);

        if (type.IsAssignableTo(typeof(IEnumerable)) && type.GetGenericArguments() is [var itemType])
        {
            if (type.IsInterface) return (ref json) => ReadArray(ref json, itemType);
            return (ref json) => Activator.CreateInstance(type, ReadArray(ref json, itemType));
        }

        return CreateObjectReader(type);
    }

    static bool IsWrittenAsString(Type type) =>
        type == typeof(string) || type.IsEnum || IsAsset(type);

    static bool IsAsset(Type type) => type.IsAssignableTo(typeof(Asset));

    static bool ReadBool(Utf8JsonReader json) =>
        json.TokenType is Token.True or Token.False ? json.GetBoolean() : throw Mismatch(json, "true or false");

    static int ReadInt(Utf8JsonReader json) =>
        json.TokenType == Token.Number && json.TryGetInt32(out int number)
            ? number
            : throw Mismatch(json, "a whole number");

    static float ReadFloat(Utf8JsonReader json) =>
        json.TokenType == Token.Number ? json.GetSingle() : throw Mismatch(json, "a number");

    object? ReadNumber(Utf8JsonReader json, Type type) =>
        json.TokenType == Token.Number ? ParseText(GetText(json), type) : throw Mismatch(json, "a number");

    object? ReadString(Utf8JsonReader json, Type type) =>
        IsString(json.TokenType) ? ParseText(GetText(json), type) : throw Mismatch(json, "a text");

    Vector2 ReadVector2(ref Utf8JsonReader json) =>
        ReadArray(ref json, typeof(float)) is float[] and [var x, var y]
            ? new(x, y)
            : throw Mismatch(json, "two numbers");

    Vector3 ReadVector3(ref Utf8JsonReader json) =>
        ReadArray(ref json, typeof(float)) is float[] and [var x, var y, var z]
            ? new(x, y, z)
            : throw Mismatch(json, "three numbers");

    /// <summary>
    /// Converts text from a content file to a string, an enum value, a number, or the asset of that name (null for an
    /// empty name).
    /// </summary>
    object? ParseText(string text, Type type)
    {
        if (type == typeof(string)) return text;
        if (type.IsEnum) return ParseEnum(text, type);
        if (type.IsPrimitive) return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        return text == "" ? null : findAsset(type, text);
    }

    /// <summary>Parses an enum value by name. Only a flags enum accepts several names separated by commas.</summary>
    static object ParseEnum(string text, Type type)
    {
        bool isFlags = type.IsDefined(typeof(FlagsAttribute));
        string[] names = isFlags ? text.Split(',', StringSplitOptions.TrimEntries) : [text];
        foreach (string name in names)
        {
            if (Enum.IsDefined(type, name)) continue;

            string hint = Spelling.SuggestOrList(name, Enum.GetNames(type));
            throw new ContentError($"\"{name}\" is not a valid {type.Name}{hint}");
        }
        return Enum.Parse(type, text);
    }

    Array ReadArray(ref Utf8JsonReader json, Type elementType)
    {
        if (json.TokenType != Token.StartArray) throw Mismatch(json, "a list in square brackets");

        var readElement = GetReader(elementType);
        var elements = new List<object>();
        while (json.Read() && json.TokenType != Token.EndArray)
        {
            try
            {
                crossChecks.EnterIndex(elements.Count);
                elements.Add(readElement(ref json) ?? throw ContentError.Missing());
                crossChecks.Leave();
            }
            catch (Exception error)
            {
                throw ContentError.At($"[{elements.Count}]", error);
            }
        }

        var array = Array.CreateInstance(elementType, elements.Count);
        ((ICollection)elements).CopyTo(array, 0);
        return array;
    }

    IDictionary ReadDictionary(ref Utf8JsonReader json, Type type, Type keyType, Type valueType)
    {
        if (json.TokenType != Token.StartObject) throw Mismatch(json, "a list of names and values in braces");

        var dictionary = (IDictionary)Activator.CreateInstance(type)!;
        var readKey = GetReader(keyType);
        var readValue = GetReader(valueType);
        while (json.Read() && json.TokenType == Token.PropertyName)
        {
            string name = GetText(json);
            try
            {
                crossChecks.EnterKey(name);
                object key = keyType.IsPrimitive ? ParseText(name, keyType)! : readKey(ref json)!;
                if (dictionary.Contains(key)) throw DuplicateError;

                json.Read();
                dictionary.Add(key, readValue(ref json) ?? throw ContentError.Missing());
                crossChecks.Leave();
            }
            catch (Exception error)
            {
                throw ContentError.At($"[{name}]", error);
            }
        }
        return dictionary;
    }
}
