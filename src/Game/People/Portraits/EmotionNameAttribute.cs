using Engine;
using Framework;

namespace Game;

/// <summary>Says that a parameter of a dialogue command takes the name of an emotion that portraits can show.</summary>
public sealed class EmotionNameAttribute : NameAttribute
{
    public override string Subject => "emotion";

    public override IEnumerable<string> Defined => CMSManager.GetAtomsOfType<PortraitEmotions>()
        .SelectMany(static list => list.emotions)
        .Select(static emotion => emotion.name);
}
