using Engine;

namespace Game;

/// <summary>Supplies the text that is put before the names of an object's scripted sequences.</summary>
public interface IEmoteActorPrefixProvider
{
    string Get(EmoteActor actor);
}

/// <summary>Prefixes an object's scripted sequences with the object's name.</summary>
public sealed class ObjectPrefixProvider : IEmoteActorPrefixProvider
{
    const string TemplatePrefix = "soPrefab_", InstancePrefix = "so_", CopySuffix = "(Clone)";

    public string Get(EmoteActor actor)
    {
        string name = actor.Alive?.Object.Name ?? "";
        if (!name.StartsWith(TemplatePrefix, StringComparison.Ordinal)) return name;

        return name.Replace(TemplatePrefix, InstancePrefix).Replace(CopySuffix, "");
    }
}

/// <summary>Prefixes an object's scripted sequences with the script name of a story character.</summary>
public sealed class CharacterNameProvider : IEmoteActorPrefixProvider
{
    public Character? character;

    public string Get(EmoteActor actor) => character?.CharacterName ?? "";
}

/// <summary>Prefixes an object's scripted sequences with the name of a cutscene camera.</summary>
public sealed class CameraNameProvider : IEmoteActorPrefixProvider
{
    public CutsceneCamera? camera { get; init; }

    public string Get(EmoteActor actor) => camera.Alive?.cameraName ?? "";
}

/// <summary>Prefixes an object's scripted sequences with a fixed text.</summary>
public sealed class CustomPrefixProvider : IEmoteActorPrefixProvider
{
    public string prefix = "";

    public string Get(EmoteActor actor) => prefix;
}

/// <summary>Prefixes an object's scripted sequences with the asset name of a conditional scene prop.</summary>
public sealed class SceneObjectPrefixProvider : IEmoteActorPrefixProvider
{
    /// <summary>The prop, or null for the one that the object is a part of.</summary>
    public SceneObjectContentAtom? sceneObjectContentAtom;

    public string Get(EmoteActor actor)
    {
        var atom = sceneObjectContentAtom ?? actor.Alive?.Object.GetInParents<SceneObjectBehaviour>()?.ContentAtom;
        return atom?.name ?? "";
    }
}
