using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows the <see cref="WagonObject"/>s that stand on one part of the wagon. Add the object to the one that shows the
/// part.
/// </summary>
sealed class WagonObjects : SceneObject
{
    /// <param name="model">The model of the part, whose recipe has the objects' markers.</param>
    /// <param name="mood">The season and weather for which the models are built.</param>
    public WagonObjects(string model, Mood mood) : base("objects")
    {
        string[] markers = [.. ModelLibrary.Recipes.GetMarkerNames(model)];
        foreach (var atom in CMSManager.GetAtomsOfType<WagonObject>())
        {
            if (!markers.Contains(atom.marker)) continue;

            var marker = ModelLibrary.Recipes.GetMarker(model, atom.marker, mood);
            Add(Create(atom, marker));
        }
    }

    /// <summary>Lets the player tap the objects, as on a shop day. Those on a door have to be seen first.</summary>
    public void AddInteractions()
    {
        var door = GetInParents<GatefoldDoor>();
        foreach (var shown in GetAll<Source>())
        {
            if (shown.Atom.interaction is not { } interaction) continue;

            var handle = shown.Object.Add(interaction.CreateHandle(shown.Atom.name));
            handle.Get<NavigatableElement>()!.navigatableConditional =
                () => !DialogManager.IsDialogRunning && door is not { IsShut: true };
        }
    }

    static SceneObject Create(WagonObject atom, Marker marker)
    {
        var shown = new SceneObject(atom.name)
        {
            LocalPosition = marker.Position,
            LocalRotation = marker.Rotation,
            LocalScale = new Vector3(atom.scale),
        };
        shown.Add(new Source(atom));
        shown.Add(new RecipeModel(atom.model.Name));
        shown.Add(new ConditionalObject(atom.conditional.CopyForHolder())
        {
            onValueChanged = _ => ModelBatcher.ReportChange(shown),
        });
        ComponentSet.AddTo(shown, atom.name);
        return shown;
    }

    /// <summary>Says which asset an object on the wagon is.</summary>
    sealed class Source(WagonObject atom) : Component
    {
        public WagonObject Atom => atom;
    }
}
