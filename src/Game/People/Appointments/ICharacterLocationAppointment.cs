using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that says at which places a story character may appear. It is indexed under this interface and its
/// character. Of a character's available appointments, the one with the highest priority decides alone.
/// </summary>
public interface ICharacterLocationAppointment : IContentAtom, IPriorityAtom
{
    /// <summary>Raised when an appointment that announces its changes begins or ceases to hold.</summary>
    static event Action<ICharacterLocationAppointment>? onApointmentForCharacterChanged;

    /// <summary>Raises <see cref="onApointmentForCharacterChanged"/> for an appointment.</summary>
    static void NotifyChanged(ICharacterLocationAppointment appointment) =>
        onApointmentForCharacterChanged.InvokeSafely(appointment, appointment);

    Character GetCharacter();

    /// <summary>Returns whether the appointment allows its character to appear at a place.</summary>
    bool AvailableAtLocation(LocationTemplate location);
}
