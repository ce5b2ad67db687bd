using Engine;
using Framework;

namespace Game;

/// <summary>
/// Static batching of scenery that is placed while the game runs. All that was added in one frame ends up below one
/// object for each scene, and is merged there.
/// </summary>
public static class RuntimeStaticBatcher
{
    static readonly List<SceneObject> _objectsToCombineNextTick = [];

    /// <summary>Lets an object be merged at the end of the next frame. It must not move any more.</summary>
    public static void AddBatchedObject(SceneObject scenery)
    {
        if (_objectsToCombineNextTick.Contains(scenery)) return;

        _objectsToCombineNextTick.Add(scenery);
        if (_objectsToCombineNextTick.Count == 1) GameInitializerManaged.OnLateUpdate += Combine;
    }

    static void Combine()
    {
        GameInitializerManaged.OnLateUpdate -= Combine;
        var scenes = _objectsToCombineNextTick
            .Where(static scenery => !scenery.IsDestroyed)
            .GroupBy(GetScene)
            .ToArray();
        _objectsToCombineNextTick.Clear();
        if (GameInitializerManaged.isQuitting) return;

        foreach (var scene in scenes)
        {
            var root = new SceneObject("Static Root");
            if (scene.Key is null) World.Add(root);
            else scene.Key.Add(root);

            foreach (var scenery in scene) root.Add(scenery, keepWorldTransform: true);
            StaticBatch.Combine(root);
        }
    }

    /// <summary>Returns the topmost object above another, or null if that is a root of the world itself.</summary>
    static SceneObject? GetScene(SceneObject scenery) => scenery.Parent?.Root;
}
