using Engine;

namespace Framework;

/// <summary>Says that a text takes the name of a game-state variable that holds a number or a flag.</summary>
public sealed class VariableNameAttribute : NameAttribute
{
    public override string Subject => "number variable";

    public override IEnumerable<string> Defined =>
    [
        .. GameDefinition.Current.Counters,
        .. DeclaredVariables.InScripts.Where(static declared => declared.Value is not string)
            .Select(static declared => declared.Key),
        .. CMSManager.GetAtomsOfType<GameVariable>().Where(static variable => !variable.isText)
            .Select(static variable => variable.name),
    ];
}
