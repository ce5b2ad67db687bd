using Engine;

namespace Game;

/// <summary>
/// The wagon with its two doors, its bookcases, and the things that stand in and around it. What is added as a child is
/// in wagon space: the space of the wagon's recipe, with z and turns negated.
/// </summary>
public class FurnishedWagon : SceneObject
{
    public const string ObjectName = "Wagon";

    const string BodyModel = "wagon-body";

    readonly SceneObject body = new("body") { Components = [new RecipeModel(BodyModel)] };
    readonly GatefoldDoor[] doors = [new("left"), new("right")];

    /// <param name="pitch">Where the wagon stands in its place.</param>
    public FurnishedWagon(Marker pitch) : base(ObjectName)
    {
        LocalPosition = pitch.Position;
        LocalRotation = pitch.Rotation;

        Add(body);
        Add(new SceneObject("hides lamps")
        {
            Layer = CookieLightSource.CookieMaskLayer,
            Components = [new BoxCollider { Centre = new(0, 2, 0), Size = new(5.2f, 4, 2.2f) }],
        });
        foreach (var door in doors) Add(door);
        ComponentSet.AddTo(this, ObjectName);
    }

    /// <summary>
    /// The names of the models that the wagon is made of, and that have the markers for things on it.
    /// </summary>
    public static IReadOnlyList<string> Models { get; } = [BodyModel, "door-left", "door-right"];

    /// <summary>
    /// Builds the models of the wagon and of some items, and adds the displays of all slots. What stands on a door
    /// swings with it.
    /// </summary>
    /// <param name="items">The items that may be shown before anybody would wait for their models.</param>
    /// <param name="prepareSlot">Called for each slot before it enters the world.</param>
    public Task Build(Mood mood, IEnumerable<EquipableItem> items, Action<SlotDisplay>? prepareSlot = null)
    {
        body.Add(new SlottedItems("wagon-bookcases", mood, prepareSlot) { Components = [new Bookshelf()] });
        Add(new SlottedItems("wagon", mood, prepareSlot));
        Add(new SlottedItems("wagon-paint", mood, prepareSlot));
        Add(new WagonObjects(BodyModel, mood));
        foreach (var door in doors)
        {
            door.Leaf.Add(new SlottedItems(door.Name, mood, prepareSlot));
            door.Leaf.Add(new WagonObjects(door.Name, mood));
        }
        return Task.WhenAll(RecipeModel.BuildAll(this, mood), ItemTemplate.Prepare(items, mood));
    }

    /// <summary>
    /// Has the wagon drawn as one mesh while it rests. Its body and bookcases stay one when a thing moves.
    /// </summary>
    protected void AddBatchers()
    {
        body.Add(new ModelBatcher());
        Add(new ModelBatcher());
    }

    /// <summary>Opens both doors at once, without a sound.</summary>
    public void StandOpen()
    {
        foreach (var door in doors) door.StandOpen();
    }
}
