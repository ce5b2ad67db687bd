using Engine;
using Framework;

namespace Game;

/// <summary>An asset that says on which days, and at which places, a story character may appear.</summary>
public sealed class CharacterAppointment : Asset, ICharacterLocationAppointment, IContentAtomQuery, ISetupableAtom
{
    public Conditional condition = new();

    /// <summary>The rank among the character's appointments. A negative one disables the appointment.</summary>
    public ContentPriority priority = 1;

    public required Character character;
    [FormerName("location")] public CharacterAppointmentProvider appointment = new EveryLocation();

    /// <summary>Whether the appointment watches its condition and announces every change of it.</summary>
    public bool subscribeToConditionAndFireOnStateChange;

    public bool IsAvailable => priority >= 0 && condition.Evaluate();

    public bool IsAvailableOnDay(Date date) => priority >= 0 && condition.EvaluateWithParameters(date);
    public bool AvailableAtLocation(LocationTemplate location) => appointment.AvailableAtLocation(location);

    public Character GetCharacter() => character;
    public int GetPriority() => priority;

    public void SetupQuery(CMSDataTree root) => root.Enqueue(this, typeof(ICharacterLocationAppointment), character);

    public void Setup()
    {
        if (!subscribeToConditionAndFireOnStateChange) return;

        condition.Setup();
        condition.onValueChanged += _ => FireChange();
    }

    /// <summary>Announces that the appointment may have begun or ceased to hold.</summary>
    public void FireChange() => ICharacterLocationAppointment.NotifyChanged(this);
}
