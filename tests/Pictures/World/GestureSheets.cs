using Engine;
using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// Renders a sheet for each character of the story, with a row for every gesture that is named after them: the same
/// person at equal times from its beginning to its end.
/// </summary>
static class GestureSheets
{
    const int Moments = 10;
    const float Spacing = 1.3f, RowHeight = 2.2f;       // metres

    public static void Render(Album album)
    {
        var characters = CMSManager.GetAtomsOfType<SpecialVisitorTemplate>()
            .ToDictionary(static visitor => visitor.Char!.CharacterName);
        foreach (string name in album.Choose(characters.Keys))
        {
            AnimationClip[] gestures = [.. ModelLibrary.Clips.All.Where(clip =>
                clip.Name.StartsWith($"{name}-", StringComparison.OrdinalIgnoreCase)
                && ModelLibrary.Clips.Gestures.Contains(clip.Name))];
            if (gestures.Length > 0) album.Write(RenderSheet(album, characters[name], gestures), $"Gestures-{name}");
        }
    }

    static SKBitmap RenderSheet(Album album, VisitorTemplate character, AnimationClip[] gestures)
    {
        float height = gestures.Length * RowHeight;
        var camera = PeopleSheet.SetUp(height, width: Moments * Spacing);
        var people = World.Add(new SceneObject());
        for (int i = 0; i < gestures.Length * Moments; i++)
        {
            float column = i % Moments - (Moments - 1) / 2f;
            people.Add(new SceneObject
            {
                LocalPosition = new(column * Spacing, height - (i / Moments + 1) * RowHeight, 0),
                Components = [new CharacterSceneVisualization { visitorTemplate = character, seed = 1 }],
            });
        }
        var bodies = people.GetAll<Person>();
        album.Game.Until(() => bodies.TrueForAll(static person => person.Mesh is not null));

        // The last moment begins first, so that all of them are reached together.
        camera.Active = false;
        float longest = gestures.Max(static clip => clip.Seconds);
        for (float time = 0; time < longest; time += album.Game.FrameSeconds)
        {
            foreach (var (i, person) in bodies.Index())
            {
                var clip = gestures[i / Moments];
                float begin = longest - clip.Seconds * (i % Moments + 0.5f) / Moments;
                if (begin >= time && begin < time + album.Game.FrameSeconds) person.React(clip.Name);
            }
            album.Game.Play(album.Game.FrameSeconds);
        }
        camera.Active = true;
        return album.TakeScreenshot();
    }
}
