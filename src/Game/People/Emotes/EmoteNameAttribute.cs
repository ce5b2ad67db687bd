using Engine;
using Framework;

namespace Game;

/// <summary>Says that a text takes the name of a scripted sequence, as in Pim_Shrug.</summary>
public sealed class EmoteNameAttribute : NameAttribute
{
    public override string Subject => "emote";

    public override IEnumerable<string> Defined => CMSManager.GetAtomsOfType<ComponentSet>().SelectMany(GetNames);

    public override IEnumerable<string> Present => EmoteManager.Instance?.SubscribedEmotes ?? [];

    /// <summary>Lists the sequences that the objects of a set have, by the names that trigger them.</summary>
    static IEnumerable<string> GetNames(ComponentSet set) =>
        from actor in set.components.Select(static template => template.Prototype).OfType<EmoteActor>()
        from prefix in GetPrefixes(actor, set)
        from emote in actor.emotes
        select prefix == "" ? emote.name : $"{prefix}_{emote.name}";

    /// <summary>
    /// Lists the prefixes that an actor may have. Only a scene says to which camera or prop it belongs.
    /// </summary>
    static IEnumerable<string> GetPrefixes(EmoteActor actor, ComponentSet set) => actor.prefixProvider switch
    {
        ObjectPrefixProvider => set.objects.Select(static target => target.Name),
        CameraNameProvider => ModelLibrary.Recipes.ShotNames,
        SceneObjectPrefixProvider { sceneObjectContentAtom: null } =>
            CMSManager.GetAtomsOfType<SceneObjectContentAtom>().Select(static prop => prop.name),
        var provider => [provider.Get(actor)],
    };
}
