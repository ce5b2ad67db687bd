namespace Engine;

/// <summary>A section of a tune: its chords, bar by bar, and what its instruments play.</summary>
sealed class Section
{
    public Chord[][] Chords = [];

    /// <summary>
    /// What the instruments of a section play. The groups in each of these lists take turns: one plays at a time.
    /// </summary>
    public readonly List<List<PartGroup>> Turns = [];

    public int BarCount => Parts.Select(static part => part.Bars.Count).Append(Chords.Length).Max();

    IEnumerable<InstrumentPart> Parts => Turns.SelectMany(static groups => groups).SelectMany(static group => group);

    /// <summary>Reads all that can be played in the section.</summary>
    /// <exception cref="ContentError">A bar contains a symbol that is not a note.</exception>
    public void Check()
    {
        var pass = new SectionPass { BarCount = BarCount, Chords = Chords };
        foreach (var part in Parts) part.Check(pass);
    }
}

/// <summary>Instruments that play a section of a tune together. The others play only when the first does.</summary>
sealed class PartGroup : List<InstrumentPart>
{
    public bool CanPlayIn(SectionPass pass) => this[0].CanPlayIn(pass);

    /// <summary>Decides which instruments play this time.</summary>
    public IEnumerable<InstrumentPart> Draw(SectionPass pass, Random random)
    {
        if (!this[0].DrawPresence(random)) return [];

        return [this[0], .. this.Skip(1).Where(part => part.CanPlayIn(pass) && part.DrawPresence(random))];
    }
}
