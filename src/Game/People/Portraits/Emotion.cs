using Framework;

namespace Game;

/// <summary>
/// One of the moods that a character's portrait can show: a group of poses of which one is taken at a time.
/// </summary>
public sealed class Emotion
{
    /// <summary>The name by which dialogue scripts ask for the emotion, such as "Happy".</summary>
    public required string name;

    /// <summary>The poses to choose from: looping animation clips that pose the whole figure.</summary>
    public ClipName[] poses = [];

    /// <summary>The sound with which the speaker begins a line, if there is one.</summary>
    public AudioEffect? _audioEffect;

    int _lastObjectIndex = -1;

    /// <summary>Returns the pose to take next, which is another one than last time if there are several.</summary>
    /// <returns>The name of an animation clip, or "" if the emotion has no poses.</returns>
    public string GetNextPose()
    {
        if (poses.Length == 0) return "";

        _lastObjectIndex = GetNextIndex();
        return poses[_lastObjectIndex].Clip.Name;
    }

    int GetNextIndex()
    {
        int roll = Dice.RollDX(poses.Length);
        return roll - 1 == _lastObjectIndex ? roll % poses.Length : roll - 1;
    }
}
