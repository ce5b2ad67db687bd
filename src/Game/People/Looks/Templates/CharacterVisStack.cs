using Engine;
using Framework;

namespace Game;

/// <summary>
/// One generated look of a character: the body parts, colours, height and animations that the modifiers of a look
/// template have chosen. The same seed gives the same look.
/// </summary>
public sealed class CharacterVisStack
{
    /// <summary>The keywords of the steps that have been applied, by which later steps depend on them.</summary>
    public readonly List<string> keyWords = [];

    public readonly List<AddBodyPart> bodyParts = [];
    public Colour primarySkin, secondarySkin, hair;
    public AnimationClip? walkAnimation;
    public Avatar? avatar;
    public Rig? rig;
    public VisitorPrefab? visitorPrefab;
    public float weightMultiplier = 1;

    /// <summary>The factor by which the body is stretched vertically.</summary>
    public float height = 1;

    /// <summary>Whether the character only stands in a scene, in any pose, instead of visiting the shop.</summary>
    public bool standsInScene;

    /// <summary>The kind of visitor whose look this is, if any.</summary>
    public VisitorTemplate? template;

    /// <summary>The body that was last spawned from this look, if any.</summary>
    public CharacterVisualization? characterVisualization;

    public CharacterVisStack() : this(SeedProvider.Random.GetSeed()) { }

    public CharacterVisStack(int seed) => this.seed = seed;

    /// <summary>The look's own random number generator.</summary>
    public Random Random { get; private set; } = null!;

    /// <summary>The seed of the look's random number generator. Setting it restarts the generator.</summary>
    public int seed
    {
        get;
        set
        {
            field = value;
            Random = new(Rng.Hash(value));      // unhashed, the seeds of consecutive days begin with similar numbers
        }
    }

    /// <summary>The day for which a look's chances and weights are evaluated: today, or the first of a run.</summary>
    public static Date CurrentDate => GameState.IsSetup ? Date.Today : Date.StartDate;

    public bool ContainsKeyword(string keyword) => keyWords.Contains(keyword);

    public bool ContainsAnyKeywords(string[] keywords) => Array.Exists(keywords, ContainsKeyword);

    /// <summary>Creates a character with this look who stands in a scene, and returns its object or null.</summary>
    /// <param name="body">The character's body, which wears no look.</param>
    public SceneObject? SpawnAsObject(CharacterSceneVisualization scene, Person body)
    {
        var limbs = scene.ikBodyParts ?? scene.Object.Components.OfType<BodyPartIK>();
        return Spawn(scene.Object, prefab => prefab.CreateSceneCharacter(body, [.. limbs]), init: null)?.Object;
    }

    /// <summary>Creates a character with this look. Logs an error and returns null on failure.</summary>
    /// <param name="create">Creates the character without its look.</param>
    /// <param name="init">Called when the character has got its look, which is not built yet.</param>
    public T? Spawn<T>(SceneObject parent, Func<VisitorPrefab, T> create, Action<T>? init) where T : AnimatedCharacter
    {
        if (visitorPrefab is null)
        {
            Log.Error($"No visitor prefab assigned to the look of {template?.name ?? parent.Name}");
            return null;
        }

        var character = create(visitorPrefab);
        parent.Add(character.Object);
        try
        {
            characterVisualization = new(this, character);
            character.SetCharacterVisualization(characterVisualization);
            init?.Invoke(character);
            characterVisualization.Init();
            return character;
        }
        catch (Exception error)
        {
            // One broken look must not keep the day's other visitors away.
            Log.Exception(character, error);
            character.Object.Destroy();
            return null;
        }
    }
}
