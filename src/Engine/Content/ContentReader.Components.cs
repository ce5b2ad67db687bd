using System.Reflection;
using System.Text;
using System.Text.Json;
using static Engine.ContentJson;
using Token = System.Text.Json.JsonTokenType;

namespace Engine;

// Reads components, and what only they can have: references to the objects of their scene, and handlers of events.
sealed partial class ContentReader
{
    /// <summary>Returns a value that was read, once its component stands in a scene.</summary>
    delegate object SceneValue(SceneObject host);

    /// <summary>
    /// Whether the values of a type belong to a scene. An abstract component whose kinds are written where they are
    /// used, such as a part of a character, does not.
    /// </summary>
    public bool BelongsToScene(Type type) =>
        type.GetElementType() is { } element ? BelongsToScene(element)
        : SceneCall.IsHandler(type) || type.IsAssignableTo(typeof(SceneObject))
            || (type.IsAssignableTo(typeof(Component)) && !IsWrittenInPlace(type));

    bool IsWrittenInPlace(Type component) => component.IsAbstract
        && kinds.GetKinds(component) is { Count: > 0 } family
        && !family.Values.Any(static kind => kind.IsAssignableTo(typeof(IContentComponent)));

    ComponentTemplate ReadTemplate(ref Utf8JsonReader json, AssetContext context)
    {
        var readComponent = GetReader(typeof(IContentComponent));
        byte[] text = Encoding.UTF8.GetBytes(JsonElement.ParseValue(ref json).GetRawText());
        return new(context, Read);

        Component Read(AssetContext context)
        {
            var json = new Utf8JsonReader(text, Options);
            json.Read();
            return (Component)readComponent(ref json, context)!;
        }
    }

    /// <summary>Reads a member whose value belongs to a scene, and sets it when the component is attached.</summary>
    void ReadSceneMember(ref Utf8JsonReader json, object target, ContentMember member, AssetContext context)
    {
        if (!context.IsInComponent) throw new ContentError("can only be written in a component of a scene");

        var value = ReadSceneValue(ref json, member.Type, context);
        context.AddBinding(host => member.Set(target, value(host)));
    }

    /// <summary>Gives a component those on its own object in the fields for which it names none.</summary>
    static void BindOwnComponents(object target, ClassInfo info, ReadOnlySpan<bool> isSet, AssetContext context)
    {
        for (int i = 0; i < info.Members.Length; i++)
        {
            var member = info.Members[i];
            if (isSet[i] || !member.Type.IsSubclassOf(typeof(Component))) continue;

            context.EnterMember(member.Name);
            var own = context.Refer("");
            context.Leave();
            context.AddBinding(host => member.SetOwnComponent(target, own, host));
        }
    }

    SceneValue ReadSceneValue(ref Utf8JsonReader json, Type type, AssetContext context)
    {
        if (SceneCall.IsHandler(type)) return ReadHandler(ref json, type, context);
        if (type.GetElementType() is { } element) return ReadSceneArray(ref json, element, context);

        if (type == typeof(Component)) return ReadAnyComponent(json, context);

        var reference = ReadReference(ref json, context);
        return host => reference.Find(type, host);
    }

    /// <summary>Reads a reference to a component of any kind: "gull.Wheel", or "Wheel" on the same object.</summary>
    SceneValue ReadAnyComponent(Utf8JsonReader json, AssetContext context)
    {
        string[] names = ((string)ReadString(json, typeof(string), context)!).Split('.', 2);
        var kind = kinds.Find(typeof(IContentComponent), names[^1]);
        var reference = context.Refer(names.Length > 1 ? names[0] : "");
        return host => reference.Find(kind, host);
    }

