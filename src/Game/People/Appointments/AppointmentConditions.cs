using Framework;

namespace Game;

/// <summary>Sources of change notifications about the appointments of story characters.</summary>
static class AppointmentSources
{
    public static ChangeSource Changed => new(
        static changed => ICharacterLocationAppointment.onApointmentForCharacterChanged += changed.IgnoreArgument,
        static changed => ICharacterLocationAppointment.onApointmentForCharacterChanged -= changed.IgnoreArgument);
}

/// <summary>
/// A condition that holds on the days on which a character's most important appointment allows a place.
/// </summary>
public sealed class CanCharacterBeAtLocationCondition : Condition
{
    public required Character _character;
    public required LocationTemplate _location;

    protected override IEnumerable<IUpdatable> Sources => [Date.Today, AppointmentSources.Changed];

    protected override bool EvaluateNonNegated(Date date)
    {
        var decisive = CMSManager.GetAtomsOfType<CharacterAppointment>()
            .Where(appointment => appointment.character == _character && appointment.IsAvailableOnDay(date))
            .MaxBy(static appointment => appointment.priority);
        return decisive?.AvailableAtLocation(_location) == true;
    }
}

/// <summary>
/// A condition that holds while a character's most important appointment of today allows a place, whichever day is
/// asked.
/// </summary>
public sealed class CanCharacterAppearOnLocation : Condition
{
    public required Character character;
    public required LocationTemplate locationTemplate;

    protected override IEnumerable<IUpdatable> Sources => [Date.Today, AppointmentSources.Changed];

    protected override bool EvaluateNonNegated(Date date) => character.IsCharacterAtLocation(locationTemplate);
}
