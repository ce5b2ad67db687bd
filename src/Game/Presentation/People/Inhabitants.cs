using Engine;

namespace Game;

/// <summary>Those who belong to a place, and the ways of those who come and go.</summary>
static class Inhabitants
{
    public static IEnumerable<SceneObject> Create(string place, Mood mood)
    {
        foreach (var (i, who) in ModelLibrary.Recipes.BuildInhabitants(place, mood).Index())
        {
            var person = new Person(who.Model, cycleOffset: i * 0.382f % 1)
            {
                LocalPosition = who.Position, LocalRotation = who.Rotation, LocalScale = new(who.Scale), Pose = who.PoseClips,
            };
            if (who.GestureClips.Count > 0) person.Add(new IdleGestures(who.GestureClips));
            if (who is { GestureClips: [], Waypoints: [] } && who.PoseClips.All(static clip => ModelLibrary.Clips[clip].Seconds == 0))         // a statue
                person.Get<Renderer>()!.IsDynamic = person.Get<BlobShadowGroup>()!.IsDynamic = false;
            yield return person;
            if (who.Waypoints.Length == 0) continue;
            var way = new WalkRoute(who.Waypoints);
            person.Add(new RouteWalker(way));
            yield return way;
        }
    }
}
