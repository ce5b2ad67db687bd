using Engine;

namespace Game;

/// <summary>Those who belong to a place, and the ways of those who come and go.</summary>
static class Inhabitants
{
    public static IEnumerable<SceneObject> Of(string place, Mood mood)
    {
        foreach (var (i, who) in Workshop.Recipes.InhabitantsOf(place, mood).Index())
        {
            var person = new Person(who.Model, cycleOffset: i * 0.382f % 1)
            {
                LocalPosition = who.Position, LocalRotation = who.Rotation, LocalScale = new(who.Size), Pose = who.Clips,
            };
            if (who.Whims.Count > 0) person.Add(new Whims(who.Whims));
            if (who is { Whims: [], Way: [] } && who.Clips.All(static clip => Workshop.Clips[clip].Seconds == 0))         // a statue
                person.Get<Renderer>()!.Moves = person.Get<SoftSpots>()!.Moves = false;
            yield return person;
            if (who.Way.Length == 0) continue;
            var way = new Way(who.Way);
            person.Add(new Stroll(way));
            yield return way;
        }
    }
}
