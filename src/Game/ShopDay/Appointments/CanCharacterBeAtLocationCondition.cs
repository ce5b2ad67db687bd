namespace Game;

/// <summary>
/// A condition that holds on the days on which a character's most important appointment allows a location.
/// </summary>
public sealed class CanCharacterBeAtLocationCondition : Condition
{
    public required Character _character;
    public required LocationTemplate _location;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        Date.Today,
        new ChangeSource(
            static changed => ICharacterLocationAppointment.onApointmentForCharacterChanged += changed.IgnoreArgument,
            static changed => ICharacterLocationAppointment.onApointmentForCharacterChanged -= changed.IgnoreArgument),
    ];

    protected override bool EvaluateNonNegated(Date date)
    {
        var decisive = CMSManager.GetAtomsOfType<CharacterAppointment>()
            .Where(appointment => appointment.character == _character && appointment.IsAvailableOnDay(date))
            .MaxBy(static appointment => appointment.priority);
        return decisive?.AvailableAtLocation(_location) == true;
    }
}
