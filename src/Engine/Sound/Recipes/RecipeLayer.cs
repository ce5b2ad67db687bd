namespace Engine;

/// <summary>Base class of the layers of a sound recipe. Holds a layer's timing, volume, pan and repetition.</summary>
abstract class RecipeLayer
{
    RecipeValue delay = 0;                      // in seconds from the start of the note
    RecipeValue volume = 1;
    RecipeValue pan = 0;
    RecipeValue repeatCount = 1;
    RecipeValue repeatInterval = 0;             // in seconds

    /// <summary>The pitch of one layer of a synthesized sound, in hertz; by default that of the played note.</summary>
    protected RecipeValue Pitch { get; private set; } = RecipeValue.SameAsNote;

    /// <summary>
    /// How long a layer of a synthesized sound is held, in seconds from its start to its release, or null if the sound
    /// recipe does not say.
    /// </summary>
    protected RecipeValue? Hold { get; private set; }

    /// <summary>
    /// Applies an option such as "loud .5" to a layer of a synthesized sound. Returns false for an unknown option or a
    /// wrong number of values.
    /// </summary>
    public virtual bool TrySetOption(string option, RecipeValue[] values)
    {
        if (values is not [var value]) return false;

        switch (option)
        {
            case "at":
                delay = value;
                return true;
            case "loud":
                volume = value;
                return true;
            case "pan":
                pan = value;
                return true;
            case "pitch":
                Pitch = value;
                return true;
            case "hold":
                Hold = value;
                return true;
            case "times":
                repeatCount = value;
                return true;
            case "every":
                repeatInterval = value;
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// Schedules this layer of a synthesized sound for one played note: adds each of its repetitions to the list of
    /// layers to render.
    /// </summary>
    public void Schedule(List<ScheduledLayer> schedule, in Note note, Random random)
    {
        float start = note.Start + delay.Pick(random).From;
        int count = (int)MathF.Round(repeatCount.Pick(random).From);
        for (int i = 0; i < count; i++)
        {
            var repetition = note with
            {
                Start = start,
                Volume = note.Volume * volume.Pick(random).From,
                Pan = note.Pan + pan.Pick(random).From,
            };
            ScheduleOnce(schedule, repetition, random);
            start += repeatInterval.Pick(random).From;
        }
    }

    protected abstract void ScheduleOnce(List<ScheduledLayer> schedule, in Note note, Random random);
}
