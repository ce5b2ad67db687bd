using Engine;
using Framework;

namespace Game;

/// <summary>
/// Lets the player tap the pieces and spots of a place's model for which content has a <see cref="PlaceInteraction"/>.
/// </summary>
sealed class PlaceInteractions : SceneObject
{
    /// <param name="address">The address of the scene, as assets name it.</param>
    /// <param name="model">The model that the scene shows, or that of a prop in it.</param>
    /// <param name="mood">The season and weather for which the model is built.</param>
    /// <param name="diorama">The built model, whose pieces move when they are tapped.</param>
    public PlaceInteractions(string address, string model, Mood mood, SceneObject diorama) : base("interactions")
    {
        var markers = PlaceInteraction.Verbs
            .SelectMany(verb => ModelLibrary.Recipes.GetPlacements(model, verb, mood))
            .ToLookup(static placement => placement.Name, static placement => placement.Marker);
        foreach (var atom in CMSManager.GetAtomsOfType<PlaceInteraction>())
        {
            if (!atom.sceneName.Is(address)) continue;

            var built = diorama.FindAllNearest(atom.piece);
            foreach (var (index, marker) in markers[atom.piece].Index())
                Add(Create(atom, marker, built.ElementAtOrDefault(index)));
        }
    }

    static SceneObject Create(PlaceInteraction atom, Marker marker, SceneObject? piece)
    {
        var handle = atom.interaction.CreateHandle(atom.piece);
        if (piece is not null) handle.Get<InteractableObject>()!.ParentObject = piece;
        return new(atom.name)
        {
            LocalPosition = marker.Position,
            LocalRotation = marker.Rotation,
            Children = [handle],
            Components = [new ConditionalObject(atom.conditional.CopyForHolder())],
        };
    }
}
