namespace Engine;

/// <summary>Decides who plays a section of a tune each time that it comes in one performance.</summary>
sealed class SectionPlayer(Section section, Random random)
{
    readonly List<PartGroup>[] queues = [.. section.Turns.Select(groups => Shuffle(groups, random))];
    int passCount;

    /// <summary>Lets the band play the section once more.</summary>
    /// <param name="previous">The play-through of the section before, which ends where this one begins.</param>
    public SectionPass Begin(SectionPass previous, FormEntry entry) => previous with
    {
        Start = previous.End,
        Section = entry.Name,
        Number = ++passCount,
        Transposition = entry.Transposition,
        BarCount = section.BarCount,
        Chords = section.Chords,
    };

    /// <summary>Chooses who plays this time. Of groups that take turns, it is the one that has waited longest.</summary>
    public IEnumerable<InstrumentPart> ChooseParts(SectionPass pass)
    {
        foreach (var queue in queues)
        {
            if (queue.Find(group => group.CanPlayIn(pass)) is not { } next) continue;

            queue.Remove(next);
            queue.Add(next);
            foreach (var part in next.Draw(pass, random)) yield return part;
        }
    }

    static List<PartGroup> Shuffle(List<PartGroup> groups, Random random)
    {
        PartGroup[] shuffled = [.. groups];
        random.Shuffle(shuffled);
        return [.. shuffled];
    }
}
