using Framework;

namespace Game;

/// <summary>Adds the tags that describe a visitor to a request for a text that fits the situation.</summary>
public static class VisitorTags
{
    /// <summary>Adds the names of an archetype and of all its ancestors. Null adds nothing.</summary>
    public static LocaTagRequest AddArchetype(this LocaTagRequest request, BaseArchetype? archetype)
    {
        foreach (var level in archetype?.GetAllArchetypes() ?? []) request.Add(level);
        return request;
    }

    /// <summary>Adds the name of a visitor template and the tags of its archetype. Null adds nothing.</summary>
    public static LocaTagRequest AddVisitor(this LocaTagRequest request, VisitorTemplate? template) =>
        template is null ? request : request.Add(template).AddArchetype(template.visitorArchetype);
}