    /// <summary>Reads a list of handlers, or of names, each of which stands for all objects that have it.</summary>
    SceneValue ReadSceneArray(ref Utf8JsonReader json, Type element, AssetContext context)
    {
        if (SceneCall.IsHandler(element))
        {
            ValueReader readHandler = (ref json, context) => ReadHandler(ref json, element, context);
            var handlers = (SceneValue[])ReadArray(ref json, typeof(SceneValue), readHandler, context);
            return host => ToArray(element, Array.ConvertAll(handlers, handler => handler(host)));
        }

        var references = (SceneReference[])ReadArray(ref json, typeof(SceneReference), ReadReference, context);
        return host => ToArray(element, references.SelectMany(reference => reference.FindAll(element, host)).ToArray());
    }

    static SceneReference ReadReference(ref Utf8JsonReader json, AssetContext context) =>
        context.Refer((string)ReadString(json, typeof(string), context)!);

    /// <summary>Reads the calls that an asset makes when something happens to an object of a scene.</summary>
    SceneCalls ReadCalls(ref Utf8JsonReader json, AssetContext context)
    {
        var handler = ReadHandler(ref json, typeof(Action), context);
        return new(host => (Action)handler(host));
    }

    /// <summary>Reads what an event calls: one call, or a list of them.</summary>
    SceneValue ReadHandler(ref Utf8JsonReader json, Type handlerType, AssetContext context)
    {
        ValueReader readCall = (ref json, context) => ReadCall(json, handlerType, context);
        var calls = json.TokenType == Token.StartArray
            ? (SceneCall[])ReadArray(ref json, typeof(SceneCall), readCall, context)
            : [ReadCall(json, handlerType, context)];
        return host => Delegate.Combine(Array.ConvertAll(calls, call => call.CreateHandler(handlerType, host)))!;
    }

    /// <summary>
    /// Reads a call such as "DoAfter.StopCounter", "bell.AudioEffectPlayer.PlayHere", "event_Bell.Invoke" or
    /// "lamp.Active false".
    /// </summary>
    SceneCall ReadCall(Utf8JsonReader json, Type handlerType, AssetContext context)
    {
        string text = (string)ReadString(json, typeof(string), context)!;
        string[] words = text.Split(' ', 2);
        bool hasValue = words.Length > 1;
        var (target, owner, member) = ReadPath(words[0], context);

        var method = SceneCall.FindMethod(owner, member, handlerType, hasValue);
        if (!hasValue) return new(target, owner, method, null);

        var parameter = method.GetParameters()[0];
        if (parameter.GetCustomAttribute<NameAttribute>() is { } names) context.AddName(names, words[1]);
        return new(target, owner, method, ReadValue(words[1], parameter.ParameterType));

        object? ReadValue(string word, Type type)
        {
            if (BelongsToScene(type)) return context.Refer(word);
            if (type.IsPrimitive) return ParseText(word, type, context);

            var json = new Utf8JsonReader(JsonSerializer.SerializeToUtf8Bytes(word));
            json.Read();
            return GetReader(type)(ref json, context);
        }
    }

    /// <summary>Finds what the path of a call leads to.</summary>
    /// <returns>An asset or a reference into the scene, the class that is called, and the name of its member.</returns>
    (object Target, Type Owner, string Member) ReadPath(string path, AssetContext context)
    {
        string[] names = path.Split('.');
        if (names is [var objectName, var kind, var ownMember])
            return (context.Refer(objectName), kinds.Find(typeof(IContentComponent), kind), ownMember);
        if (names is not [var name, var member])
            throw new ContentError($"\"{path}\" is not a call such as \"bell.AudioEffectPlayer.PlayHere\"");

        if (kinds.GetKinds(typeof(IContentComponent)).TryGetValue(name, out var component))
            return (context.Refer(""), component, member);
        if (context.TryFindAsset(name) is null && SceneCall.CanMean(typeof(SceneObject), member))
            return (context.Refer(name), typeof(SceneObject), member);

        var asset = context.FindAsset(typeof(Asset), name);
        return (asset, asset.GetType(), member);
    }
}
