using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using static Engine.ContentJson;
using Token = System.Text.Json.JsonTokenType;

namespace Engine;

// Chooses the reader for each field type, and reads numbers, strings, enums, vectors and collections.
sealed partial class ContentReader
{
    /// <summary>Reads one JSON value, starting on its first token and stopping on its last.</summary>
    delegate object? ValueReader(ref Utf8JsonReader json, AssetContext context);

    readonly ConcurrentDictionary<Type, ValueReader> readerCache = [];

    /// <summary>Returns the cached JSON reader for a type. The reader accepts null if the type can hold it.</summary>
    ValueReader GetReader(Type type) => readerCache.GetOrAdd(type, CreateNullableReader);

    ValueReader CreateNullableReader(Type type)
    {
        var underlyingType = Nullable.GetUnderlyingType(type);
        var readValue = CreateReader(underlyingType ?? type);
        bool canBeNull = !type.IsValueType || underlyingType is not null;
        if (!canBeNull) return readValue;

        return (ref json, context) => json.TokenType == Token.Null ? null : readValue(ref json, context);
    }

    ValueReader CreateReader(Type type)
    {
        if (type == typeof(bool)) return static (ref json, context) => ReadBool(json);
        if (type == typeof(int)) return static (ref json, context) => ReadInt(json);
        if (type == typeof(float)) return static (ref json, context) => ReadFloat(json);
        if (type.IsPrimitive) return (ref json, context) => ReadNumber(json, type, context);
        if (IsWrittenAsString(type)) return (ref json, context) => ReadString(json, type, context);
        if (type == typeof(Vector2)) return (ref json, context) => ReadVector2(ref json, context);
        if (type == typeof(ComponentTemplate)) return ReadTemplate;
        if (type == typeof(SceneReference)) return ReadReference;
        if (type == typeof(SceneCalls)) return ReadCalls;
        if (type == typeof(Quaternion))
            return (ref json, context) => Rotations.FromDegrees(ReadVector3(ref json, context));
        if (type == typeof(Vector3)) return (ref json, context) => ReadVector3(ref json, context);
        if (type.IsAssignableTo(typeof(ITuple))) return (ref json, context) => ReadTuple(ref json, type, context);
        if (type.GetElementType() is { } elementType)
            return (ref json, context) => ReadArray(ref json, elementType, context);

        if (type.IsAssignableTo(typeof(IDictionary)) && type.GetGenericArguments() is [var keyType, var valueType])
            return (ref json, context) => ReadDictionary(ref json, type, keyType, valueType, context);

        if (type.IsAssignableTo(typeof(IEnumerable)) && type.GetGenericArguments() is [var itemType])
        {
            if (type.IsInterface) return (ref json, context) => ReadArray(ref json, itemType, context);
            return (ref json, context) => Activator.CreateInstance(type, ReadArray(ref json, itemType, context));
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

    static object? ReadNumber(Utf8JsonReader json, Type type, AssetContext context) =>
        json.TokenType == Token.Number ? ParseText(GetText(json), type, context) : throw Mismatch(json, "a number");

    static object? ReadString(Utf8JsonReader json, Type type, AssetContext context) =>
        IsString(json.TokenType) ? ParseText(GetText(json), type, context) : throw Mismatch(json, "a text");

    Vector2 ReadVector2(ref Utf8JsonReader json, AssetContext context) =>
        ReadArray(ref json, typeof(float), context) is float[] and [var x, var y]
            ? new(x, y)
            : throw Mismatch(json, "two numbers");

    Vector3 ReadVector3(ref Utf8JsonReader json, AssetContext context) =>
        ReadArray(ref json, typeof(float), context) is float[] and [var x, var y, var z]
            ? new(x, y, z)
            : throw Mismatch(json, "three numbers");

    /// <summary>Reads a tuple of values of one type, such as a range, which is written as a list.</summary>
    object ReadTuple(ref Utf8JsonReader json, Type type, AssetContext context)
    {
        var types = type.GetGenericArguments();
        var values = ReadArray(ref json, types[0], context);
        if (values.Length != types.Length) throw new ContentError($"must have {types.Length} entries");

        return Activator.CreateInstance(type, [.. values])!;
    }

    /// <summary>
    /// Converts text from a content file to a string, an enum value, a number, or the asset of that name (null for an
    /// empty name).
    /// </summary>
    static object? ParseText(string text, Type type, AssetContext context)
    {
        if (type == typeof(string)) return text;
        if (type.IsEnum) return ParseEnum(text, type);
        if (type.IsPrimitive) return ParseNumber(text, type);
        return text == "" ? null : context.FindAsset(type, text);
    }

    static object ParseNumber(string text, Type type)
    {
        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (OverflowException)
        {
            throw new ContentError($"{text} is not from {GetLimit("MinValue")} to {GetLimit("MaxValue")}");
        }
        catch (FormatException)
        {
            string expected = type == typeof(bool) ? "true or false"
                : type == typeof(float) || type == typeof(double) ? "a number"
                : "a whole number";
            throw new ContentError($"{text} is not {expected}");
        }

        object? GetLimit(string name) => type.GetField(name)?.GetValue(null);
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

    Array ReadArray(ref Utf8JsonReader json, Type elementType, AssetContext context) =>
        ReadArray(ref json, elementType, GetReader(elementType), context);

    static Array ReadArray(ref Utf8JsonReader json, Type elementType, ValueReader readElement, AssetContext context)
    {
        if (json.TokenType != Token.StartArray) throw Mismatch(json, "a list in square brackets");

        var elements = new List<object>();
        while (json.Read() && json.TokenType != Token.EndArray)
        {
            try
            {
                context.EnterIndex(elements.Count);
                elements.Add(readElement(ref json, context) ?? throw ContentError.Missing());
                context.Leave();
            }
            catch (Exception error)
            {
                throw ContentError.At($"[{elements.Count}]", error);
            }
        }

        return ToArray(elementType, elements);
    }

    static Array ToArray(Type elementType, ICollection elements)
    {
        var array = Array.CreateInstance(elementType, elements.Count);
        elements.CopyTo(array, 0);
        return array;
    }

    IDictionary ReadDictionary(
        ref Utf8JsonReader json, Type type, Type keyType, Type valueType, AssetContext context)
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
                context.EnterKey(name);
                object key = keyType.IsPrimitive ? ParseText(name, keyType, context)! : readKey(ref json, context)!;
                if (dictionary.Contains(key)) throw DuplicateError;

                json.Read();
                dictionary.Add(key, readValue(ref json, context) ?? throw ContentError.Missing());
                context.Leave();
            }
            catch (Exception error)
            {
                throw ContentError.At($"[{name}]", error);
            }
        }
        return dictionary;
    }
}
