using Engine;

namespace Game;

/// <summary>Creates the scene objects for the background characters of a place and for their walking routes.</summary>
static class Inhabitants
{
    const float CycleOffsetStep = 0.382f;       // the golden section spreads the animation phases evenly

    public static IEnumerable<SceneObject> Create(string place, Mood mood)
    {
        foreach (var (index, inhabitant) in ModelLibrary.Recipes.BuildInhabitants(place, mood).Index())
        {
            var person = CreatePerson(inhabitant, cycleOffset: index * CycleOffsetStep % 1);
            yield return person;
            if (inhabitant.Waypoints.Length == 0)
            {
                person.Add(new MovedLegs(person));
                continue;
            }

            var route = new WalkRoute(inhabitant.Waypoints);
            person.Add(new RouteWalker(route));
            yield return route;
        }
    }

    static Person CreatePerson(Inhabitant inhabitant, float cycleOffset)
    {
        var person = new Person(inhabitant.Model, cycleOffset)
        {
            LocalPosition = inhabitant.Position,
            LocalRotation = inhabitant.Rotation,
            LocalScale = new(inhabitant.Scale),
            Pose = inhabitant.PoseClips,
        };
        ComponentSet.AddTo(person, inhabitant.Name);
        if (inhabitant.GestureClips.Count > 0) person.Add(new IdleGestures(inhabitant.GestureClips));
        return person;
    }
}
