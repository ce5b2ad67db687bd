namespace Engine;

/// <summary>
/// A piece of written music: sections, and the forms in which they can follow each other. What its score leaves open is
/// drawn anew for each performance.
/// </summary>
sealed class Tune(string name)
{
    const int FinalSlowingBars = 2;
    const float SlowingOfSections = 0.25f;      // as a fraction of that at the end of the piece

    /// <summary>The orders in which the sections of a tune can be played. Each performance takes one of them.</summary>
    public readonly List<List<FormEntry>> Forms = [];

    public RecipeValue BeatsPerMinute = 100, BeatsPerBar = 4;
    public RecipeValue Swing = 0.5f;            // where in a beat its second half starts; 0.5 is straight
    public RecipeValue Volume = 1;
    public RecipeValue Slowing = 0;             // how much longer the last beat is than the others; 0.2 is a fifth
    public RecipeValue RestSeconds = 0;         // of silence after the piece; 0 for one that goes on without end
    public ReverbSettings? Reverb;

    public string Name => name;

    /// <summary>Arranges the tune as the band plays it one time. The same seed always gives the same performance.</summary>
    public Performance Perform(int seed)
    {
        var random = new Random(seed);
        var form = Forms[random.Next(Forms.Count)];
        float slowing = Slowing.Pick(random).From;
        var pass = new SectionPass
        {
            BeatsPerMinute = BeatsPerMinute.Pick(random).From,
            BeatsPerBar = (int)BeatsPerBar.Max(),
            Swing = Swing.Pick(random).From,
            Volume = Volume.Pick(random).From,
        };

        var arrangement = new List<(InstrumentPart, SectionPass)>();
        var players = new Dictionary<Section, SectionPlayer>();
        for (int i = 0; i < form.Count; i++)
        {
            var entry = form[i];
            bool isLast = i == form.Count - 1;
            if (!players.TryGetValue(entry.Section, out var player))
                players[entry.Section] = player = new(entry.Section, random);

            pass = player.Begin(pass, entry) with
            {
                SlowingBars = isLast ? FinalSlowingBars : 1,
                Slowing = isLast ? slowing : slowing * SlowingOfSections,
            };
            foreach (var part in player.ChooseParts(pass)) arrangement.Add((part, pass));
        }
        return new(this, arrangement, pass.End, RestSeconds.Pick(random).From, seed);
    }
}

/// <summary>One section in the form of a tune.</summary>
/// <param name="Name">As the form writes it, such as A+2.</param>
/// <param name="Transposition">In semitones.</param>
sealed record FormEntry(string Name, Section Section, int Transposition);
