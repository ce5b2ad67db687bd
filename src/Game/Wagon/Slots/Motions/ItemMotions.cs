using System.Numerics;
using Engine;

namespace Game;

/// <summary>The tweens from which the activation effects of items are made. They move the item's own object.</summary>
static class ItemMotions
{
    public const float AppearSeconds = 0.2f;

    const float HoverSeconds = 0.12f, MoveSeconds = 0.1f;
    const float LiftHeight = 0.1f;              // metres

    extension(SceneObject model)
    {
        public void Lift() => model.LocalPosition += Vector3.UnitY * LiftHeight;

        /// <summary>Grows the model from nothing to the size that it has now.</summary>
        public void GrowIn(Ease ease)
        {
            var restScale = model.LocalScale;
            Tween.Run(model, AppearSeconds, progress => model.LocalScale = restScale * progress, ease);
        }

        /// <summary>Turns the model from some angles to those that it has now, the shortest way.</summary>
        /// <param name="from">In degrees.</param>
        public void TurnIn(Vector3 from, Ease ease)
        {
            var (start, rest) = (Rotations.FromDegrees(from), model.LocalRotation);
            Tween.Run(
                model, AppearSeconds, progress => model.LocalRotation = Quaternion.Slerp(start, rest, progress), ease);
        }

        /// <summary>Turns the model by the whole of some angles, ending as it stands now.</summary>
        /// <param name="by">In degrees.</param>
        public void SwingIn(Vector3 by, Ease ease)
        {
            var rest = model.LocalAngles;
            Tween.Run(model, AppearSeconds, progress => model.LocalAngles = rest + by * (1 - progress), ease);
        }

        public void ScaleTo(Vector3 scale)
        {
            var start = model.LocalScale;
            Tween.Run(model, HoverSeconds, progress => model.LocalScale = Vector3.Lerp(start, scale, progress));
        }

        /// <param name="position">In world space.</param>
        public void MoveTo(Vector3 position)
        {
            var start = model.Position;
            Tween.Run(
                model, MoveSeconds, progress => model.Position = Vector3.Lerp(start, position, progress),
                Easing.OutExpo);
        }

        /// <summary>Stretches the model and lets it swing back to the size that it has now.</summary>
        /// <param name="vibrato">How many times a second the scale turns back.</param>
        /// <param name="elasticity">How far it swings beyond its size, from 0 to 1.</param>
        public void PunchScale(Vector3 strength, float seconds, int vibrato, float elasticity, float delay = 0)
        {
            var rest = model.LocalScale;
            Tween.Run(
                model, seconds, swing => model.LocalScale = rest + strength * swing,
                Easing.Punch(CountSwings(seconds, vibrato), elasticity), delay);
        }

        /// <summary>Turns the model and lets it swing back, fast at first, to the angles that it has now.</summary>
        /// <param name="vibrato">How many times a second the model turns back.</param>
        public void PunchRotation(Vector3 degrees, float seconds, int vibrato)
        {
            var rest = model.LocalAngles;
            var swing = Easing.Punch(CountSwings(seconds, vibrato));
            Tween.Run(
                model, seconds, progress => model.LocalAngles = rest + degrees * swing(progress), Easing.OutExpo);
        }
    }

    static int CountSwings(float seconds, int vibrato) => Math.Max(1, (int)(seconds * vibrato / 2));
}
