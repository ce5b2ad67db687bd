using Framework;

namespace Game;

/// <summary>Which offers a slot takes: those that age from day to day, those that do not, or all.</summary>
public enum TypeRequirement { Daily, NotDaily, Any }

/// <summary>What an offer is told about the slot that it might appear in.</summary>
public readonly record struct SlotAvailabilityData(Character character, TypeRequirement typeRequirement);

/// <summary>Base class of the rules by which content says in which characters' shops an offer may appear.</summary>
public abstract class PurchasableSlotAvailabilityBehavior
{
    public abstract bool IsAvailableIn(SlotAvailabilityData slot);

    /// <summary>Availability in every shop.</summary>
    public sealed class Any : PurchasableSlotAvailabilityBehavior
    {
        public override bool IsAvailableIn(SlotAvailabilityData slot) => true;
    }

    /// <summary>Availability in the newspaper.</summary>
    public sealed class Newspaper : PurchasableSlotAvailabilityBehavior
    {
        public override bool IsAvailableIn(SlotAvailabilityData slot) =>
            slot.character.name.Contains("Newspaper", StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Availability in the shops of some characters.</summary>
    public sealed class AnyOfCharacters : PurchasableSlotAvailabilityBehavior
    {
        public Character[] _characters = [];

        public override bool IsAvailableIn(SlotAvailabilityData slot) => _characters.Contains(slot.character);
    }

    /// <summary>Availability wherever at least one of several rules allows it.</summary>
    public sealed class AnyBehavior : PurchasableSlotAvailabilityBehavior
    {
        public PurchasableSlotAvailabilityBehavior[] _behaviors = [];

        public override bool IsAvailableIn(SlotAvailabilityData slot) =>
            Array.Exists(_behaviors, behavior => behavior.IsAvailableIn(slot));
    }

    /// <summary>Availability by another rule, but only while a condition holds.</summary>
    public sealed class ConditionalBehavior : PurchasableSlotAvailabilityBehavior
    {
        public Conditional _conditional = new();
        public required PurchasableSlotAvailabilityBehavior _availabilityBehavior;

        public override bool IsAvailableIn(SlotAvailabilityData slot) =>
            _conditional.Evaluate() && _availabilityBehavior.IsAvailableIn(slot);
    }
}
