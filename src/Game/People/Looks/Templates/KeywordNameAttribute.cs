using Engine;
using Framework;

namespace Game;

/// <summary>Says that a text takes a keyword that some step of a look template can give to a look.</summary>
public sealed class KeywordNameAttribute : NameAttribute
{
    public override string Subject => "keyword of a look";

    public override IEnumerable<string> Defined =>
    [
        .. new NameOfAttribute<CharacterVisStep>(nameof(CharacterVisStep.keywords)).Defined,
        .. new NameOfAttribute<SetKeywords>(nameof(SetKeywords.keywords)).Defined,
    ];
}
